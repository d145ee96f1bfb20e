// The question before a new reading.
#pragma once

#include <QDate>

namespace accounts {

// A new reading would take the date of the `last` one when that is after today. Then either that date or the computer's
// is wrong, and nobody but the user knows which: he is asked. False = he wants none before it is put right.
bool mayTakeDate(QDate last);

} // namespace accounts
