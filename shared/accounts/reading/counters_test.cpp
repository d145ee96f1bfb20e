#include "shared/accounts/reading/counters.h"

#include "shared/database/layouts.h"

#include <gtest/gtest.h>

using accounts::CounterPair;

TEST(Counters, EachPairHasItsFieldsInTheTables)
{
    EXPECT_TRUE(accounts::holdsEachPair(database::APT.fields, &tables::FieldSpec::field,
                                        {&CounterPair::in, &CounterPair::out, &CounterPair::inPeriod,
                                         &CounterPair::outPeriod, &CounterPair::profit, &CounterPair::payout}));
    EXPECT_TRUE(accounts::holdsEachPair(database::APC.fields, &tables::FieldSpec::field,
                                        {&CounterPair::in, &CounterPair::out}));
}

TEST(Counters, AgreeUpToTheRatio)
{
    const struct {
        qint64 ratio, mechanical, electronic; // profits in hundredths
        bool agree;
    } cases[] = {
        {1, 10000, 10100, true}, {1, 10000, 10101, false}, {10, 1000, 11000, true},   {10, 1000, 11050, false},
        {10, 1000, 9000, true},  {10, 9900, 100000, true}, {10, 9800, 100000, false}, {0, 0, 0, true},
        {0, 500, 1, false},      {-1, 0, 0, false},
    };
    for (const auto& each : cases)
        EXPECT_EQ(accounts::ME_ODNOS(each.ratio, each.mechanical, each.electronic), each.agree)
            << each.ratio << " " << each.mechanical << " " << each.electronic;
}
