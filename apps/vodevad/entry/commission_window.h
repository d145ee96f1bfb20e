// The commission window of a reading: both percentages can be set, and both amounts follow at once.
#pragma once

#include "shared/accounts/steps/edited_reading.h"

namespace entry {

// `previous` is shown beside the reading, as the entry form shows it. The reading is calculated anew after each change;
// its caller stores it.
void UPISUSTAVKU_PROFIT(accounts::EditedReading& reading, const accounts::ItemValues& previous, bool lProtect = false);

} // namespace entry
