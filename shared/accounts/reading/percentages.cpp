#include "shared/accounts/reading/percentages.h"

#include "platform/text/numbers.h"

namespace accounts {

qint64 PROCENAT_A_KROZ_B(qint64 a, qint64 b, int decimals)
{
    // Far above the limit a result might not even fit into 64 bits.
    if (b == 0 || a / b >= 1000)
        return 0;
    const qint64 units = text::withDecimals(1, 0, decimals);
    if (b < 0)
        a = -a, b = -b;
    const qint64 result = text::multiplyAndDivide(a, 100 * units, b);
    return result * 100 > 99999 * units ? 0 : result;
}

} // namespace accounts
