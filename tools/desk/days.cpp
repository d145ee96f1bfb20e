#include "tools/desk/days.h"

namespace desk {
namespace {

constexpr qint64 firstJulianDay = 2305814;

} // namespace

Day dayOf(QDate date)
{
    return date.isValid() && date.toJulianDay() > firstJulianDay ? Day(date.toJulianDay() - firstJulianDay) : 0;
}

QDate dateOf(Day day)
{
    return QDate::fromJulianDay(firstJulianDay + day);
}

} // namespace desk
