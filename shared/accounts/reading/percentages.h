// Percentages as the fields of tables have room for them: a zero base gives 0, and so does more than 999.99.
#pragma once

#include <QtGlobal>

namespace accounts {

// a as a percentage of b, in units of the last decimal (33.33 % with two decimals is 3333), halves away from zero.
// a and b have the same number of decimals.
qint64 PROCENAT_A_KROZ_B(qint64 a, qint64 b, int decimals = 2);

} // namespace accounts
