// What happens to a reading when the memory of its machine was cleared: its counters begin again from zero.
#pragma once

#include "platform/tables/row.h"

namespace accounts {

enum class Meters { Electronic, Mechanical };

// The day becomes that of the reading too. Nothing is calculated here.
void clearMemory(tables::Row& item, Meters meters, QDate day);

} // namespace accounts
