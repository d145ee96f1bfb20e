// A table in an order, as the report engine reads it.
#pragma once

#include "platform/reports/call.h"
#include "platform/tables/table.h"

namespace reports {

class TableRows : public Rows {
public:
    TableRows(const tables::Table& table, const tables::Order& order) : table_(table), records_(order.records()) {}

    qint64 count() const override { return qint64(records_.size()); }
    std::optional<Field> field(const QString& name) const override;

    void go(qint64 row) override;
    QString text(int field) const override { return row_.text(named(field)); }
    qint64 number(int field) const override { return row_.scaled(named(field), column(field).decimals); }
    QDate date(int field) const override { return row_.date(named(field)); }

private:
    const tables::Structure::Column& column(int field) const { return table_.structure()->columns()[size_t(field)]; }
    tables::Field named(int field) const { return {column(field).name.constData()}; }

    const tables::Table& table_;
    const std::vector<tables::RecordNumber> records_;
    tables::Row row_;
};

} // namespace reports
