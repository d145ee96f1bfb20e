// The billing month to which a reading belongs, by its date.
#pragma once

#include <QDate>

namespace maintenance {

// From the 20th on a reading counts to its own month, before that to the month before: early January to December.
// A row without a reading date gets -1, which matches no month.
constexpr int firstDayOfMonth = 20;
inline int billingMonthOf(QDate reading)
{
    if (!reading.isValid())
        return -1;
    const int month = reading.day() < firstDayOfMonth ? reading.month() - 1 : reading.month();
    return month == 0 ? 12 : month;
}

} // namespace maintenance
