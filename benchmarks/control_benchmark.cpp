// Measures the tables of all machines, with 5,000 machines and 500,000 account items: the control table beside SQLite
// summing the same fields, its screen, and the collector list.
#include "apps/vodevad/control_tables/control_screen.h"
#include "apps/vodevad/control_tables/control_work.h"
#include "benchmarks/benchmark.h"
#include "benchmarks/sqlite_accounts.h"
#include "shared/machine_tables/builders.h"

#include <QApplication>

using namespace control_tables;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

double openScreen(const session::Session& session)
{
    return timeToOpen([&] { UNIT_ALL_SPISAK1(session, Kind::Full); });
}

double slowestOrder(const session::Session& session, Table& table)
{
    ControlWork work(session, table, {});
    work.browse().resize(1900, 800);
    work.browse().show();
    QApplication::processEvents();
    double slowest = 0;
    for (const SortOrder& order : AISPIS_KOLONA_1) {
        const auto sort = [&] {
            must(work.UREDI(order.name), "not sorted");
            work.browse().refresh();
            work.browse().viewport()->repaint();
        };
        slowest = std::max(slowest, median(3, [&] {
                               must(work.UREDI(order.name == UNIT_CODE ? UNIT_NAME : UNIT_CODE), "not sorted");
                               return timed(sort);
                           }));
    }
    return slowest;
}

} // namespace

void measure(const QDir& folder)
{
    session::Session session;
    const QString& firm = session.data.folder = makeFirm(folder);

    const auto timeToMake = [](const std::function<bool()>& make) {
        return medianTime(5, [&] { must(make(), "the table was not made"); });
    };
    const double control = timeToMake([&] { return RADNI__SPISAK_SVIH_APARATA(firm, {}); });
    Table table = START_VODEVAD_DBF(Kind::Full);
    qint64 profit = 0;
    table.forEach([&](const Row& row) {
        profit += row.hundredths(ZARA1_);
        return true;
    });
    tell("control table, beside SQLite", control, timeInSqlite(firm, profit));
    tell("open its screen", median(10, [&] { return openScreen(session); }), 200);
    tell("the slowest of its orders", slowestOrder(session, table), 100);
    tell("collector list", timeToMake([&] { return machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(firm); }), 500);
}
