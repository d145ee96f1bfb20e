#include "apps/vodevad/period_reports/uncalled.h"

#include "shared/settings/period.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

TEST(ItemsChoice, BecomesTheKindOfThePeriodAndKeepsItsMonth)
{
    const ProgramFolder folder;
    ScriptedBoxes boxes;
    ASSERT_TRUE(settings::storeBillingMonth({3, 2012}));
    boxes.expect("Account All or Period or Bill");
    WindowSteps steps{{.window = u"Show account unit"_s, .click = u"billing month"_s},
                      {.window = u"Show account unit"_s, .keys = u"{F1}{Esc}"_s}};
    period_reports::RACUN_ALL_PERIOD_BILL();
    EXPECT_EQ(settings::REPORT_PERIOD().text, "Report for Bill period  ( 03 )  2012");
}
