// What happens to a whole account item on its way between the account table and the rows that a screen edits, and when
// it is cancelled.
#pragma once

#include "platform/tables/row.h"

namespace accounts {

// A cancelled item carries this code until a rebuild removes it.
inline constexpr QStringView cancelledCode = u"*****";

// The key of a company among items, which keep less of its number: from that of a register, or from VEZA_ itself.
QString companyOfItems(const QString& number);

// Into the work row: everything, and in MERVO_ the place in the account table that it came from.
void ZAPISI_RMFK_U_RACUN(const tables::Row& archived, tables::Row& work);

// Empties the item and gives it the code of cancelled items; MERVO_ stays.
void PONISTI_RMFK_STAVKU(tables::Row& item);

} // namespace accounts
