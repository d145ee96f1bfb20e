#include "apps/galvina/catalog/catalog_dates.h"

#include <QStringList>

#include <cmath>

namespace galvina {
namespace {

constexpr double secondsOfDay = 86400;
const QDate dayZero(1899, 12, 30);

} // namespace

double catalogDate(QDate date, QTime time)
{
    return date.isValid() ? double(dayZero.daysTo(date)) + QTime(0, 0).secsTo(time) / secondsOfDay : 0;
}

QDateTime fromCatalogDate(double days)
{
    static const double first = catalogDate({1, 1, 1}, {});
    static const double end = catalogDate({10000, 1, 1}, {});
    if (!(days >= first && days < end))
        return {};
    return dayZero.startOfDay(Qt::UTC).addSecs(std::llround(days * secondsOfDay));
}

QString TOSTRING(const QDateTime& moment, QStringView format)
{
    const QDate date = moment.date();
    const QTime time = moment.time();
    const std::pair<QStringView, int> parts[] = {{u"YYYY", date.year()},   {u"M", date.month()},  {u"D", date.day()},
                                                 {u"W", date.dayOfWeek()}, {u"H24", time.hour()}, {u"N", time.minute()},
                                                 {u"S", time.second()}};
    QStringList numbers;
    for (const QStringView word : format.split(u' ')) {
        for (const auto& [name, value] : parts) {
            if (name == word)
                numbers += QString::number(value).rightJustified(name == u"YYYY" ? 4 : 1, u'0');
        }
    }
    return numbers.join(u' ');
}

} // namespace galvina
