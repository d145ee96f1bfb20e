// The work table of protocols and period reports: one row for each machine, with the totals of its readings.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/account/account_totals.h"
#include "shared/database/fields.h"
#include "shared/settings/reports.h"

#include <QStringList>

#include <span>
#include <vector>

namespace database {

// Net = without the INIT and TEST items. On paper commission 1 is the tax and commission 2 the rent.
inline constexpr Field ZNETO_{"ZNETO_"};   // net electronic profit
inline constexpr Field PNETO0_{"PNETO0_"}; // net commission 1
inline constexpr Field ZNETU_{"ZNETU_"};   // net profit less net commission 1: the base of commission 2
inline constexpr Field PNETO1_{"PNETO1_"}; // net commission 2
inline constexpr Field PNETO_{"PNETO_"};   // the same
inline constexpr Field BROJAC_{"BROJAC_"}; // 1, so that a total counts machines

extern const tables::TableLayout RADNA;

} // namespace database

namespace protocol {

struct WorkRow {
    tables::Row row;         // of the layout RADNA
    QByteArray manufacturer; // one of the orders needs it, and the layout has no field for it
    QStringList tooLarge;    // the fields that could not take their number, and show 0
};

// `machine`: any row that has the fields of the register, such as that of a package. Dates, days and billing month are
// those of the totals.
WorkRow workRow(const tables::Row& machine, const accounts::AccountTotals& totals);

// Rows with equal keys come by machine code.
void REPORT_PROTOCOL_INDEX(std::vector<WorkRow>& rows, settings::ReportOrder order = settings::reportOrder());

// The rows in this order, as a table in memory. A box names the numbers that were too large.
tables::Table RADNADBF(std::span<const WorkRow> rows = {});

} // namespace protocol
