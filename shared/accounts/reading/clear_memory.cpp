#include "shared/accounts/reading/clear_memory.h"

#include "shared/accounts/reading/counters.h"

namespace accounts {

void clearMemory(tables::Row& item, Meters meters, QDate day)
{
    item.set(database::DAT2_, day);
    item.set(database::DAT1_, day);
    const bool electronic = meters == Meters::Electronic;
    for (const Pair pair :
         {electronic ? ElectronicInOut : MechanicalInOut, electronic ? ElectronicBetWin : MechanicalBetWin})
        for (const Field counter : {counterPairs[pair].in, counterPairs[pair].out})
            (void)item.setWhole(counter, 0); // 0 fits everywhere
}

} // namespace accounts
