#include "benchmarks/sqlite_accounts.h"

#include "benchmarks/benchmark.h"
#include "benchmarks/sqlite_items.h"
#include "platform/tables/table.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

using namespace database;

namespace {

void copyAccounts(const QString& folder, SqliteItems& items)
{
    items.run("BEGIN");
    const auto insert =
        items.prepare("INSERT INTO items VALUES (?" + QByteArray(",?").repeated(std::ssize(APT.fields) - 1) + ")");
    tables::Table(folder, APT).forEach([&](const tables::Row& item) {
        int place = 0;
        for (const tables::FieldSpec& spec : APT.fields) {
            const QByteArrayView bytes = item.stored(spec.field).trimmed();
            if (spec.type == tables::FieldType::Number)
                sqlite3_bind_int64(insert.get(), ++place, item.scaled(spec.field, spec.decimals));
            else
                sqlite3_bind_text(insert.get(), ++place, bytes.data(), int(bytes.size()), SQLITE_STATIC);
        }
        items.insert(insert);
        return true;
    });
    items.makeIndex();
    items.run("COMMIT");
}

// Returns the profit of all machines. `how` names the index or forbids it, and chooses the items.
qint64 sumByMachine(SqliteItems& items, const QByteArray& how)
{
    QByteArray sums;
    for (const Field field : {ZARA1_,  ZARA2_,  ZARA3_,  ZARA4_,  PROV0_, PROV1_,  ULAZ1d_, IZLA1d_, ULAZ2d_, IZLA2d_,
                              ULAZ3d_, IZLA3d_, ULAZ4d_, IZLA4d_, GAMED_, GAME1D_, MISD_,   MIS1D_,  MIS_,    MIS1_})
        sums += "sum(" + QByteArray(field.name) + "), ";
    for (const char* kind : {"INIT", "TEST"})
        for (const Field field : {ZARA1_, PROV0_, PROV1_})
            sums += "sum(" + QByteArray(field.name) + ") FILTER (WHERE OPIS_ = '" + kind + "'), ";
    const auto query =
        items.prepare("SELECT " + sums + "min(DAT1_), max(DAT1_), max(DAT2_), max(DAT3_), ROBS_ FROM items " + how
                      + " GROUP BY ROBS_");
    qint64 profit = 0;
    while (sqlite3_step(query.get()) == SQLITE_ROW)
        profit += sqlite3_column_int64(query.get(), 0);
    return profit;
}

} // namespace

double timeInSqlite(const QString& folder, qint64 profit, const QByteArray& condition)
{
    SqliteItems items(folder);
    copyAccounts(folder, items);
    const auto time = [&](const char* how) {
        return medianTime(
            3, [&] { must(sumByMachine(items, how + (" WHERE " + condition)) == profit, "the sums differ"); });
    };
    return std::min(time("INDEXED BY account"), time("NOT INDEXED"));
}
