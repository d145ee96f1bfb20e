// Measures the way to a protocol with 5,000 machines and 500,000 account items: the tree, the first page of a report,
// and the sums of a billing month beside SQLite.
#include "apps/vodevad/period_reports/machine_totals.h"
#include "apps/vodevad/period_reports/place_reports.h"
#include "apps/vodevad/tree/tree_window.h"
#include "benchmarks/benchmark.h"
#include "benchmarks/sqlite_accounts.h"
#include "platform/reports/report_host.h"
#include "shared/database/layouts.h"
#include "shared/machine_tables/period_sums.h"

namespace {

void installReports(const QDir& folder)
{
    const QFileInfo engine(QString::fromUtf8(ENGINE_FILE));
    must(QFile::copy(engine.filePath(), folder.filePath(engine.fileName()))
             && QFile::link(QString::fromUtf8(TEMPLATES), folder.filePath(u"REPORT"_s)),
         "the reports could not be installed");
}

// A box in place of the preview would open quickly too.
struct CountedPreviews : reports::Output {
    void preview(const reports::Pages& pages, const reports::Captions& captions) override
    {
        ++count;
        Output::preview(pages, captions);
    }
    int count = 0;
};

} // namespace

void measure(const QDir& folder)
{
    session::Session session;
    const QString& firm = session.data.folder = makeFirm(folder);
    installReports(folder);

    tell("open the tree", median(10, [&] { return timeToOpen([&] { tree::TREEMENU(session); }); }), 200);

    CountedPreviews previews;
    const reports::UseOutput output(previews);
    const auto venue = protocol::Place::of(tables::Table(firm, database::APS).row(1));
    const auto showVenue = [&] { period_reports::REPORT_UNIT_IN_OBJECT(firm, settings::fullPeriod(), venue); };
    tell("first page of a venue report", median(10, [&] { return timeToOpen(showVenue); }), 300);
    must(previews.count == runsOf(10), "no preview opened");

    const tables::Table items(firm, database::APT, tables::Access::Reading);
    qint64 profit = 0;
    const auto sumMonth = [&] {
        profit = 0;
        for (const auto& [account, sums] :
             machine_tables::SVI_RACUNI_ZAPERIOD(items, settings::periodOfBill({6, 2026})))
            profit += sums.totals.E_PROFIT;
    };
    const double sums = medianTime(5, sumMonth);
    must(profit != 0, "the month has no items");
    tell("sums of a month, beside SQLite", sums,
         timeInSqlite(firm, profit, "MESEC_ = 6 AND DAT1_ BETWEEN '20260101' AND '20261231'"));

    // A pass over the items for each of the 40 companies would show here.
    const auto gatherAll = [&] {
        must(period_reports::SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(firm, settings::periodOfBill({6, 2026}))
                 .has_value(),
             "no rows");
    };
    tell("rows of all companies", medianTime(5, gatherAll), 4 * sums);
}
