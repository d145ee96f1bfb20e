// The lists over the data source: the totals of all machines for one billing month. They are made beforehand and stay
// as they are until they are made again, whatever period, year or firm is chosen meanwhile.
#pragma once

#include "shared/settings/period.h"

namespace period_reports {

// Asks for the billing month, which becomes the period of the program, and makes the data source of that month. The
// lists read only that of BillingMonth; the other two kinds name another file.
void ALL_UNIT__BILL(const QString& folder, settings::Period::Kind kind = settings::Period::Kind::BillingMonth);

enum class GroupKey { Company, Venue, Cabinet, Game, Computer, Manufacturer, Group };

void ALL_UNIT(GroupKey key);      // a row for each machine
void ALL_UNITGROUP(GroupKey key); // a row for each group, with averages

// The same by Cabinet or by Game, for the machines of one cabinet type. That is asked for: `zadaj` is proposed, and
// keeps the answer.
void ALL_UNIT_1(GroupKey key, QString& zadaj);
void ALL_UNITGROUP_1(GroupKey key, QString& zadaj);

} // namespace period_reports
