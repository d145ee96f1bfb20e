// Whoever types a counter that is lower than before hears of it: the reading counts nothing, and the next one charges
// the way up again.
#pragma once

#include "platform/look/palette.h"

#include <QStringView>

namespace accounts {

// `operation` is that of the reading. Both values in units of their last decimal. The typed one is kept: meters are
// exchanged, or start again from zero.
void warnOfLower(QStringView operation, qint64 before, qint64 typed, int decimals);

// The colours of its field: the message does not stay for ever.
windows::Colours counterColours(QStringView operation, qint64 before, qint64 typed);

} // namespace accounts
