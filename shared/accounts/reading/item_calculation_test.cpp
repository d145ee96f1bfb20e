#include "shared/accounts/reading/item_calculation.h"

#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <gtest/gtest.h>

using namespace accounts;

namespace {

ItemValues reading(QDate date, qint64 in, qint64 out)
{
    ItemValues values;
    values.reading = date;
    values.counters[ElectronicInOut] = {in, out};
    return values;
}

const QDate march(2014, 3, 1);

} // namespace

TEST(ItemCalculation, CountsFromTheReadingBefore)
{
    ItemValues before = reading(march, 100000, 60000);
    before.counters[MechanicalInOut] = {100, 60};
    before.game = 500;
    ItemValues now = reading(march.addDays(14), 150000, 90000);
    now.counters[MechanicalInOut] = {150, 50}; // OUT was cleared
    now.game = 300;

    const ItemResults results = calculateItem(before, now);
    const auto& electronic = results.pairs[ElectronicInOut];
    EXPECT_EQ(electronic.in, 50000);
    EXPECT_EQ(electronic.out, 30000);
    EXPECT_EQ(electronic.profit, 20000);
    EXPECT_EQ(electronic.payout, 6000);
    const auto& mechanical = results.pairs[MechanicalInOut];
    EXPECT_EQ(mechanical.in, 50);
    EXPECT_EQ(mechanical.out, 0);
    EXPECT_EQ(mechanical.profit, 5000); // steps become hundredths
    EXPECT_EQ(results.previousReading, march);
    EXPECT_EQ(results.days, 14);
    EXPECT_EQ(results.game, -200); // never clamped
}

TEST(ItemCalculation, FirstItemCountsFromZeroAndHasNoDays)
{
    const ItemResults results = calculateItem({}, reading(march, 100000, -500));
    EXPECT_EQ(results.pairs[ElectronicInOut].in, 100000);
    EXPECT_EQ(results.pairs[ElectronicInOut].out, 0);
    EXPECT_EQ(results.previousReading, march);
    EXPECT_EQ(results.days, 0);
    EXPECT_EQ(calculateItem(reading(QDate(204, 3, 1), 0, 0), reading(march, 0, 0)).days, 9999);
}

TEST(ItemCalculation, CommissionsAreRightToTheCent)
{
    const struct {
        qint64 profit, percentage1, percentage2, amount1, amount2;
    } cases[] = {
        {25000, 0, 1000, 0, 2500},
        {12345, 1250, 5000, 1543, 5401}, // the second is taken from the unrounded rest
        {1, 5000, 10000, 1, 1},          // halves go away from zero
        {99999999999999999, 1250, 5000, 12500000000000000, 43750000000000000},
    };
    for (const auto& each : cases) {
        for (const qint64 sign : {1, -1}) {
            ItemValues now = sign > 0 ? reading(march, each.profit, 0) : reading(march, 0, each.profit);
            now.commission1 = each.percentage1;
            now.commission2 = each.percentage2;
            const ItemResults results = calculateItem({}, now);
            EXPECT_EQ(results.commissionAmount1, sign * each.amount1) << each.profit;
            EXPECT_EQ(results.commissionAmount2, sign * each.amount2) << each.profit;
        }
    }
}

TEST(ItemCalculation, ZeroItemOnlySetsNewStates)
{
    ItemValues zero = reading(march.addDays(3), 70000, 90000);
    zero.kind = u"ZERO   "_s;
    zero.commission1 = 1000;
    zero.game = 100;
    const ItemResults results = calculateItem(reading(march, 50000, 20000), zero);
    for (const auto& pair : results.pairs)
        EXPECT_TRUE(pair.in == 0 && pair.out == 0 && pair.profit == 0 && pair.payout == 0);
    EXPECT_EQ(results.commissionAmount1, 0);
    EXPECT_EQ(results.days, 3);
    EXPECT_EQ(results.game, 100);
    EXPECT_EQ(calculateItem(zero, reading(march.addDays(4), 71000, 90000)).pairs[ElectronicInOut].profit, 1000);
}

TEST(ItemCalculation, EachGameCounterGetsItsOwnDifference)
{
    using namespace database;
    const struct {
        Field state, period;
        qint64 before, now;
    } counters[] = {{GAME_, GAMED_, 100, 111},
                    {GAME1_, GAME1D_, 200, 222},
                    {MISTERY_, MISD_, 300, 333},
                    {MISTERY1_, MIS1D_, 400, 444}};
    tables::Row previous(tables::Structure::of(APT), 1), item(tables::Structure::of(APT), 2);
    previous.clear();
    item.clear();
    item.set(DAT1_, march);
    for (const auto& counter : counters)
        ASSERT_TRUE(previous.setWhole(counter.state, counter.before) && item.setWhole(counter.state, counter.now));
    OBRACUNAJ_JEDNU_STAVKU(ItemValues::of(previous), item);
    for (const auto& counter : counters)
        EXPECT_EQ(item.whole(counter.period), counter.now - counter.before) << counter.period.name;
}
