// The dialogs in which the user chooses the period that the reports work on.
#pragma once

#include "shared/settings/period.h"

#include <optional>

namespace settings {

// Each asks for its kind of period and keeps it for the whole program; REPORT_PERIOD() then gives it. False = left
// without OK (the period is as it was) or not stored.
bool SET_ALL();
bool SET_PERIOD();
bool SET_BILL();

// The billing month alone, for screens with a period of their own; nothing = left without OK. What the dialog shows
// when it closes is proposed the next time.
std::optional<BillingMonth> MESEC_OBRACUNA();

bool PERIOD_ALL(const QString& title); // says that all items are taken; true = OK

} // namespace settings
