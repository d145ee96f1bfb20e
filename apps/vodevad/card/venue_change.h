// Moving a machine to another venue, and with it to the company that runs it.
#pragma once

#include "platform/windows/value.h"

namespace card {

// The user picks the venue. A machine that belongs to a company is moved only after a warning and with the operator
// code.
void CODE___OBJECTS(const QString& folder, windows::RowEditor& machine);

} // namespace card
