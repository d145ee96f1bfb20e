// Measures the register book and the service book of 5,000 machines with 20 service lines each, and how the time grows
// from a tenth of them.
#include "apps/vodevad/books/book_prints.h"
#include "benchmarks/benchmark.h"
#include "platform/tables/maintenance.h"

using namespace books;
using namespace database;

namespace {

// Week by week, as they come in: the lines of one machine lie far apart.
void addServiceLines(const QString& folder)
{
    const tables::Table machines(folder, APS);
    tables::Table lines = tables::Table::inMemory(APX);
    for (int week = 0; week < 20; ++week) {
        machines.forEach([&](const tables::Row& machine) {
            tables::Row line = lines.blank();
            line.set(ROBS_, machine.text(ROBS_));
            line.set(DAT0_, QDate(2026, 1, 5).addDays(7 * week));
            line.set(TEXT_, u"Očišćen primač novčanica, zamenjena brava");
            return bool(lines.append(line));
        });
    }
    tables::Table stored(folder, APX);
    must(tables::appendRows(stored, lines) && stored.count() >= 20 * machines.count(), "no service lines");
}

} // namespace

void measure(const QDir& folder)
{
    const QString small = makeFirm(folder.filePath(u"small"_s), 500, 1);
    const QString large = makeFirm(folder.filePath(u"large"_s), 5000, 1);
    addServiceLines(small);
    addServiceLines(large);

    const std::tuple<const char*, CardKind, Format> books[] = {
        {"register book as text", CardKind::Register, Format::Text},
        {"register book as a page", CardKind::Register, Format::Html},
        {"service book as text", CardKind::Service, Format::Text},
        {"service book as a page", CardKind::Service, Format::Html}};
    for (const auto& [name, kind, format] : books) {
        const Book book{kind, format, Records::Live, u"APS", u"APX"};
        const auto timeIn = [&](const QString& firm) {
            return medianTime(5, [&] { must(writeBook(firm, book, u"BOOK"_s), "no book"); });
        };
        const double ofTenth = timeIn(small);
        const double ofAll = timeIn(large);
        tell(name, ofAll, 2000);
        tell("  beside 20 times 500 machines", ofAll, 20 * ofTenth);
    }
}
