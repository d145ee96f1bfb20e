#include "benchmarks/sqlite_accounts.h"

#include "benchmarks/timing.h"
#include "platform/tables/table.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <sqlite3.h>

using namespace database;
using tables::FieldType;
using tables::Row;
using tables::Table;

namespace {

// The account table as one would keep it there: a column for each field, whole hundredths, an index by account.
class SqliteAccounts {
public:
    explicit SqliteAccounts(const QString& folder)
    {
        must(sqlite3_open((folder + "/items.sqlite").toUtf8().constData(), &database_) == SQLITE_OK, "no SQLite file");
        QByteArrayList columns;
        for (const tables::FieldSpec& spec : APT.fields)
            columns += QByteArray(spec.field.name) + (spec.type == FieldType::Number ? " INTEGER" : " TEXT");
        run("CREATE TABLE items (" + columns.join(',') + "); BEGIN");
        sqlite3_stmt* const insert =
            prepare("INSERT INTO items VALUES (?" + QByteArray(",?").repeated(columns.size() - 1) + ")");
        Table(folder, APT).forEach([&](const Row& item) {
            int place = 0;
            for (const tables::FieldSpec& spec : APT.fields) {
                const QByteArrayView bytes = item.stored(spec.field).trimmed();
                if (spec.type == FieldType::Number)
                    sqlite3_bind_int64(insert, ++place, item.scaled(spec.field, spec.decimals));
                else
                    sqlite3_bind_text(insert, ++place, bytes.data(), int(bytes.size()), SQLITE_STATIC);
            }
            must(sqlite3_step(insert) == SQLITE_DONE && sqlite3_reset(insert) == SQLITE_OK, "SQLite took no item");
            return true;
        });
        sqlite3_finalize(insert);
        run("CREATE INDEX account ON items (ROBS_, DAT1_); COMMIT");
    }
    ~SqliteAccounts() { sqlite3_close(database_); }

    // Returns the profit of all machines. `how` names the index or forbids it, and chooses the items.
    qint64 sumByMachine(const QByteArray& how)
    {
        QByteArray sums;
        for (const Field field :
             {ZARA1_,  ZARA2_,  ZARA3_,  ZARA4_,  PROV0_, PROV1_,  ULAZ1d_, IZLA1d_, ULAZ2d_, IZLA2d_,
              ULAZ3d_, IZLA3d_, ULAZ4d_, IZLA4d_, GAMED_, GAME1D_, MISD_,   MIS1D_,  MIS_,    MIS1_})
            sums += "sum(" + QByteArray(field.name) + "), ";
        for (const char* kind : {"INIT", "TEST"})
            for (const Field field : {ZARA1_, PROV0_, PROV1_})
                sums += "sum(" + QByteArray(field.name) + ") FILTER (WHERE OPIS_ = '" + kind + "'), ";
        sqlite3_stmt* const query =
            prepare("SELECT " + sums + "min(DAT1_), max(DAT1_), max(DAT2_), max(DAT3_), ROBS_ FROM items " + how
                    + " GROUP BY ROBS_");
        qint64 profit = 0;
        while (sqlite3_step(query) == SQLITE_ROW)
            profit += sqlite3_column_int64(query, 0);
        sqlite3_finalize(query);
        return profit;
    }

private:
    void run(const QByteArray& statements)
    {
        must(sqlite3_exec(database_, statements.constData(), nullptr, nullptr, nullptr) == SQLITE_OK, "SQLite failed");
    }

    sqlite3_stmt* prepare(const QByteArray& text)
    {
        sqlite3_stmt* statement = nullptr;
        must(sqlite3_prepare_v2(database_, text.constData(), -1, &statement, nullptr) == SQLITE_OK, "SQLite failed");
        return statement;
    }

    sqlite3* database_ = nullptr;
};

} // namespace

double timeInSqlite(const QString& folder, qint64 profit, const QByteArray& condition)
{
    SqliteAccounts accounts(folder);
    const auto time = [&](const char* how) {
        return median(3, [&] {
            return timed(
                [&] { must(accounts.sumByMachine(how + (" WHERE " + condition)) == profit, "the sums differ"); });
        });
    };
    return std::min(time("INDEXED BY account"), time("NOT INDEXED"));
}
