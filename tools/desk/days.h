// The day numbers that the tools keep in their files.
#pragma once

#include <QDate>

namespace desk {

using Day = int; // since 1 January 1601, a Monday; 0 = no date

Day dayOf(QDate date); // 0 for what is no date or lies before 1601
QDate dateOf(Day day);

} // namespace desk
