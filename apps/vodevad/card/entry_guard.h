// A field that is closed as soon as it holds a value, until somebody empties it on purpose.
#pragma once

#include "platform/tables/row.h"

namespace card {

bool ZABRANAUPISA(const tables::Row& row, tables::Field field); // closed; blanks, an empty date and 0 are no value
void DOZVOLAUPISA(tables::Row& row, tables::Field field);       // empties a text; the caller stores the row

} // namespace card
