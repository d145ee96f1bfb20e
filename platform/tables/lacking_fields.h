// An old file may lack fields of its layout. What is meant for them has nowhere to go, and somebody must be told.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/table.h"

namespace tables {

// Both answer DoesNotFit with a text that names the fields and the change of structure.
Result hasAllFields(const Table& table, const TableLayout& layout);
Result hasFieldsFor(const Table& table, const Row& values); // blanks and noughts need no field

} // namespace tables
