#include "shared/accounts/reading/clear_memory.h"

namespace accounts {

void clearMemory(tables::Row& item, Meters meters, QDate day)
{
    item.set(database::DAT2_, day);
    item.set(database::DAT1_, day);
    for (const CounterPair& pair : counterPairs)
        if (pair.meters() == meters)
            for (const Field counter : {pair.in, pair.out})
                (void)item.setWhole(counter, 0); // 0 fits everywhere
}

} // namespace accounts
