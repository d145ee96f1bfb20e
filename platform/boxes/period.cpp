#include "platform/boxes/boxes.h"

#include "platform/boxes/service.h"
#include "platform/text/dates.h"

namespace boxes {
namespace {

std::optional<DateRange> lastConfirmed;

QString refusePeriod(const QStringList& values)
{
    const QDate from = text::dateFromText(values[0]);
    const QDate to = text::dateFromText(values[1]);
    if (!from.isValid() || !to.isValid())
        return QStringLiteral("Datum nije ispravan.");
    if (from > to)
        return QStringLiteral("Prvi datum mora biti pre drugog.");
    return {};
}

} // namespace

std::optional<DateRange> PERIOD_DATUMA2(const QString& title, bool keep)
{
    const DateRange start = PERIOD_IZ_TABELE();
    const auto dates = service().ask({
        .title = title.isEmpty() ? QStringLiteral("Period") : title,
        .fields = {{.label = QStringLiteral("Od datuma:"), .initial = text::dateText(start.from), .width = 10,
                    .kind = Field::Kind::Date},
                   {.label = QStringLiteral("Do datuma:"), .initial = text::dateText(start.to), .width = 10,
                    .kind = Field::Kind::Date}},
        .refuse = refusePeriod,
    });
    if (!dates)
        return {};
    const DateRange range{text::dateFromText(dates->value(0)), text::dateFromText(dates->value(1))};
    if (keep)
        lastConfirmed = range;
    return range;
}

DateRange PERIOD_IZ_TABELE()
{
    const QDate today = QDate::currentDate();
    return lastConfirmed.value_or(DateRange{today, today});
}

} // namespace boxes
