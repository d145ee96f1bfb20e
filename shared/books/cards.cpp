#include "shared/books/cards.h"

#include "shared/machines/machine_rows.h"

namespace books {

using tables::Row;
using tables::Table;

const Row& Card::holding(const machines::CardItem& item) const
{
    using enum machines::Source;
    return item.source == Register ? machine : item.source == Counters ? counters : stock;
}

CardTables::CardTables(const QString& folder, database::Records records, Wanted wanted, For machines)
    : machines_(machines), records_(records), counters_(open(folder, database::counterTable(records)))
{
    if (wanted == Wanted::CountersAndStock)
        stock_ = open(folder, database::stockTable(records));
}

Table CardTables::open(const QString& folder, const tables::TableLayout& layout)
{
    Table table =
        machines_ == For::AllMachines ? Table::copyOf(folder, layout) : Table(folder, layout, tables::Access::Reading);
    if (!table && result_)
        result_ = table.result().named(QString::fromLatin1(layout.file));
    return table;
}

Card CardTables::cardOf(const Row& machine) const
{
    const auto rowIn = [&](const Table& cards) {
        return cards ? cards.row(machines::cardRow(cards, machine, records_)) : Row();
    };
    return {machine, rowIn(counters_), rowIn(stock_)};
}

Rows rowsOf(const Table& table, const tables::Order& order)
{
    Rows rows;
    table.forEach(order, [&](const Row& row) {
        rows.push_back(row);
        return true;
    });
    return rows;
}

} // namespace books
