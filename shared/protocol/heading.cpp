#include "shared/protocol/heading.h"

#include "platform/boxes/period.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "shared/database/fields.h"
#include "shared/settings/settings.h"

namespace protocol {

Place Place::of(const tables::Row& machine)
{
    using namespace database;
    return {machine.wholeText(JMBR_), machine.wholeText(FIRMA_), machine.wholeText(MESTO_), machine.wholeText(OBJEKAT_),
            machine.wholeText(ADRESA_)};
}

QString COMPANYCODE(const QString& companyNumber)
{
    return text::upper(companyNumber).trimmed();
}

QString OBJECTCODE(const QString& city, const QString& venue)
{
    int sum = 0;
    for (const char byte : text::encode(text::upper(city + venue)))
        sum += uchar(byte);
    return QString::number(sum);
}

QString PERIODCODE(int month, int year)
{
    return QString::asprintf("%02d-%02d", year % 100, month);
}

QString venueNumber(const Place& venue, int month, int year)
{
    return COMPANYCODE(venue.JMBR) + u'-' + OBJECTCODE(venue.MESTO, venue.OBJEKAT) + u'-' + PERIODCODE(month, year);
}

QString numberOfThisMinute()
{
    return text::now().toString(u"yyMMdd-HHmm");
}

QString Heading::periodText() const
{
    if (!dates)
        return {};
    if (dates->from == dates->to)
        return u" ( date "_s + text::dateText(dates->to) + u" )"_s;
    return u" ( period "_s + text::dateText(dates->from) + u" - "_s + text::dateText(dates->to) + u" )"_s;
}

Heading askHeading(const QString& computedNumber, boxes::DateRange offered)
{
    constexpr qsizetype NumberWidth = 15;
    Heading heading{.number = computedNumber};
    if (settings::askProtocolNumber.get()) {
        const QString typed = boxes::EZADAJ(QString(NumberWidth, u' '), u"Protocol number:"_s);
        if (!typed.trimmed().isEmpty()) // else the account files of two months would have one name
            heading.number = typed.leftJustified(NumberWidth);
    }
    if (settings::askProtocolPeriod.get())
        heading.dates = boxes::askPeriod(u"Protocol period"_s, offered).value_or(offered);
    return heading;
}

} // namespace protocol
