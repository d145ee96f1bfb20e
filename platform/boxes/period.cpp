#include "platform/boxes/period.h"

#include "platform/boxes/service.h"
#include "platform/files/ini.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"

namespace boxes {
namespace {

const QString settings = u"SOLVAR.INI"_s;
const QString section = u"PERIOD_DATUMA2"_s;
const QString fromKey = u"DATUM1"_s;
const QString toKey = u"DATUM2"_s;

std::optional<DateRange> unwritten; // confirmed, but the settings could not be written

void keepRange(const DateRange& range)
{
    const bool written = files::updateIni(settings, [&](files::IniFile& ini) {
        ini.set(section, fromKey, text::dateText(range.from));
        ini.set(section, toKey, text::dateText(range.to));
    });
    unwritten = written ? std::nullopt : std::optional(range);
}

QString refusePeriod(const QStringList& values)
{
    const QDate from = text::dateFromText(values[0]);
    const QDate to = text::dateFromText(values[1]);
    if (!from.isValid() || !to.isValid())
        return u"Datum nije ispravan. - The date is not valid."_s;
    if (from > to)
        return u"Prvi datum mora biti pre drugog. - The first date must come first."_s;
    return {};
}

} // namespace

std::optional<DateRange> askPeriod(const QString& title, DateRange start)
{
    const auto dates = service().ask({
        .title = title.isEmpty() ? u"Period"_s : title,
        .fields = {{.label = u"Od datuma - From:"_s,
                    .initial = text::dateText(start.from),
                    .width = 10,
                    .kind = Field::Kind::Date},
                   {.label = u"Do datuma - To:"_s,
                    .initial = text::dateText(start.to),
                    .width = 10,
                    .kind = Field::Kind::Date}},
        .refuse = refusePeriod,
    });
    if (!dates)
        return {};
    return DateRange{text::dateFromText(dates->value(0)), text::dateFromText(dates->value(1))};
}

std::optional<DateRange> PERIOD_DATUMA2(const QString& title)
{
    const std::optional<DateRange> range = askPeriod(title, PERIOD_IZ_TABELE());
    if (range)
        keepRange(*range);
    return range;
}

DateRange PERIOD_IZ_TABELE()
{
    if (unwritten)
        return *unwritten;
    const DateRange range{text::dateFromText(files::iniText(section, fromKey, settings)),
                          text::dateFromText(files::iniText(section, toKey, settings))};
    if (range.from.isValid() && range.from <= range.to)
        return range;
    const QDate today = text::today();
    return {today, today};
}

} // namespace boxes
