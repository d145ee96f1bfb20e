#include "apps/vodevad/books/book_pages.h"

#include "apps/vodevad/books/card_text.h"
#include "apps/vodevad/books/venues.h"
#include "platform/text/literals.h"
#include "shared/books/card_page.h"

namespace books {

using namespace database;
using files::HtmlPage;
using files::TextReport;
using tables::Row;

namespace {

void forEachEntry(const BookTables& tables, const Step& step, const std::function<void(const Entry&)>& write)
{
    qint64 number = 0;
    for (const tables::RecordNumber record : tables.machines().orderBy(byCode).records()) {
        write(tables.entry(++number, tables.machines().row(record)));
        step();
    }
}

QString headingOf(const Entry& entry, const Book& book)
{
    const QString number = QString::number(entry.number);
    if (book.records == Records::Live)
        return number;
    if (book.kind == CardKind::Register && book.format == Format::Html)
        return number + u"  HISTORY "_s + entry.card.machine.shown(DATOTP_);
    return number + u"  "_s + historyMark(entry.card.machine);
}

void writeEntry(HtmlPage& page, const Entry& entry, const Book& book)
{
    cardTable(page, headingOf(entry, book), entry.card, book.kind);
    if (book.kind == CardKind::Service)
        serviceTable(page, entry.lines, LinesOf::Book);
}

void gap(HtmlPage& page)
{
    page.line(u"   <p>&nbsp;</p>");
}

} // namespace

HtmlPage bookPage(const BookTables& tables, const QString& path, const Step& step)
{
    const Book& book = tables.book();
    HtmlPage page;
    page.spoolFor(path);
    beginPage(page);
    forEachEntry(tables, step, [&](const Entry& entry) {
        writeEntry(page, entry, book);
        if (book.kind == CardKind::Service)
            gap(page);
    });
    endPage(page, book.kind);
    return page;
}

TextReport bookText(const BookTables& tables, const QString& path, const Step& step)
{
    const Book& book = tables.book();
    TextReport report;
    report.spoolFor(path);
    forEachEntry(tables, step, [&](const Entry& entry) {
        report.line(headingOf(entry, book));
        cardText(report, entry.card, book.kind, entry.lines);
        endLine(report);
        report.line(u" ");
        if (book.kind == CardKind::Service)
            report.line(u" ");
        report.formFeed();
    });
    return report;
}

HtmlPage venuePage(const BookTables& tables, const Rows& venue)
{
    const Row& first = venue.front();
    const auto name = [&](Field field) { return first.text(field).trimmed(); };
    HtmlPage page;
    beginPage(page);
    page.line(uR"( <font face="Arial Black" size="2"><b>
 <p>OBJECT/HALL/ROOM = {} {} {}<br>
 COMPANY/FIRM = {}</p>
</b></font>)",
              {name(OBJEKAT_), name(MESTO_), name(ADRESA_), name(FIRMA_)});
    qint64 count = 0;
    for (const Row& machine : venue)
        writeEntry(page, tables.entry(++count, machine), tables.book());
    page.line(uR"(<p><font face="Arial" size="2" color="#800000">TOTAL FOR OBJECT: {} = {}</font></p>)",
              {first.wholeText(OBJEKAT_), QString::number(count)});
    gap(page);
    endPage(page, CardKind::Service);
    return page;
}

TextReport venueText(const BookTables& tables, const Rows& venue)
{
    TextReport report;
    qint64 count = 0;
    for (const Row& machine : venue) {
        const Entry entry = tables.entry(++count, machine);
        report.line(QString::number(count));
        venueHead(report, venue);
        cardText(report, entry.card, CardKind::Service, entry.lines);
        endLine(report);
        for (const QStringView line : {u"Note: ", u" ", u" ", u" "})
            report.line(line);
        separator(report);
    }
    venueFoot(report, venue);
    return report;
}

} // namespace books
