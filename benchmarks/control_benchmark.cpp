// Measures the tables of all machines, with 5,000 machines and 500,000 account items: the control table beside SQLite
// summing the same fields, its screen, and the collector list. Ends with failure when something takes longer than it
// may.
#include "apps/vodevad/control_tables/control_screen.h"
#include "apps/vodevad/control_tables/control_work.h"
#include "benchmarks/window_time.h"
#include "platform/boxes/windows.h"
#include "samples/samples.h"
#include "shared/machine_tables/builders.h"

#include <QApplication>
#include <QTemporaryDir>

#include <sqlite3.h>

using namespace control_tables;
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

    // Returns the profit of all machines. `how` names the index, or forbids it.
    qint64 sumByMachine(const char* how)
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

double timeInSqlite(const QString& folder, qint64 profit)
{
    SqliteAccounts accounts(folder);
    const auto time = [&](const char* how) {
        return median(3, [&] { return timed([&] { must(accounts.sumByMachine(how) == profit, "the sums differ"); }); });
    };
    return std::min(time("INDEXED BY account"), time("NOT INDEXED"));
}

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

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir temporary(u"/var/tmp/control-benchmark-XXXXXX"_s);
    qputenv("VODEVAD_FOLDER", temporary.path().toUtf8());
    const QApplication application(argc, argv);
    const boxes::Windows windowBoxes;
    session::Session session;
    const QString& folder = session.data.folder = temporary.filePath(u"FIRME/FIRMA-01/2026"_s);
    samples::fill(folder, {.companies = 40, .venues = 5, .machines = 5000, .readings = 100});

    const auto timeToMake = [](const std::function<bool()>& make) {
        return median(5, [&] { return timed([&] { must(make(), "the table was not made"); }); });
    };
    const double control = timeToMake([&] { return RADNI__SPISAK_SVIH_APARATA(folder, {}); });
    Table table = START_VODEVAD_DBF(Kind::Full);
    qint64 profit = 0;
    table.forEach([&](const Row& row) {
        profit += row.hundredths(ZARA1_);
        return true;
    });
    bool isSlow = tell("control table, beside SQLite", control, timeInSqlite(folder, profit));
    isSlow |= tell("open its screen", median(10, [&] { return openScreen(session); }), 200);
    isSlow |= tell("the slowest of its orders", slowestOrder(session, table), 100);
    isSlow |= tell("collector list",
                   timeToMake([&] { return machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(folder); }), 500);
    return isSlow ? 1 : 0;
}
