// An old file may lack fields of its layout. What is meant for them has nowhere to go, and somebody must be told.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/table.h"

namespace tables {

// What helps, behind a line for each table.
inline constexpr QStringView howToAddFields = u"Te vrednosti se ne čuvaju - These values are not stored\r"
                                              "Menjaj strukturu baze podataka - Change the structure of the database\r"
                                              "Data > Special Operations";

// Both answer DoesNotFit with a text that names the fields and the change of structure.
Result hasAllFields(const Table& table, const TableLayout& layout);
Result hasFieldsFor(const Table& table, const Row& values); // blanks and noughts need no field

} // namespace tables
