// Operations of this folder that nothing calls.
#pragma once

#include "platform/tables/row.h"

namespace card {

// A field that is closed as soon as it holds a value, until somebody empties it on purpose.
bool ZABRANAUPISA(const tables::Row& row, tables::Field field); // closed; blanks, an empty date and 0 are no value
void DOZVOLAUPISA(tables::Row& row, tables::Field field);       // empties a text; the caller stores the row

void __HELP_ZA_UPIS_U_KARTICU(); // which card is shown for an item, in general

} // namespace card
