// The reports of a venue, a city, a company and all companies, for the period that the window names from which they are
// opened. Each returns when its preview is closed, or after a box that says why there is none.
#pragma once

#include "shared/protocol/heading.h"
#include "shared/settings/period.h"

namespace period_reports {

// Where the settings say so, it also writes the account files.
void REPORT_UNIT_IN_OBJECT(const QString& folder, const settings::Period& period, const protocol::Place& venue);
void REPORT_UNIT_IN_CITY(const QString& folder, const settings::Period& period, const protocol::Place& city);
void REPORT_UNIT_IN_COMPANY(const QString& folder, const settings::Period& period, const protocol::Place& company);

// These two ask first.
void REPORT_UNIT_IN_COMPANY_LIST(const QString& folder, const settings::Period& period);
void REPORT_COMPANY_RANGLIST(const QString& folder, const settings::Period& period);

} // namespace period_reports
