#include "shared/accounts/percentages.h"

#include "platform/text/numbers.h"

namespace accounts {

namespace {

qint64 quotient(qint64 a, qint64 b, qint64 factor, int decimals)
{
    // Far above the limit a result might not even fit into 64 bits.
    if (b == 0 || a / b >= 1000)
        return 0;
    const qint64 units = text::withDecimals(1, 0, decimals);
    if (b < 0)
        a = -a, b = -b;
    const qint64 result = text::multiplyAndDivide(a, factor * units, b);
    return result * 100 > 99999 * units ? 0 : result;
}

} // namespace

qint64 PROCENAT_A_KROZ_B(qint64 a, qint64 b, int decimals)
{
    return quotient(a, b, 100, decimals);
}

qint64 PROCENAT_ZBIRM_KROZ_BROJM(qint64 a, qint64 b, int decimals)
{
    return quotient(a, b, 1, decimals);
}

} // namespace accounts
