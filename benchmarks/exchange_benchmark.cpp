// Measures the forming of the company package and the import of 200 and of 5,000 readings, with 5,000 machines and
// 500,000 items.
#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
#include "apps/package/exchange/import.h"
#include "apps/package/readings/reading.h"
#include "benchmarks/benchmark.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/remake.h"
#include "platform/text/clock.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/database/layouts.h"

using tables::Table;

void measure(const QDir& folder)
{
    const QString firm = makeFirm(folder);

    const double forming = medianTime(5, [&] { must(package::COMPANY_PACKAGE_MAKE1(firm), "no package"); });
    const double copying = median(5, [&] {
        const Table items(firm, database::APT);
        QFile::remove(folder.filePath(u"APT.DBF"_s));
        return timed([&] {
            must(bool(tables::createTable(folder.path(), database::APT)), "no table");
            Table copy(folder.path(), database::APT);
            must(tables::appendRows(copy, items) && copy.close(), "no copy");
        });
    });
    // Always from the same company package, so that each reading is counted anew from the one imported before.
    const Table machines(package::packageFolder(), package::SOLVAR);
    QDate day = text::today();
    const auto import = [&](int readings) {
        return median(5, [&] {
            day = day.addMonths(1);
            const tables::TableLayout layout{"A.INC", package::SOLVAR.fields};
            must(bool(tables::remakeTable(package::packageFolder(), layout,
                                          [&](const tables::AddRow& add) {
                                              for (int record = 1; record <= readings; ++record) {
                                                  const tables::Row last = machines.row(tables::RecordNumber(record));
                                                  tables::Row row = package::newReading(last, day.startOfDay());
                                                  must(row.setHundredths(database::ULAZ1_,
                                                                         last.hundredths(database::ULAZ1_)
                                                                             + 100 * text::today().daysTo(day)),
                                                       "no counter");
                                                  accounts::OBRACUNAJ_JEDNU_STAVKU(accounts::ItemValues::of(last), row);
                                                  add(row);
                                              }
                                          })),
                 "no readings");
            return timed([&] {
                must(package::RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(firm, u"A.INC"_s).rows == readings,
                     "no import");
            });
        });
    };
    const double few = import(sized(200)), all = import(sized(5000));
    tell("form the company package", forming, 1000);
    tell("import 200 readings, beside 3 copies of APT", few, 3 * copying);
    tell("import 5,000 readings, beside 25 times that", all, 25 * few);
}
