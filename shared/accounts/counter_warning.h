// Whoever types a counter that is lower than before hears of it: the reading counts nothing, and the next one charges
// the way up again.
#pragma once

#include <QtGlobal>

namespace accounts {

// Both values in units of their last decimal. The typed one is kept: meters are exchanged, or start again from zero.
void warnOfLower(qint64 before, qint64 typed, int decimals);

} // namespace accounts
