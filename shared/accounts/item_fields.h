// The fields that the calculation reads and writes, in a tables::Row or a tables::BulkRow.
#pragma once

#include "platform/text/numbers.h"
#include "shared/accounts/item_calculation.h"

namespace accounts {

template <class AnyRow>
ItemValues readCounted(const AnyRow& item)
{
    using namespace database;
    ItemValues values;
    values.reading = item.date(DAT1_);
    values.previousReading = item.date(DAT0_);
    for (size_t pair = 0; pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        values.counters[pair] = {item.scaled(fields.in, fields.decimals), item.scaled(fields.out, fields.decimals)};
    }
    values.game = item.scaled(GAME_, 2);
    values.mystery = item.scaled(MISTERY_, 2);
    values.game1 = item.scaled(GAME1_, 2);
    values.mystery1 = item.scaled(MISTERY1_, 2);
    values.commission1 = item.scaled(PROC0_, 2);
    values.commission2 = item.scaled(PROC1_, 2);
    values.kind = item.text(OPIS_);
    return values;
}

// What a machine's first reading was counted from, when that is no longer in the table; else the empty item.
template <class AnyRow>
ItemValues readRemoved(const AnyRow& first)
{
    using namespace database;
    const QDate day = first.date(DAT0_);
    if (!day.isValid() || !(day < first.date(DAT1_)))
        return {};
    ItemValues values = readCounted(first);
    values.reading = day;
    for (size_t pair = 0; pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        ItemValues::States& states = values.counters[pair];
        states.in = text::subtract(states.in, first.scaled(fields.inPeriod, fields.decimals));
        states.out = text::subtract(states.out, first.scaled(fields.outPeriod, fields.decimals));
    }
    values.game = text::subtract(values.game, first.scaled(GAMED_, 2));
    values.mystery = text::subtract(values.mystery, first.scaled(MISD_, 2));
    values.game1 = text::subtract(values.game1, first.scaled(GAME1D_, 2));
    values.mystery1 = text::subtract(values.mystery1, first.scaled(MIS1D_, 2));
    values.kind.clear();
    return values;
}

template <class AnyRow>
void writeResults(AnyRow& item, const ItemResults& results)
{
    using namespace database;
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
