#include "apps/vodevad/control_tables/control_table.h"

#include "platform/boxes/boxes.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/builders.h"

namespace control_tables {

const tables::TableLayout& layoutOf(Kind kind)
{
    switch (kind) {
    case Kind::Full: return database::VODEVAD_A;
    case Kind::Dates: return database::VODEVAD_P;
    case Kind::BillingMonth: break;
    }
    return database::VODEVAD_B;
}

bool RADNI__SPISAK_SVIH_APARATA(const QString& dataFolder, const settings::Period& period)
{
    return machine_tables::makeTotalsTable(
        dataFolder, period,
        {.layout = layoutOf(period.kind),
         .busy = {u"APT List of unit account", u"APC List of unit", u"APR List of unit", u"APS List of unit"},
         .datesOfWholeAccount = true});
}

tables::Table START_VODEVAD_DBF(Kind kind)
{
    tables::Table table(machine_tables::tablesFolder(), layoutOf(kind));
    if (table.result() == tables::Outcome::Held)
        boxes::confirmation(u"CONTROL TABLE UNITS"_s, u"Zauzet u mreži::"_s, true);
    database::reportRefusal(table.result());
    return table;
}

} // namespace control_tables
