// Whoever types a counter that is lower than before hears of it: the reading counts nothing, and the next one charges
// the way up again.
#pragma once

#include "platform/look/palette.h"

namespace accounts {

// Both values in units of their last decimal. The typed one is kept: meters are exchanged, or start again from zero.
void warnOfLower(qint64 before, qint64 typed, int decimals);

// The colours of its field: the message gives way to who types on without looking.
windows::Colours counterColours(qint64 before, qint64 typed);

} // namespace accounts
