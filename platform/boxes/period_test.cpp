#include "platform/boxes/boxes.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <gtest/gtest.h>

using namespace boxes;

namespace {

TEST(Period, KeepsTheLastConfirmedRangeInTheSettings)
{
    const ProgramFolder folder;
    folder.write(u"SOLVAR.INI"_s, "[UNIT_RACUN]\r\nAccount_All_Period_Bill=1\r\n");
    EXPECT_EQ(PERIOD_IZ_TABELE(), (DateRange{text::today(), text::today()}));
    const DateRange march{{2024, 3, 1}, {2024, 3, 31}};
    ScriptedBoxes boxes;
    boxes.expectPeriod(u"Report for period"_s, march.from, march.to);
    EXPECT_EQ(PERIOD_DATUMA2(u"Report for period"_s), march);
    EXPECT_EQ(PERIOD_IZ_TABELE(), march);

    boxes.cancelPrompt(u"Report for period"_s);
    EXPECT_EQ(PERIOD_DATUMA2(u"Report for period"_s), std::nullopt);
    EXPECT_EQ(PERIOD_IZ_TABELE(), march);
    EXPECT_EQ(folder.read(u"SOLVAR.INI"_s), "[UNIT_RACUN]\r\nAccount_All_Period_Bill=1\r\n"
                                            "[PERIOD_DATUMA2]\r\nDATUM1=01.03.2024\r\nDATUM2=31.03.2024\r\n");
}

TEST(Period, RefusesARangeThatRunsBackwardsOrHasNoDate)
{
    const ProgramFolder folder;
    ScriptedBoxes boxes;
    boxes.expectPeriod({}, {2024, 4, 30}, {2024, 4, 1});
    boxes.expectPeriod({}, {}, {2024, 4, 1});
    boxes.expectPeriod({}, {2024, 4, 1}, {2024, 4, 1});
    EXPECT_EQ(PERIOD_DATUMA2(u"Period"_s), (DateRange{{2024, 4, 1}, {2024, 4, 1}}));
    EXPECT_EQ(PERIOD_IZ_TABELE(), (DateRange{{2024, 4, 1}, {2024, 4, 1}})) << "a period of one day";
}

} // namespace
