#include "platform/tables/table.h"

#include "platform/tables/engine/change.h"
#include "platform/tables/engine/new_table.h"
#include "platform/tables/engine/open_table.h"
#include "platform/tables/engine/order_source.h"
#include "platform/text/literals.h"

#include <QFileInfo>

#include <utility>

namespace tables {

RowLock::RowLock(RowLock&& other) noexcept : table_(std::move(other.table_)), record_(std::exchange(other.record_, 0))
{
}

RowLock& RowLock::operator=(RowLock&& other) noexcept
{
    if (this != &other) {
        release();
        table_ = std::move(other.table_);
        record_ = std::exchange(other.record_, 0);
    }
    return *this;
}

RowLock::~RowLock()
{
    release();
}

void RowLock::release()
{
    if (const auto table = table_.lock(); table && record_ != 0)
        table->unlockRow(record_);
    table_.reset();
    record_ = 0;
}

Table::Table(const QString& folder, const TableLayout& layout, Access access)
{
    open_ = OpenTable::open(folder, QString::fromLatin1(layout.file), &layout, access, result_);
}

Table::Table(const QString& file, Access access)
{
    const QString path = usedStorage().locate(file);
    const qsizetype separator = path.lastIndexOf(u'/');
    open_ = OpenTable::open(path.left(std::max<qsizetype>(separator, 0)), path.mid(separator + 1), nullptr, access,
                            result_);
}

Table Table::inMemory(const TableLayout& layout)
{
    Table table;
    const std::shared_ptr<Storage> storage = memoryStorage();
    const QString folder = u"memory"_s;
    table.result_ = createTable(*storage, folder, layout);
    if (table.result_)
        table.open_ = OpenTable::open(folder, QString::fromLatin1(layout.file), &layout, Access::Exclusive,
                                      table.result_, storage);
    return table;
}

Table Table::copyOf(const QString& folder, const TableLayout& layout)
{
    const Table there(folder, layout, Access::Reading);
    Table copy;
    copy.result_ = there.result();
    if (!there)
        return copy;
    copy.result_ = catchingReadFailure([&]() -> Result {
        const std::shared_ptr<Storage> storage = memoryStorage();
        const QString place = u"memory/"_s + QString::fromLatin1(layout.file);
        NewTable next(*storage, place, there.structure());
        there.open_->eachBlock([&](RecordNumber, std::span<const char> rows) {
            next.add(rows);
            return RecordNumber(rows.size() / size_t(there.open_->rowLength()));
        });
        Result result = next.finish();
        if (result && storage->replace(next.path(), place))
            copy.open_ = OpenTable::open(u"memory"_s, QString::fromLatin1(layout.file), &layout, Access::Exclusive,
                                         result, storage);
        return result;
    });
    return copy;
}

bool Table::isOpen() const
{
    return open_ && open_->file;
}

Result Table::close()
{
    const Result result = open_ ? open_->close() : Result();
    open_.reset();
    result_ = Outcome::Missing;
    return result;
}

Result Table::flush()
{
    return isOpen() ? open_->flush() : Outcome::Missing;
}

QString Table::file() const
{
    return open_ ? open_->path : QString();
}

const std::shared_ptr<const Structure>& Table::structure() const
{
    static const std::shared_ptr<const Structure> none;
    return open_ ? open_->header.structure : none;
}

RecordNumber Table::count() const
{
    return isOpen() ? open_->settle().count : 0;
}

quint64 Table::changeNumber() const
{
    return isOpen() ? open_->settle().changeNumber : 0;
}

bool Table::isRestored() const
{
    return isOpen() && (open_->settle(), open_->isRestored);
}

Row Table::row(RecordNumber record) const
{
    Row row;
    read(record, row);
    return row;
}

void Table::read(RecordNumber record, Row& row) const
{
    if (!isOpen() || !open_->readRow(record, row))
        row = Row();
}

Row Table::blank() const
{
    return Row(structure());
}

void Table::forEach(const std::function<bool(const Row&)>& visit) const
{
    if (isOpen())
        open_->eachRow(visit);
}

void Table::forEach(const Order& order, const std::function<bool(const Row&)>& visit) const
{
    if (isOpen())
        open_->eachRow(order.records(), visit);
}

void Table::forEach(std::span<const RecordNumber> records, const std::function<bool(const Row&)>& visit) const
{
    if (isOpen())
        open_->eachRow(records, visit);
}

Order Table::orderBy(const char* key, bool descending) const
{
    Order order;
    if (isOpen())
        order.source_ = std::make_shared<Order::Source>(open_, open_->sequence(key, descending));
    return order;
}

Order Table::recordOrder() const
{
    Order order;
    if (isOpen())
        order.source_ = std::make_shared<Order::Source>(open_, std::make_shared<RecordSequence>());
    return order;
}

RowLock Table::lock(RecordNumber record)
{
    RowLock lock;
    if (isOpen() && open_->lockRow(record)) {
        lock.table_ = open_;
        lock.record_ = record;
    }
    return lock;
}

Result Table::store(Row& row)
{
    if (!isOpen() || !row.exists())
        return Outcome::Missing;
    return catchingReadFailure([&] {
        Change change(*open_->folder, false);
        Result result = change.result();
        if (result)
            result = change.store(*open_, row, false);
        if (!result)
            return result;
        const QByteArray stored = change.bytesOf(*open_, row.record());
        result = change.commit();
        if (result)
            open_->becomes(row, row.record(), stored);
        return result;
    });
}

Result Table::append(Row& row)
{
    return append(row, {});
}

Result Table::append(Row& row, const std::function<bool(Row&)>& fill)
{
    if (!isOpen())
        return Outcome::Missing;
    return catchingReadFailure([&]() -> Result {
        Change change(*open_->folder, false);
        Result result = change.result();
        if (result && fill && !fill(row))
            return Outcome::Changed;
        if (result)
            result = change.append(*open_, row);
        if (result)
            result = change.commit();
        if (result)
            open_->becomes(row, open_->header.state.count, row.bytes());
        return result;
    });
}

} // namespace tables
