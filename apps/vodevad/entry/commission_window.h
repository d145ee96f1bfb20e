// The commission window of a reading: both percentages can be set, and both amounts follow at once.
#pragma once

#include "shared/accounts/account_work_copy.h"

namespace entry {

// `previous` is shown beside the item, as the entry form shows it. What is entered is stored in the work copy at once,
// and the item is calculated anew after each change and at the end.
void UPISUSTAVKU_PROFIT(accounts::AccountWorkCopy& account, tables::RecordNumber item,
                        const accounts::ItemValues& previous, bool lProtect = false);

} // namespace entry
