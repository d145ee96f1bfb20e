// What happens to a whole account item on its way between the account table and the rows that a screen edits, and when
// it is cancelled.
#pragma once

#include "platform/tables/row.h"

namespace accounts {

// A cancelled item carries this code until a rebuild removes it.
inline constexpr QStringView cancelledCode = u"*****";
bool isCancelled(const tables::Row& item);

// The number of a company as items hold it: theirs is a shorter field than that of the register.
QString companyOfItems(const QString& registered);

// Into the work row: everything, and in MERVO_ the place in the account table that it came from.
void ZAPISI_RMFK_U_RACUN(const tables::Row& archived, tables::Row& work);

// Into a row for the account table; `origin` is the place it came from, 0 for an item that is new. An item without a
// reading date is a cancelled one.
void ZAPISI_RMFK_U_ARHIVU(const tables::Row& work, tables::RecordNumber origin, tables::Row& archived);

// Empties the item and gives it the code of cancelled items; MERVO_ stays.
void PONISTI_RMFK_STAVKU(tables::Row& item);

} // namespace accounts
