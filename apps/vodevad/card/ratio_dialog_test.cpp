#include "apps/vodevad/card/ratio_dialog.h"

#include <gtest/gtest.h>

TEST(Ratio, ElectronicUnitsAsMechanicalSteps)
{
    const struct {
        qint64 ratio, hundredths;
    } cases[] = {{1, 100'00}, {5, 20'00}, {3, 33'00},  {40, 3'00},  {150, 67},
                 {200, 50},   {1000, 10}, {0, 100'00}, {-4, 100'00}};
    for (const auto& [ratio, hundredths] : cases)
        EXPECT_EQ(card::ODNOS_ME(100, ratio), hundredths) << "1 : " << ratio;
}
