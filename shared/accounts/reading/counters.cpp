#include "shared/accounts/reading/counters.h"

#include "platform/text/numbers.h"

#include <cstdlib>

namespace accounts {

bool ME_ODNOS(qint64 ratio, qint64 mechanical, qint64 electronic)
{
    const qint64 difference = text::subtract(electronic, text::multiply(mechanical, ratio));
    return std::abs(difference) <= ratio * 100;
}

} // namespace accounts
