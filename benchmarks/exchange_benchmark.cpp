// Measures the forming of the company package and the import of 200 readings, with 5,000 machines and 500,000 items.
#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
#include "apps/package/exchange/import.h"
#include "benchmarks/timing.h"
#include "platform/boxes/windows.h"
#include "platform/tables/maintenance.h"
#include "samples/samples.h"
#include "shared/database/layouts.h"

#include <QApplication>
#include <QTemporaryDir>

using tables::Table;

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir temporary(u"/var/tmp/exchange-benchmark-XXXXXX"_s);
    qputenv("VODEVAD_FOLDER", temporary.path().toUtf8());
    const QApplication application(argc, argv);
    const boxes::Windows windowBoxes;
    const QString folder = temporary.filePath(u"FIRME/FIRMA-01/2026"_s);
    samples::fill(folder, {.companies = 40, .venues = 5, .machines = 5000, .readings = 100});

    const double forming =
        median(5, [&] { return timed([&] { must(package::COMPANY_PACKAGE_MAKE1(folder), "no package"); }); });
    const double copying = median(5, [&] {
        const Table items(folder, database::APT);
        QFile::remove(temporary.filePath(u"APT.DBF"_s));
        return timed([&] {
            must(bool(tables::copyRows(items, items.recordOrder(), temporary.path(), database::APT)), "no copy");
        });
    });
    const double importing = median(5, [&] {
        const Table all(package::packageFolder(), package::SOLVAR);
        must(bool(tables::copyRows(all, all.recordOrder(), package::packageFolder(), {"A.INC", package::SOLVAR.fields},
                                   [](const tables::Row& row) { return row.record() <= 200; })),
             "no readings");
        return timed(
            [&] { must(package::RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(folder, u"A.INC"_s) == 200, "no import"); });
    });
    bool isSlow = tell("form the company package", forming, 1000);
    isSlow |= tell("import, beside 3 copies of APT", importing, 3 * copying);
    return isSlow ? 1 : 0;
}
