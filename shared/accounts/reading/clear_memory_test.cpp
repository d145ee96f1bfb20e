#include "shared/accounts/reading/clear_memory.h"

#include "shared/accounts/reading/counters.h"
#include "shared/accounts/reading/items_for_tests.h"

using namespace accounts;
using namespace database;

TEST(ClearMemory, SetsOneGroupOfMetersToZero)
{
    tables::Row item = tables::Table::inMemory(APT).blank();
    for (const Meters meters : {Meters::Electronic, Meters::Mechanical}) {
        for (const CounterPair& pair : counterPairs)
            EXPECT_TRUE(item.setWhole(pair.in, 5) && item.setWhole(pair.out, 5));
        clearMemory(item, meters, firstDay);
        for (const CounterPair& pair : counterPairs)
            EXPECT_EQ(item.whole(pair.in) + item.whole(pair.out), pair.meters() == meters ? 0 : 10) << pair.in.name;
        EXPECT_TRUE(item.date(DAT1_) == firstDay && item.date(DAT2_) == firstDay);
    }
}
