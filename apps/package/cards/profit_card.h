// The card on which the profit of a reading is split into tax, rent and what remains.
#pragma once

#include "platform/windows/value.h"

namespace package {

// Shows the stored amounts, and changes nothing.
void PACKAGE_EDIT_CALCULATION(windows::RowEditor& reading);

// The same for the worker, beside the reading before.
void COMPANU_PACKAGE_EDIT_CALCULATION(windows::RowEditor& reading, windows::RowEditor& previous);

} // namespace package
