#include "shared/accounts/counters.h"

#include "platform/text/numbers.h"

#include <cstdlib>

namespace accounts {

using namespace database;

const std::array<CounterPair, 4> counterPairs = {{
    {ULAZ1_, IZLA1_, ULAZ1d_, IZLA1d_, ZARA1_, PROCX_, 2},
    {ULAZ3_, IZLA3_, ULAZ3d_, IZLA3d_, ZARA3_, PROC3_, 2},
    {ULAZ2_, IZLA2_, ULAZ2d_, IZLA2d_, ZARA2_, PROC2_, 0},
    {ULAZ4_, IZLA4_, ULAZ4d_, IZLA4d_, ZARA4_, PROC4_, 0},
}};

bool ME_ODNOS(qint64 ratio, qint64 mechanical, qint64 electronic)
{
    const qint64 difference = text::subtract(electronic, text::multiply(mechanical, ratio));
    return std::abs(difference) <= ratio * 100;
}

} // namespace accounts
