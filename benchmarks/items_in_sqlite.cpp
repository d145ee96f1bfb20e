// Account items in an SQLite database, as one would keep them there: a column for each field, whole hundredths.
#include "benchmarks/item.h"
#include "platform/tables/storage.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/database/layouts.h"

#include <stdexcept>

#include <sqlite3.h>

namespace {

// Of the journals that also work where several stations share a folder, a kept one is the quickest for many small
// changes and one that is deleted the quickest for everything else.
class ItemsInSqlite : public Items {
public:
    explicit ItemsInSqlite(const QString& folder) : path_(folder + u"/items.sqlite"_s)
    {
        if (sqlite3_open(path_.toUtf8().constData(), &database_) != SQLITE_OK)
            fail();
        QByteArray columns;
        for (const tables::FieldSpec& field : database::APT.fields)
            columns += (columns.isEmpty() ? "" : ", ") + QByteArray(field.field.name)
                       + (field.type == tables::FieldType::Number ? " INTEGER" : " TEXT");
        run("CREATE TABLE items (" + columns + ")");
        run("CREATE INDEX account ON items (ROBS_, DAT1_)");
    }

    ~ItemsInSqlite() override { sqlite3_close(database_); }

    void buildIndex() override
    {
        run("PRAGMA synchronous=FULL");
        run("DROP INDEX account");
        run("CREATE INDEX account ON items (ROBS_, DAT1_)");
    }

    qint64 seek(const std::vector<Item>& wanted) override
    {
        const Statement find(*this, "SELECT rowid FROM items WHERE ROBS_ = ? AND DAT1_ = ? ORDER BY rowid LIMIT 1");
        qint64 sum = 0;
        for (const Item& item : wanted) {
            find.bind(1, item.machine);
            find.bind(2, text::DTOS(item.date));
            if (sqlite3_step(find.statement) == SQLITE_ROW)
                sum += sqlite3_column_int64(find.statement, 0);
            sqlite3_reset(find.statement);
        }
        return sum;
    }

    void appendEach(const std::vector<Item>& items) override
    {
        run("PRAGMA journal_mode=PERSIST");
        run("PRAGMA synchronous=OFF");
        append(items);
        const auto file = tables::disk().open(path_, tables::Storage::Mode::ReadWrite);
        if (!file || !file->flush())
            throw std::runtime_error("the disk was not reached");
        run("PRAGMA journal_mode=DELETE");
    }

    void appendTogether(const std::vector<Item>& items) override
    {
        run("PRAGMA synchronous=FULL");
        run("BEGIN IMMEDIATE");
        append(items);
        run("COMMIT");
    }

    qint64 readAll() override
    {
        QByteArray columns = "ROBS_, DAT1_, OPIS_";
        for (const tables::Field field : counterFields)
            columns += QByteArray(", ") + field.name;
        const Statement all(*this, "SELECT " + columns + " FROM items");
        const auto text = [&](int column) {
            return QString(static_cast<const QChar*>(sqlite3_column_text16(all.statement, column)),
                           sqlite3_column_bytes16(all.statement, column) / 2);
        };
        qint64 sum = 0;
        while (sqlite3_step(all.statement) == SQLITE_ROW) {
            const QByteArrayView date(reinterpret_cast<const char*>(sqlite3_column_text(all.statement, 1)), 8);
            sum += text(0).size() + text::dateFromStored(date).day() + text(2).size();
            for (int i = 0; i < int(counterFields.size()); ++i)
                sum += sqlite3_column_int64(all.statement, 3 + i);
        }
        return sum;
    }

private:
    struct Statement {
        Statement(ItemsInSqlite& items, const QByteArray& text)
        {
            if (sqlite3_prepare_v2(items.database_, text.constData(), -1, &statement, nullptr) != SQLITE_OK)
                items.fail();
        }
        ~Statement() { sqlite3_finalize(statement); }
        Statement(const Statement&) = delete;
        Statement& operator=(const Statement&) = delete;

        void bind(int place, const QString& value) const
        {
            sqlite3_bind_text16(statement, place, value.utf16(), int(value.size() * 2), SQLITE_TRANSIENT);
        }

        sqlite3_stmt* statement = nullptr;
    };

    void append(const std::vector<Item>& items)
    {
        QByteArray columns = "ROBS_, DAT1_, OPIS_";
        for (const tables::Field field : counterFields)
            columns += QByteArray(", ") + field.name;
        const Statement insert(*this, "INSERT INTO items (" + columns + ") VALUES (?,?,?,?,?,?,?,?,?,?,?,?,?)");
        for (const Item& item : items) {
            insert.bind(1, item.machine);
            insert.bind(2, text::DTOS(item.date));
            insert.bind(3, item.type);
            for (int i = 0; i < int(item.counters.size()); ++i)
                sqlite3_bind_int64(insert.statement, 4 + i, item.counters[size_t(i)]);
            if (sqlite3_step(insert.statement) != SQLITE_DONE)
                fail();
            sqlite3_reset(insert.statement);
        }
    }

    void run(const QByteArray& text)
    {
        if (sqlite3_exec(database_, text.constData(), nullptr, nullptr, nullptr) != SQLITE_OK)
            fail();
    }

    [[noreturn]] void fail() { throw std::runtime_error(sqlite3_errmsg(database_)); }

    QString path_;
    sqlite3* database_ = nullptr;
};

} // namespace

std::unique_ptr<Items> itemsInSqlite(const QString& folder)
{
    return std::make_unique<ItemsInSqlite>(folder);
}
