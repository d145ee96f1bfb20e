#include "apps/vodevad/register/history_tables.h"

#include "platform/text/literals.h"

#include <algorithm>

namespace register_list {

using namespace database;
using tables::Row;
using tables::Table;

const std::array<HistoryTable, 5> historyTables{{
    {APS, APSI, DATOTP_, byCode, false},
    {APC, APCI, DAT3_, byCode, false},
    {APR, APRI, DAT3_, byCode, false},
    {APT, APTI, DAT3_, byCodeAndReading, true},
    {APX, APXI, DAT3_, byCodeAndService, true},
}};

QString titleOf(const TableLayout& layout)
{
    const QString name = QString::fromLatin1(layout.file).section(u'.', 0, 0);
    const bool isHistory =
        std::ranges::any_of(historyTables, [&](const HistoryTable& table) { return &table.history == &layout; });
    return isHistory ? u"HISTORY "_s + name : name;
}

OpenHistory::OpenHistory(const QString& folder, tables::Access access)
{
    for (const HistoryTable& table : historyTables) {
        Pair pair{table, Table(folder, table.live, access), Table(folder, table.history, access)};
        for (const auto& [open, layout] : {std::pair{&pair.history, &table.history}, {&pair.live, &table.live}}) {
            if (*open)
                continue;
            result_ = open->result().named(titleOf(*layout));
            pairs_.clear();
            return;
        }
        pairs_.push_back(std::move(pair));
    }
}

std::vector<Row> OpenHistory::Pair::rows(const Table& from, const QString& code) const
{
    std::vector<Row> rows;
    from.forEach(from.orderBy(of.order).range({code}), [&](const Row& row) {
        rows.push_back(row);
        return true;
    });
    std::ranges::sort(rows, {}, &Row::record);
    return rows;
}

} // namespace register_list
