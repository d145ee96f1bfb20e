// The fields that the calculation reads and writes, in a tables::Row or a tables::BulkRow.
#pragma once

#include "shared/accounts/reading/item_calculation.h"

namespace accounts {

template <class AnyRow>
CountedValues readCounted(const AnyRow& item)
{
    using namespace database;
    CountedValues values;
    const auto number = [&](Field field, int decimals) {
        const std::optional<qint64> found = item.number(field, decimals);
        values.isUnknown = values.isUnknown || !found;
        return found.value_or(0);
    };
    values.reading = item.date(DAT1_);
    values.previousReading = item.date(DAT0_);
    for (size_t pair = 0; pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        values.counters[pair] = {number(fields.in, fields.decimals), number(fields.out, fields.decimals)};
    }
    values.game = number(GAME_, 2);
    values.mystery = number(MISTERY_, 2);
    values.game1 = number(GAME1_, 2);
    values.mystery1 = number(MISTERY1_, 2);
    values.commission1 = number(PROC0_, 2);
    values.commission2 = number(PROC1_, 2);
    values.kind = item.text(OPIS_);
    return values;
}

template <class AnyRow>
void writeResults(AnyRow& item, const ItemResults& results)
{
    using namespace database;
    if (!results.isKnown)
        return;
    // A value that does not fit leaves its field as it was; the counters that made it are in the row for all to see.
    const auto setHundredths = [&](Field field, qint64 value) { (void)item.setScaled(field, value, 2); };
    for (size_t pair = 0; pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        const ItemResults::Period& period = results.pairs[pair];
        (void)item.setScaled(fields.inPeriod, period.in, fields.decimals);
        (void)item.setScaled(fields.outPeriod, period.out, fields.decimals);
        setHundredths(fields.profit, period.profit);
        setHundredths(fields.payout, period.payout);
    }
    setHundredths(PROV0_, results.commissionAmount1);
    setHundredths(PROV1_, results.commissionAmount2);
    item.set(DAT0_, results.previousReading);
    (void)item.setScaled(DAYS_, results.days, 0);
    setHundredths(GAMED_, results.game);
    setHundredths(MISD_, results.mystery);
    setHundredths(GAME1D_, results.game1);
    setHundredths(MIS1D_, results.mystery1);
}

} // namespace accounts
