// What is worked out from one row of a control table.
#pragma once

#include "platform/tables/row.h"

namespace control_tables {

// Without INIT and TEST items, in hundredths.
qint64 netProfit(const tables::Row& row);
qint64 netStateCommission(const tables::Row& row);
qint64 netCompanyCommission(const tables::Row& row);

// True = the counters agree: mechanical and electronic IN-OUT within one step of the mechanical ones; electronic
// IN-OUT and BET-WIN within 1, each rounded to a whole number.
bool KONTROLA_ME_EL_INOUT(const tables::Row& row);
bool KONTROLA_INOUT_SOLVAR(const tables::Row& row);

void COUNTER_SLAGANJE(const tables::Row& row); // a box that shows both comparisons

} // namespace control_tables
