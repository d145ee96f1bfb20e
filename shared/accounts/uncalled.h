// Operations of this folder that nothing calls.
#pragma once

#include "platform/tables/row.h"

namespace accounts {

// PROCENAT_A_KROZ_B without the factor 100: the plain quotient.
qint64 PROCENAT_ZBIRM_KROZ_BROJM(qint64 a, qint64 b, int decimals = 2);

// Into a row for the account table; `origin` is the place it came from, 0 for an item that is new. An item without a
// reading date is a cancelled one.
void ZAPISI_RMFK_U_ARHIVU(const tables::Row& work, tables::RecordNumber origin, tables::Row& archived);

} // namespace accounts
