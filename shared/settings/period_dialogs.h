// The dialogs in which the user chooses the period that the reports work on.
#pragma once

#include "shared/settings/period.h"

#include <optional>

namespace settings {

// Each asks for its kind of period and keeps it for the whole program. Nothing = left without OK, or a box has said
// that it was not stored.
std::optional<Period> SET_ALL();
std::optional<Period> SET_PERIOD();
std::optional<Period> SET_BILL();

// The billing month alone, for screens with a period of their own; nothing = left without OK. What the dialog holds
// when it closes is stored in any case: it is proposed the next time, and reports that go by the billing month take it.
std::optional<BillingMonth> MESEC_OBRACUNA();

bool PERIOD_ALL(const QString& title); // says that all items are taken; true = OK

} // namespace settings
