#include "apps/vodevad/register/uncalled.h"

#include "apps/vodevad/register/history_deletion.h"
#include "apps/vodevad/register/history_tables.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/change_rows.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"

namespace register_list {

void KONTROLA_HISTORY(const session::Session& session, const QString& sifra_history, QDate datum_history)
{
    QString counts;
    if (const tables::Result answer = countHistory(session.data.folder, sifra_history, datum_history, counts); !answer)
        return database::reportRefusal(answer);
    boxes::C__PROCITAJ(counts, u"test"_s, {}, u"C"_s);
}

void PONISTAVANJE_HISTORY(const session::Session& session, const QString& code)
{
    const auto isOfMachine = [&](const tables::Row& row) { return database::holds(row, database::ROBS_, code); };
    std::vector<tables::RowsToChange> changes;
    for (const HistoryTable& table : historyTables) {
        changes.push_back({table.history, {}, isOfMachine});
        if (table.once) // with their dates these rows would never go there again
            changes.push_back({table.live, [&](tables::Row& row) {
                                   if (isOfMachine(row))
                                       row.set(table.date, QDate());
                               }});
    }
    database::reportRefusal(tables::changeRows(session.data.folder, changes));
}

} // namespace register_list
