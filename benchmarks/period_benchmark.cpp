// Measures the way to a protocol with 5,000 machines and 500,000 account items: the tree, the first page of a report,
// and the sums of a billing month beside SQLite. Ends with failure when something takes longer than it may.
#include "apps/vodevad/period_reports/machine_totals.h"
#include "apps/vodevad/period_reports/place_reports.h"
#include "apps/vodevad/tree/tree_window.h"
#include "benchmarks/sqlite_accounts.h"
#include "benchmarks/window_time.h"
#include "platform/boxes/windows.h"
#include "platform/reports/report_host.h"
#include "samples/samples.h"
#include "shared/database/layouts.h"
#include "shared/machine_tables/period_sums.h"

#include <QApplication>
#include <QDir>
#include <QTemporaryDir>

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

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir temporary(u"/var/tmp/period-benchmark-XXXXXX"_s);
    qputenv("VODEVAD_FOLDER", temporary.path().toUtf8());
    const QApplication application(argc, argv);
    const boxes::Windows windowBoxes;
    session::Session session;
    const QString& folder = session.data.folder = temporary.filePath(u"FIRME/FIRMA-01/2026"_s);
    samples::fill(folder, {.companies = 40, .venues = 5, .machines = 5000, .readings = 100});
    installReports(temporary.path());

    bool isSlow = tell("open the tree", median(10, [&] { return timeToOpen([&] { tree::TREEMENU(session); }); }), 200);

    CountedPreviews previews;
    const reports::UseOutput output(previews);
    const auto venue = protocol::Place::of(tables::Table(folder, database::APS).row(1));
    const auto showVenue = [&] { period_reports::REPORT_UNIT_IN_OBJECT(folder, venue); };
    isSlow |= tell("first page of a venue report", median(10, [&] { return timeToOpen(showVenue); }), 300);
    must(previews.count == 10, "no preview opened");

    const tables::Table items(folder, database::APT, tables::Access::Reading);
    qint64 profit = 0;
    const auto sumMonth = [&] {
        profit = 0;
        for (const auto& [account, sums] :
             machine_tables::SVI_RACUNI_ZAPERIOD(items, settings::periodOfBill({6, 2026})))
            profit += sums.totals.E_PROFIT;
    };
    const double sums = median(5, [&] { return timed(sumMonth); });
    must(profit != 0, "the month has no items");
    isSlow |= tell("sums of a month, beside SQLite", sums,
                   timeInSqlite(folder, profit, "MESEC_ = 6 AND DAT1_ BETWEEN '20260101' AND '20261231'"));

    // A pass over the items for each of the 40 companies would show here.
    const auto gatherAll = [&] {
        must(period_reports::SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(folder, settings::periodOfBill({6, 2026}))
                 .has_value(),
             "no rows");
    };
    isSlow |= tell("rows of all companies", median(5, [&] { return timed(gatherAll); }), 4 * sums);
    return isSlow ? 1 : 0;
}
