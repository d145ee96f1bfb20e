// Account items in an SQLite database.
#include "benchmarks/benchmark.h"
#include "benchmarks/item.h"
#include "benchmarks/sqlite_items.h"
#include "platform/tables/storage.h"
#include "platform/text/dates.h"

namespace {

void bindText(const SqliteItems::Statement& statement, int place, const QString& value)
{
    sqlite3_bind_text16(statement.get(), place, value.utf16(), int(value.size() * 2), SQLITE_TRANSIENT);
}

QByteArray itemColumns()
{
    QByteArray columns = "ROBS_, DAT1_, OPIS_";
    for (const tables::Field field : counterFields)
        columns += QByteArray(", ") + field.name;
    return columns;
}

// Of the journals that also work where several stations share a folder, a kept one is the quickest for many small
// changes and one that is deleted the quickest for everything else.
class ItemsInSqlite : public Items {
public:
    explicit ItemsInSqlite(const QString& folder) : sqlite_(folder) { sqlite_.makeIndex(); }

    void buildIndex() override
    {
        sqlite_.run("PRAGMA synchronous=FULL; DROP INDEX account");
        sqlite_.makeIndex();
    }

    qint64 seek(const std::vector<Item>& wanted) override
    {
        const auto find =
            sqlite_.prepare("SELECT rowid FROM items WHERE ROBS_ = ? AND DAT1_ = ? ORDER BY rowid LIMIT 1");
        qint64 sum = 0;
        for (const Item& item : wanted) {
            bindText(find, 1, item.machine);
            bindText(find, 2, text::DTOS(item.date));
            if (sqlite3_step(find.get()) == SQLITE_ROW)
                sum += sqlite3_column_int64(find.get(), 0);
            sqlite3_reset(find.get());
        }
        return sum;
    }

    void appendEach(const std::vector<Item>& items) override
    {
        sqlite_.run("PRAGMA journal_mode=PERSIST; PRAGMA synchronous=OFF");
        append(items);
        const auto file = tables::disk().open(sqlite_.path(), tables::Storage::Mode::ReadWrite);
        must(file && file->flush(), "the disk was not reached");
        sqlite_.run("PRAGMA journal_mode=DELETE");
    }

    void appendTogether(const std::vector<Item>& items) override
    {
        sqlite_.run("PRAGMA synchronous=FULL; BEGIN IMMEDIATE");
        append(items);
        sqlite_.run("COMMIT");
    }

    qint64 readAll() override
    {
        const auto all = sqlite_.prepare("SELECT " + itemColumns() + " FROM items");
        const auto text = [&](int column) {
            return QString(static_cast<const QChar*>(sqlite3_column_text16(all.get(), column)),
                           sqlite3_column_bytes16(all.get(), column) / 2);
        };
        qint64 sum = 0;
        while (sqlite3_step(all.get()) == SQLITE_ROW) {
            const QByteArrayView date(reinterpret_cast<const char*>(sqlite3_column_text(all.get(), 1)), 8);
            sum += text(0).size() + text::dateFromStored(date).day() + text(2).size();
            for (int i = 0; i < int(counterFields.size()); ++i)
                sum += sqlite3_column_int64(all.get(), 3 + i);
        }
        return sum;
    }

private:
    void append(const std::vector<Item>& items)
    {
        const auto insert =
            sqlite_.prepare("INSERT INTO items (" + itemColumns() + ") VALUES (?,?,?,?,?,?,?,?,?,?,?,?,?)");
        for (const Item& item : items) {
            bindText(insert, 1, item.machine);
            bindText(insert, 2, text::DTOS(item.date));
            bindText(insert, 3, item.type);
            for (int i = 0; i < int(item.counters.size()); ++i)
                sqlite3_bind_int64(insert.get(), 4 + i, item.counters[size_t(i)]);
            sqlite_.insert(insert);
        }
    }

    SqliteItems sqlite_;
};

} // namespace

std::unique_ptr<Items> itemsInSqlite(const QString& folder)
{
    return std::make_unique<ItemsInSqlite>(folder);
}
