// An open table: rows by number, orders, locks, stores and appends. Several stations and several opens in one process
// may hold the same table; each sees only whole rows and true orders.
#pragma once

#include "platform/tables/layout.h"
#include "platform/tables/result.h"
#include "platform/tables/row.h"

#include <QString>

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace tables {

enum class Access {
    Shared,
    Exclusive, // for packs, structure changes and maintenance that a user asks for
    Reading    // shared, and no store will come; works in a read-only folder too
};

class Table;
struct OpenTable; // the engine's own side of an open table

// Holds one record lock; unlocks at its end, and does nothing else.
class RowLock {
public:
    RowLock() = default;
    RowLock(RowLock&& other) noexcept;
    RowLock& operator=(RowLock&& other) noexcept;
    ~RowLock();

    explicit operator bool() const { return record_ != 0; }
    RecordNumber record() const { return record_; }
    void release();

private:
    friend class Table;
    std::weak_ptr<OpenTable> table_; // closing the table releases its locks
    RecordNumber record_ = 0;
};

// One value of a key: a whole text (padded to its field's width), a date, a number.
class KeyValue {
public:
    KeyValue(const QString& text);
    KeyValue(QStringView text);
    KeyValue(QDate date);
    KeyValue(qint64 number);

    enum class Kind { Text, Date, Number };
    Kind kind;
    QString text;
    QDate date;
    qint64 number = 0;
};

// The rows of a table in an order, or a range of it. Cheap to copy; it lives as long as somebody uses it, also when
// the table that it came from is gone (then it is empty).
class Order {
public:
    Order() = default;

    // The rows whose key begins with these values; a range is walked like a table of its own.
    Order range(std::initializer_list<KeyValue> values) const;

    qint64 count() const;
    std::vector<RecordNumber> records() const; // for a browse; a million in a few hundredths of a second
    // Of all rows whose keys begin with the same text, such as a machine's code, the last one; read in large pieces.
    std::vector<RecordNumber> lastOfEach() const;
    RecordNumber first() const; // 0 = none
    RecordNumber last() const;
    RecordNumber seek(std::initializer_list<KeyValue> values) const;     // the first row whose key begins so; 0 = none
    RecordNumber seekNext(std::initializer_list<KeyValue> values) const; // else the next greater key
    RecordNumber after(RecordNumber record, qint64 steps = 1) const;     // steps may be negative; 0 = past the end or
                                                                         // before the beginning

private:
    friend class Table;
    struct Source;
    template <class Answer, class Body>
    Answer ask(Answer none, Body&& body) const;
    std::optional<QByteArray> beginningOf(std::initializer_list<KeyValue> values) const;
    RecordNumber seekKey(const std::optional<QByteArray>& wanted, bool orNext) const;
    Order rangeOfKey(const std::optional<QByteArray>& beginning) const;

    std::shared_ptr<const Source> source_;
};

class Table {
public:
    Table() = default; // not open

    // A bare file name never means the process's current folder: the folder is always said.
    // Lower-case files and missing extensions are found. Whatever the caller names, all indexes of the layout are kept
    // true; one that is missing, stale or half written is repaired first, without touching a row.
    Table(const QString& folder, const TableLayout& layout, Access access = Access::Shared);
    Table(const QString& file, Access access);        // a received or foreign table: full path, no indexes of its own
    static Table inMemory(const TableLayout& layout); // a work table that only one screen sees
    // The table of that folder as it is now, for work that looks up most of its rows one by one: on a share each look
    // is a way to the server and back. The rows keep their numbers.
    static Table copyOf(const QString& folder, const TableLayout& layout);

    Table(Table&&) noexcept = default;
    Table& operator=(Table&&) noexcept = default;

    bool isOpen() const;
    explicit operator bool() const { return isOpen(); }
    const Result& result() const { return result_; } // why it is not open: Held, Missing, Damaged, Failed
    Result close(); // waits for the disk and tells whether all is safe; the destructor closes too, but tells nobody
    Result flush(); // waits in the same way and stays open; for what a person has typed

    QString file() const;
    const std::shared_ptr<const Structure>& structure() const;
    RecordNumber count() const;   // rows in the file, those marked as deleted included
    quint64 changeNumber() const; // moves with every change by anybody; a browse compares it
    bool isRestored() const;      // from a backup since it was opened: nothing is written any more

    Row row(RecordNumber record) const;             // past the end: a row that does not exist
    void read(RecordNumber record, Row& row) const; // the same into an existing value, without allocation
    Row blank() const;                              // an empty row of this structure, to be filled and appended

    // Every row in record order, fast; returning false from the function ends the walk.
    void forEach(const std::function<bool(const Row&)>& visit) const;
    void forEach(const Order& order, const std::function<bool(const Row&)>& visit) const;
    void forEach(std::span<const RecordNumber> records, const std::function<bool(const Row&)>& visit) const;

    // By key expression: an index of the layout when it has that key, else an order private to the caller, which
    // follows later changes too.
    Order orderBy(const char* key, bool descending = false) const;
    Order recordOrder() const;

    // One attempt, yes or no; an own locked row is locked again without a question.
    [[nodiscard]] RowLock lock(RecordNumber record);

    // Writes the changed fields at once. A row that somebody else has locked is Held.
    Result store(Row& row);

    // Appends in one write and gives the row its number. Nobody ever sees it half filled.
    Result append(Row& row);
    // The same where the new row depends on those that are there (next free code, "only once"): `fill` runs while no
    // other station can append or store; false means "do not", and Outcome::Changed comes back.
    Result append(Row& row, const std::function<bool(Row&)>& fill);

private:
    friend class Order;
    friend class Batch;
    friend struct Maintenance;
    std::shared_ptr<OpenTable> open_;
    Result result_ = Outcome::Missing;
};

// A search through an order, row by row.
class Cursor {
public:
    explicit Cursor(const Table& table); // in record order; begins on the first row
    Cursor(const Table& table, Order order);

    bool locate(const std::function<bool(const Row&)>& matches); // in the current order, from the first row
    bool locateNext(const std::function<bool(const Row&)>& matches);

    RecordNumber record() const { return record_; } // 0 = not found
    Row row() const;                                // read anew at every call

private:
    const Table* table_;
    Order order_;
    RecordNumber record_ = 0;
};

} // namespace tables
