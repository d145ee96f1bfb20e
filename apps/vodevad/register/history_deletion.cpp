#include "apps/vodevad/register/history_deletion.h"

#include "apps/vodevad/register/history_tables.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/database.h"

#include <algorithm>

namespace register_list {

using namespace database;
using tables::Access;
using tables::Row;

tables::Result deleteHistory(const QString& folder)
{
    OpenHistory open(folder, Access::Exclusive);
    if (!open)
        return open.result();
    std::vector<tables::Rewriting> rewritten;
    for (OpenHistory::Pair& pair : open.pairs()) {
        rewritten.push_back({pair.live, [date = pair.of.date, isAccount = &pair.of.live == &APT](Row& row) {
                                 row.set(date, QDate());
                                 return !isAccount || !isDeadRow(row);
                             }});
        rewritten.push_back({pair.history, [](Row&) { return false; }});
    }
    return tables::rewrite(rewritten);
}

tables::Result countHistory(const QString& folder, const QString& code, QDate date, QString& text)
{
    OpenHistory open(folder, Access::Reading);
    if (!open)
        return open.result();
    const auto count = [&](const QString& what, const HistoryTable& table, bool history) {
        const auto pair = std::ranges::find_if(open.pairs(), [&](const auto& each) { return &each.of == &table; });
        const std::vector<Row> rows = pair->rows(history ? pair->history : pair->live, code);
        const auto ofPeriod = std::ranges::count_if(rows, [&](const Row& row) { return row.date(table.date) == date; });
        const QString mark = history ? u"H "_s : QString();
        text += (mark + what).leftJustified(43, u'.') + u"%1;"_s.arg(rows.size(), 10);
        text += (mark + u"Stavke sa ovim datumom history"_s).leftJustified(43, u'.') + u"%1;"_s.arg(ofPeriod, 10);
    };
    const auto& [machines, counters, stock, items, service] = historyTables;
    count(u"Sve stavke na računu"_s, items, false);
    for (const auto& [what, table] : {std::pair{u"Sve stavke na računu", &items},
                                      {u"Sve stavke na REGK", &machines},
                                      {u"Sve stavke na REGK-C", &counters},
                                      {u"Sve stavke na REGK-R", &stock},
                                      {u"Sve stavke na SERVISNOJ", &service}}) {
        text += u" ;"_s;
        count(QString::fromUtf16(what), *table, true);
    }
    return {};
}

} // namespace register_list
