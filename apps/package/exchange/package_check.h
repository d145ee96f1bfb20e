// What comes from the server is checked before it is used.
#pragma once

#include "platform/tables/table.h"

namespace package {

// Ok when the table is open, has the fields of the layout, and no letters in a number or date.
tables::Result checkPackage(const tables::Table& package, const tables::TableLayout& layout);

// Leaves blank what checkPackage() would refuse, and stars: a reading that is counted from them has no profit.
void clearDamaged(tables::Row& row, const tables::TableLayout& layout);

} // namespace package
