// The rows of the period reports: the machines of a venue, a city, a company or all companies, each with the totals of
// the items that were booked to its company in the period. The tables are only read, while other stations go on.
#pragma once

#include "shared/protocol/heading.h"
#include "shared/protocol/work_rows.h"
#include "shared/settings/period.h"

#include <optional>

namespace period_reports {

using protocol::Place;
using settings::Period;

// What all rows of a report have in common.
enum class Common { Company, City, Venue };

// Whether the report of a place takes a machine. It goes by the names, not by the venue code, which two venues can
// share. Blanks around them do not count, letter case does.
bool standsIn(const Place& machine, const Place& place, Common common);

// In no certain order. Nothing = a box has said why there is no report.
using MachineTotals = std::optional<std::vector<protocol::WorkRow>>;

// The machines that stand there now, also those without items.
MachineTotals SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& venue);
MachineTotals SVI_VODEVAD_U_MESTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& city);

// With the machines that have left the company, marked in their address. Except in the full period, these stay out
// when they brought no money.
MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD(const QString& folder, const Period& period, const Place& company);

// The same for every company that has machines or had them, by company, venue, group and code. Readings without a
// company stand under one of their own.
MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(const QString& folder, const Period& period);

// One row for each company: the first of its machines, with amounts and count summed.
tables::Table companyTotals(const tables::Table& machines);

} // namespace period_reports
