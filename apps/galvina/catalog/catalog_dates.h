// Dates as the catalog stores and compares them: days since 30 December 1899, the fraction being the time of day.
#pragma once

#include <QDateTime>

namespace galvina {

double catalogDate(QDate date, QTime time); // 0 for no date
QDateTime fromCatalogDate(double days);     // in UTC, where every hour exists; null = not of the years 1 to 9999

// The parts that `format` names, parted by blanks and without leading zeros: YYYY, M, D, W (the weekday, 1 = Monday),
// H24, N and S.
QString TOSTRING(const QDateTime& moment, QStringView format);

} // namespace galvina
