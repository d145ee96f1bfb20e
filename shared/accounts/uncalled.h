// Operations of this folder that nothing calls.
#pragma once

#include <QtGlobal>

namespace accounts {

// PROCENAT_A_KROZ_B without the factor 100: the plain quotient.
qint64 PROCENAT_ZBIRM_KROZ_BROJM(qint64 a, qint64 b, int decimals = 2);

} // namespace accounts
