#include "platform/tables/table.h"

namespace tables {

Cursor::Cursor(const Table& table) : Cursor(table, table.recordOrder()) {}

Cursor::Cursor(const Table& table, Order order) : table_(&table), order_(std::move(order)), record_(order_.first()) {}

bool Cursor::locate(const std::function<bool(const Row&)>& matches)
{
    Row row;
    for (record_ = order_.first(); record_ != 0; record_ = order_.after(record_)) {
        table_->read(record_, row);
        if (matches(row))
            return true;
    }
    return false;
}

bool Cursor::locateNext(const std::function<bool(const Row&)>& matches)
{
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
