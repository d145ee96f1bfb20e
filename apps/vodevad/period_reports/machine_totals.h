// The rows of the period reports: the machines of a venue, a city, a company or all companies, each with the totals of
// what it earned there in the period. The tables are only read, while other stations go on.
#pragma once

#include "apps/vodevad/period_reports/earnings.h"
#include "shared/protocol/work_rows.h"

#include <optional>

namespace period_reports {

// In no certain order. Nothing = a box has said why there is no report.
using MachineTotals = std::optional<std::vector<protocol::WorkRow>>;

// The machines that were read there in the period, and those that stand there now.
MachineTotals SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& venue);
MachineTotals SVI_VODEVAD_U_MESTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& city);

// Those that have left the company are marked in their address. Without any money they are only in the full period.
MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD(const QString& folder, const Period& period, const Place& company);

// The same for every company that has machines or earned something, by company, venue, group and code. Readings
// without a company stand under one of their own.
MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(const QString& folder, const Period& period);

// One row for each company: the first of its machines, with amounts and count summed.
tables::Table companyTotals(const tables::Table& machines);

} // namespace period_reports
