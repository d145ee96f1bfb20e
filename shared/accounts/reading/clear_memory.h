// What happens to a reading when the memory of its machine was cleared: its counters begin again from zero.
#pragma once

#include "platform/tables/row.h"
#include "shared/accounts/reading/counters.h"

namespace accounts {

// The day becomes that of the reading too. Nothing is calculated here.
void clearMemory(tables::Row& item, Meters meters, QDate day);

} // namespace accounts
