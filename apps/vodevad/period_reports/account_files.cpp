#include "apps/vodevad/period_reports/account_files.h"

#include "platform/files/paths.h"
#include "platform/files/text_report.h"
#include "platform/files/write_whole.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/numbers.h"
#include "shared/protocol/work_rows.h"

#include <variant>

namespace period_reports {

using namespace database;
using tables::Row;

namespace {

struct Item {
    QStringView tag;     // in the text
    QStringView element; // in the XML
    std::variant<QString, QDate> value;
};

std::vector<Item> titleItems(const VenueAccount& account)
{
    const settings::Period& period = account.period;
    // The month of a bill has lines of its own; its dates tell when the file was written.
    const boxes::DateRange ofPeriod = period.kind == settings::Period::Kind::Dates
                                          ? boxes::DateRange{period.from, period.to}
                                          : boxes::DateRange{text::today(), text::today()};
    const boxes::DateRange dates = account.heading.dates.value_or(ofPeriod);
    return {
        {u"[001  Bill Title]", u"BillTitle", protocol::title.toString()},
        {u"[002  Bill number]", u"BillNumber", account.heading.number},
        {u"[003  Bill period]", u"BillPeriod", period.text},
        {u"[004  Bill Date Start period]", u"BillDateStartPeriod", dates.from},
        {u"[005  Bill Date End period]", u"BillDateEndPeriod", dates.to},
        {u"[006  Bill Month period]", u"BillMonthPeriod", QString::number(period.month)},
        {u"[007  Bill Year period]", u"BillYearPeriod", QString::number(period.year)},
        {u"[008  Bill Comapany ID]", u"BillCompanyID", account.venue.JMBR},
        {u"[009  Bill Company name]", u"BillCompanyName", account.venue.FIRMA},
        {u"[010  Bill City name]", u"BillCityName", account.venue.MESTO},
        {u"[011  Bill Object name]", u"BillObjectName", account.venue.OBJEKAT},
        {u"[012  Bill Object address]", u"BillObjectAddress", account.venue.ADRESA},
    };
}

std::vector<Item> machineItems(const Row& row)
{
    const auto amount = [&row](Field field) { return text::numberText(row.hundredths(field), 2); };
    return {
        {u"[020  Unit Group]", u"UnitGroup", row.wholeText(GRUP_)},
        {u"[021  Unit Code]", u"UnitCode", row.wholeText(ROBS_)},
        {u"[022  Unit Name]", u"UnitName", row.wholeText(ROBN_)},
        {u"[023  Unit Company ID]", u"UnitCompanyID", row.wholeText(JMBR_)},
        {u"[024  Unit Company name]", u"UnitCompanyName", row.wholeText(FIRMA_)},
        {u"[025  Unit City object]", u"UnitCityObject", row.wholeText(MESTO_)},
        {u"[026  Unit Name object]", u"UnitNameObject", row.wholeText(OBJEKAT_)},
        {u"[027  Unit Address object]", u"UnitAddressObject", row.wholeText(ADRESA_)},
        {u"[030  Unit Cabinet type]", u"UnitCabinetType", row.wholeText(TIP1_)},
        {u"[031  Unit Cabinet series]", u"UnitCabinetSeries", row.wholeText(SERBR1_)},
        {u"[032  Unit Computer type]", u"UnitComputerType", row.wholeText(TIP2_)},
        {u"[033  Unit Computer series]", u"UnitComputerSeries", row.wholeText(SERBR2_)},
        {u"[034  Unit Software type]", u"UnitSoftwareType", row.wholeText(TIP3_)},
        {u"[035  Unit Software series]", u"UnitSoftwareSeries", row.wholeText(SERBR3_)},
        {u"[051  Unit Profit]", u"UnitProfit", amount(ZNETO_)},
        {u"[052  Unit Tax %]", u"UnitTaxPercent", amount(PROC0_)},
        {u"[053  Unit Tax  ]", u"UnitTax", amount(PNETO0_)},
        {u"[054  Unit Profit-Tax]", u"UnitProfitTax", amount(ZNETU_)},
        {u"[055  Unit Rent %]", u"UnitRentPercent", amount(PROC1_)},
        {u"[056  Unit Rent  ]", u"UnitRent", amount(PNETO1_)},
        {u"[057  Unit Profit-Rent]", u"UnitProfitRent",
         text::numberText(text::subtract(row.hundredths(ZNETU_), row.hundredths(PNETO1_)), 2)},
        {u"[060  Unit Counters month read]", u"UnitCountersMonthRead", QString::number(row.whole(MESEC_))},
        {u"[061  Unit Counters days read]", u"UnitCountersDaysRead", QString::number(row.whole(DAYS_))},
        {u"[062  Unit Counters last read]", u"UnitCountersLastRead", row.date(DAT0_)},
        {u"[063  Unit Counters bill read]", u"UnitCountersBillRead", row.date(DAT1_)},
    };
}

QString pathOf(const VenueAccount& account, const QString& ending)
{
    const QString name = u"(%1) (%2) %3___.%4"_s.arg(account.venue.FIRMA.trimmed(), account.venue.OBJEKAT.trimmed(),
                                                     account.heading.number.trimmed(), ending);
    return files::GDE_EXE() + u"\\ZIP\\"_s + files::readableName(name);
}

bool refuse(const QString& path, const QString& reason)
{
    boxes::C_GRESKA(u"Error opening file:\r"_s + path + u'\r' + reason);
    return false;
}

void addTagged(files::TextReport& text, const std::vector<Item>& items)
{
    constexpr qsizetype TagWidth = 34;
    for (const Item& item : items) {
        text.line(item.tag.toString().leftJustified(TagWidth));
        const QDate* date = std::get_if<QDate>(&item.value);
        text.append(date ? text::dateText(*date) : std::get<QString>(item.value));
    }
}

QString xmlText(const Item& item)
{
    if (const QDate* date = std::get_if<QDate>(&item.value))
        return date->isValid() ? text::dateText(*date) : QString();
    QString text = std::get<QString>(item.value);
    text.removeIf([](QChar c) { return c < u' '; });
    return text.trimmed().replace(u'&', u"&amp;"_s).replace(u'<', u"&lt;"_s).replace(u'>', u"&gt;"_s);
}

QStringList xmlBlock(const QString& element, const QString& comment, qsizetype depth, const std::vector<Item>& items)
{
    const QString indent(depth, u'\t');
    QStringList lines = {comment, indent + u'<' + element + u'>'};
    for (const Item& item : items)
        lines += u"%1\t<%2>%3</%2>"_s.arg(indent, item.element, xmlText(item));
    return lines << indent + u"</"_s + element + u'>' << comment;
}

QStringList XML_START()
{
    return {u"<?xml version='1.0' encoding='UTF-8'?>"_s,
            u"<Bill_Document xmlns:xsi='http://www.w3.org/2001/XMLSchema-instance'>"_s};
}

QStringList XML_BILL_TITLE(const VenueAccount& account)
{
    return xmlBlock(u"Bill_Title"_s, u"<!-- Bill Title -->"_s, 1, titleItems(account));
}

QStringList XML_BILL_TABLE(const VenueAccount& account)
{
    const QString comment = u"<!-- Bill Table -->"_s, gap = u"<!-- -->"_s;
    QStringList lines = {comment, u"\t<Bill_Table>"_s, gap};
    account.rows.forEach([&](const Row& row) {
        lines << xmlBlock(u"Bill_Unit"_s, u"<!-- Bill Unit -->"_s, 2, machineItems(row)) << gap;
        return true;
    });
    return lines << u"\t</Bill_Table>"_s << comment;
}

QStringList XML_END()
{
    return {u"</Bill_Document>"_s, {}};
}

} // namespace

bool XML_RACUN(const VenueAccount& account)
{
    const QStringList lines = XML_START() + XML_BILL_TITLE(account) + XML_BILL_TABLE(account) + XML_END();
    const QString path = pathOf(account, u"XML"_s);
    files::makeFolder(u"ZIP"_s); // where this fails, so does the writing, which says why
    QString reason;
    return files::writeWhole(path, lines.join(u"\r\n"_s).toUtf8(), &reason) || refuse(path, reason);
}

bool TXT_RACUN(const VenueAccount& account)
{
    files::TextReport text(0);
    addTagged(text, titleItems(account));
    account.rows.forEach([&](const Row& row) {
        text.line(u" ");
        addTagged(text, machineItems(row));
        return true;
    });
    const QString path = pathOf(account, u"TXT"_s);
    QString reason;
    return text.write(path, &reason) || refuse(path, reason);
}

} // namespace period_reports
