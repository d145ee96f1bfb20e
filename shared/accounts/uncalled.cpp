#include "shared/accounts/uncalled.h"

#include "shared/accounts/percentages.h"

namespace accounts {

qint64 PROCENAT_ZBIRM_KROZ_BROJM(qint64 a, qint64 b, int decimals)
{
    return PROCENAT_A_KROZ_B(a, 100 * b, decimals);
}

} // namespace accounts
