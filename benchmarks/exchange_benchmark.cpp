// Measures the forming of the company package and the import of 200 readings, with 5,000 machines and 500,000 items.
#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
#include "apps/package/exchange/import.h"
#include "benchmarks/benchmark.h"
#include "platform/tables/maintenance.h"
#include "shared/database/layouts.h"

using tables::Table;

void measure(const QDir& folder)
{
    const QString firm = makeFirm(folder);
    const int readings = sized(200);

    const double forming = medianTime(5, [&] { must(package::COMPANY_PACKAGE_MAKE1(firm), "no package"); });
    const double copying = median(5, [&] {
        const Table items(firm, database::APT);
        QFile::remove(folder.filePath(u"APT.DBF"_s));
        return timed(
            [&] { must(bool(tables::copyRows(items, items.recordOrder(), folder.path(), database::APT)), "no copy"); });
    });
    const double importing = median(5, [&] {
        const Table all(package::packageFolder(), package::SOLVAR);
        must(bool(tables::copyRows(all, all.recordOrder(), package::packageFolder(), {"A.INC", package::SOLVAR.fields},
                                   [&](const tables::Row& row) { return int(row.record()) <= readings; })),
             "no readings");
        return timed([&] {
            must(package::RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(firm, u"A.INC"_s) == readings, "no import");
        });
    });
    tell("form the company package", forming, 1000);
    tell("import, beside 3 copies of APT", importing, 3 * copying);
}
