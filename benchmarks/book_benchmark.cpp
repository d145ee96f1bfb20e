// Measures the register book and the service book of 5,000 machines with 20 service lines each, and how the time grows
// from a tenth of them. Ends with failure when something takes longer than it may.
#include "apps/vodevad/books/book_prints.h"
#include "benchmarks/timing.h"
#include "platform/boxes/windows.h"
#include "platform/tables/maintenance.h"
#include "samples/samples.h"

#include <QApplication>
#include <QTemporaryDir>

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

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir temporary(u"/var/tmp/book-benchmark-XXXXXX"_s);
    qputenv("VODEVAD_FOLDER", temporary.path().toUtf8());
    const QApplication application(argc, argv);
    const boxes::Windows windowBoxes;
    const auto makeFirm = [&](int machines) {
        const QString folder = temporary.filePath(QString::number(machines));
        samples::fill(folder, {.companies = 40, .venues = 5, .machines = machines, .readings = 1});
        addServiceLines(folder);
        return folder;
    };
    const QString small = makeFirm(500);
    const QString large = makeFirm(5000);

    const std::tuple<const char*, CardKind, Format> books[] = {
        {"register book as text", CardKind::Register, Format::Text},
        {"register book as a page", CardKind::Register, Format::Html},
        {"service book as text", CardKind::Service, Format::Text},
        {"service book as a page", CardKind::Service, Format::Html}};
    bool isSlow = false;
    for (const auto& [name, kind, format] : books) {
        const Book book{kind, format, Records::Live, u"APS", u"APX"};
        const auto timeIn = [&](const QString& folder) {
            return median(5, [&] { return timed([&] { must(writeBook(folder, book, u"BOOK"_s), "no book"); }); });
        };
        const double ofTenth = timeIn(small);
        const double ofAll = timeIn(large);
        isSlow |= tell(name, ofAll, 2000);
        isSlow |= tell("  beside 15 times 500 machines", ofAll, 15 * ofTenth);
    }
    return isSlow ? 1 : 0;
}
