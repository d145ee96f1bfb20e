#include "shared/accounts/reading/percentages.h"

#include "shared/accounts/uncalled.h"

#include <gtest/gtest.h>

using accounts::PROCENAT_A_KROZ_B;
using accounts::PROCENAT_ZBIRM_KROZ_BROJM;

TEST(Percentages, RoundGuardAndCap)
{
    const struct {
        qint64 a, b;
        int decimals;
        qint64 percentage;
    } cases[] = {
        {5000, 20000, 2, 2500},       {100, 300, 2, 3333},    {100, 300, 1, 333},
        {200, 300, 2, 6667},          {5000, 0, 2, 0},        {0, 0, 2, 0},
        {100, 1600, 1, 63},           {-100, 1600, 1, -63},   {100, 800, 0, 13},
        {99999, 10000, 2, 99999},     {1000, 100, 2, 0},      {999991, 100000, 3, 0},
        {-500, 100, 2, -50000},       {500, -100, 2, -50000}, {-2000, -100, 2, 0},
        {90000000000000000, 1, 2, 0},
    };
    for (const auto& each : cases)
        EXPECT_EQ(PROCENAT_A_KROZ_B(each.a, each.b, each.decimals), each.percentage) << each.a << " of " << each.b;
}

TEST(Percentages, PlainQuotientHasTheSameGuards)
{
    EXPECT_EQ(PROCENAT_ZBIRM_KROZ_BROJM(1000, 400), 250);
    EXPECT_EQ(PROCENAT_ZBIRM_KROZ_BROJM(1000, 300), 333);
    EXPECT_EQ(PROCENAT_ZBIRM_KROZ_BROJM(99999, 100), 99999);
    EXPECT_EQ(PROCENAT_ZBIRM_KROZ_BROJM(500000, 500), 0);
    EXPECT_EQ(PROCENAT_ZBIRM_KROZ_BROJM(-500000, 500), -100000);
}
