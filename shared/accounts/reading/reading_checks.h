// What a person is shown when a typed reading looks wrong.
#pragma once

#include <QString>

namespace accounts {

// What stands beside a counter that is lower than at the reading before, in two lines; mostly nothing. Both values are
// in units of their last decimal.
QString PROVERA(qint64 previous, qint64 typed, int decimals);

// Months are numbered by the people who bill; 0 is an item that belongs to no bill.
inline bool VALID_MESEC_PERIOD(qint64 typed)
{
    return typed >= 0 && typed <= 99;
}

} // namespace accounts
