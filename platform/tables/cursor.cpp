#include "platform/tables/table.h"

namespace tables {

Cursor::Cursor(const Table& table) : Cursor(table, table.recordOrder()) {}

Cursor::Cursor(const Table& table, Order order) : table_(&table), order_(std::move(order)), record_(order_.first()) {}

bool Cursor::first()
{
    beforeBeginning_ = false;
    record_ = order_.first();
    return record_ != 0;
}

bool Cursor::last()
{
    beforeBeginning_ = false;
    record_ = order_.last();
    return record_ != 0;
}

bool Cursor::skip(qint64 rows)
{
    beforeBeginning_ = false;
    if (rows == 0)
        return record_ != 0;
    if (record_ == 0) {
        if (rows > 0)
            return false;
        record_ = order_.last(); // back from past the end
        ++rows;
    }
    const RecordNumber target = rows == 0 ? record_ : order_.after(record_, rows);
    if (target == 0 && rows < 0) {
        beforeBeginning_ = true;
        record_ = order_.first();
        return false;
    }
    record_ = target;
    return record_ != 0;
}

bool Cursor::go(RecordNumber record)
{
    beforeBeginning_ = false;
    record_ = record <= table_->count() ? record : 0;
    return record_ != 0;
}

bool Cursor::seek(std::initializer_list<KeyValue> values)
{
    beforeBeginning_ = false;
    record_ = order_.seek(values);
    return record_ != 0;
}

bool Cursor::locate(const std::function<bool(const Row&)>& matches)
{
    first();
    Row row;
    for (; record_ != 0; record_ = order_.after(record_)) {
        table_->read(record_, row);
        if (matches(row))
            return true;
    }
    return false;
}

bool Cursor::locateNext(const std::function<bool(const Row&)>& matches)
{
    beforeBeginning_ = false;
    Row row;
    while (record_ != 0) {
        record_ = order_.after(record_);
        if (record_ == 0)
            break;
        table_->read(record_, row);
        if (matches(row))
            return true;
    }
    return false;
}

Row Cursor::row() const
{
    return table_->row(record_);
}

} // namespace tables
