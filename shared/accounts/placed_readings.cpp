#include "shared/accounts/placed_readings.h"

#include "shared/accounts/unfilled_readings.h"

namespace accounts {

using namespace database;

bool isCountedFrom(const ItemValues& before, const tables::Row& item)
{
    const ItemResults results = calculateItem(before, ItemValues::countedOf(item));
    bool isSame = results.previousReading == item.date(DAT0_);
    for (size_t pair = 0; isSame && pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        isSame = results.pairs[pair].in == item.scaled(fields.inPeriod, fields.decimals)
                 && results.pairs[pair].out == item.scaled(fields.outPeriod, fields.decimals);
    }
    return isSame;
}

void recount(std::span<PlacedReading> account,
             const std::function<bool(const PlacedReading& before, const PlacedReading& reading)>& isApart)
{
    const PlacedReading* before = nullptr;
    ItemValues states;
    for (PlacedReading& reading : account) {
        if (before && isApart(*before, reading)) {
            OBRACUNAJ_JEDNU_STAVKU(states, *reading.row);
            reading.isRecounted = true;
        }
        ItemValues own = ItemValues::countedOf(*reading.row);
        reading.isUnfilled = isUnfilled(states, own);
        if (!reading.isUnfilled) {
            before = &reading;
            states = std::move(own);
        }
    }
}

} // namespace accounts
