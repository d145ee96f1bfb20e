// Measures what a collector waits for with a work package of 5,000 machines: his screen, an extract, and saving and
// deleting a reading.
#include "apps/package/edition/package_files.h"
#include "apps/package/worker/worker_screen.h"
#include "apps/package/worker/worker_work.h"
#include "benchmarks/benchmark.h"
#include "platform/files/paths.h"
#include "platform/tables/maintenance.h"
#include "shared/machine_tables/builders.h"

using namespace package;

namespace {

void makeWorkPackage(const QString& dataFolder)
{
    must(machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(dataFolder), "no collector list");
    const tables::Table list(machine_tables::tablesFolder(), database::ZUDUVEZE);
    must(files::makeFolder(packageFolder()) && tables::createTable(packageFolder(), SOLVAR), "no package");
    tables::Table package(packageFolder(), SOLVAR);
    const auto mark = [](tables::Row& row) {
        row.set(database::ZNAK_, companyMark);
        return true;
    };
    must(tables::appendRows(package, list, mark) && int(package.count()) == sized(5000), "the package was not filled");
}

} // namespace

void measure(const QDir& folder)
{
    makeWorkPackage(makeFirm(folder, 5000, 2));

    const auto openScreen = [] { return timeToOpen([] { COMPANY_PACKAGE_VIEW(collectorEdition); }); };
    tell("the worker's screen, first time", openScreen(), 200);
    tell("the worker's screen, again", median(10, openScreen), 200);

    OpenPackage package(inPackageFolder(SOLVAR));
    WorkerWork work(package, collectorEdition);
    const auto timeOf = [](const std::function<void()>& action) { return medianTime(9, action); };
    const auto type = [&] {
        tables::Row typed = work.browse().row();
        must(typed.setWhole(database::ULAZ1_, typed.whole(database::ULAZ1_) + 1) && package.save(typed.record(), typed),
             "not saved");
    };
    // New leads back to a reading that has no counters yet.
    tell("a new reading",
         median(9,
                [&] {
                    const double time = timed([&] { work.NEW_(); });
                    type();
                    return time;
                }),
         100);
    tell("one typed counter on the disk", timeOf(type), 100);
    tell("deleting a reading", timeOf([&] {
             must(work.browse().go(package.table().count()), "the reading is not listed");
             work.DEL_();
         }),
         200);
    must(int(package.table().count()) == sized(5000), "readings were left");
    tell("the extract of a company", timed([&] { work.SPISAK_JEDNA_FIRMA(); }), 100);
}
