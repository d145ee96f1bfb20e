#include "shared/accounts/steps/account_readings.h"

#include "shared/accounts/account/account_rules.h"

namespace accounts {

using namespace database;
using tables::Row;

ItemValues AccountReadings::countedFrom(const Row& reading) const
{
    CountedFrom<ItemValues> from;
    for (const Row& each : readings)
        if (each.record() != reading.record() && placeOf(each) < placeOf(reading))
            from.pass(ItemValues::of(each));
    return from.of(reading);
}

} // namespace accounts
