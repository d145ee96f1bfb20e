// What the lists of the data source UNITS_B add to it. They have no fields of their own for it, and use these:
//
//   a machine   per day: INITC0_ profit, TESTC0_ mechanical profit, INITC1_ IN, TESTC1_ OUT; MERVO_ = 1
//   a group     the sums of these; per machine: INITP_ profit, ULAZ2d_ IN, IZLA2d_ OUT;
//               per machine and day: TESTP_ profit, ULAZ4d_ IN, IZLA4d_ OUT
#pragma once

#include "platform/tables/table.h"

namespace period_reports {

// The fields of the data source, with room for any sum.
const tables::TableLayout& paperLayout();

void setValuesPerDay(tables::Row& machine); // 0 without days

// One row for each value of the key, in its order, from machines that have their values per day. DAYS_ is the time in
// which the group's daily profits make its profit.
tables::Table groupTotals(const tables::Table& machines, const char* key);

} // namespace period_reports
