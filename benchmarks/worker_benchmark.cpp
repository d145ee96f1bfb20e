// Measures what a collector waits for with a work package of 5,000 machines: his screen, an extract, and saving and
// deleting a reading. Ends with failure when something takes longer than it may.
#include "apps/package/edition/package_files.h"
#include "apps/package/worker/worker_screen.h"
#include "apps/package/worker/worker_work.h"
#include "benchmarks/window_time.h"
#include "platform/boxes/windows.h"
#include "platform/files/paths.h"
#include "platform/tables/maintenance.h"
#include "samples/samples.h"
#include "shared/machine_tables/builders.h"

#include <QApplication>
#include <QTemporaryDir>

using namespace package;

namespace {

void makeWorkPackage(const QString& dataFolder)
{
    samples::fill(dataFolder, {.companies = 40, .venues = 5, .machines = 5000, .readings = 2});
    must(machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(dataFolder), "no collector list");
    const tables::Table list(machine_tables::tablesFolder(), database::ZUDUVEZE);
    must(files::makeFolder(packageFolder()) && tables::createTable(packageFolder(), SOLVAR), "no package");
    tables::Table package(packageFolder(), SOLVAR);
    const auto mark = [](tables::Row& row) {
        row.set(database::ZNAK_, companyMark);
        return true;
    };
    must(tables::appendRows(package, list, mark) && package.count() == 5000, "the package was not filled");
}

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir temporary(u"/var/tmp/worker-benchmark-XXXXXX"_s);
    qputenv("VODEVAD_FOLDER", temporary.path().toUtf8());
    const QApplication application(argc, argv);
    const boxes::Windows windowBoxes;
    makeWorkPackage(temporary.filePath(u"FIRME/FIRMA-01/2026"_s));

    const auto openScreen = [] { return timeToOpen([] { COMPANY_PACKAGE_VIEW(collectorEdition); }); };
    bool isSlow = tell("the worker's screen, first time", openScreen(), 200);
    isSlow |= tell("the worker's screen, again", median(10, openScreen), 200);

    OpenPackage package(inPackageFolder(SOLVAR));
    WorkerWork work(package, collectorEdition);
    const auto timeOf = [](const std::function<void()>& action) { return median(9, [&] { return timed(action); }); };
    isSlow |= tell("a new reading", timeOf([&] { work.NEW_(); }), 100);
    isSlow |= tell("one typed counter on the disk", timeOf([&] {
                       tables::Row typed = work.browse().row();
                       must(typed.setWhole(database::ULAZ1_, typed.whole(database::ULAZ1_) + 1)
                                && package.save(typed.record(), typed),
                            "not saved");
                   }),
                   100);
    isSlow |= tell("deleting a reading", timeOf([&] {
                       must(work.browse().go(package.table().count()), "the reading is not listed");
                       work.DEL_();
                   }),
                   200);
    must(package.table().count() == 5000, "readings were left");
    isSlow |= tell("the extract of a company", timed([&] { work.SPISAK_JEDNA_FIRMA(); }), 100);
    return isSlow ? 1 : 0;
}
