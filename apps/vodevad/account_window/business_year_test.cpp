// An account and the next business year: neither may begin behind the other's back.
#include "apps/vodevad/account_window/account_screen.h"
#include "shared/database/fields.h"
#include "shared/session/firms.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;

TEST(BusinessYear, WaitsForOpenAccountsAndThenAsksBeforeAReadingInTheOldOne)
{
    const ProgramFolder program;
    ScriptedBoxes boxes;
    const session::Created firm = session::newFirm(program / u"FIRME"_s, u"Alfa"_s, 2024);
    ASSERT_TRUE(firm.result);
    const session::Session session{.data = firm.data};
    const auto machine =
        account_window::MachineAccount::of(appendGiven(firm.data.folder, APS, {{ROBS_, u"00123"}, {ROBN_, u"Slot"}}));

    const auto makeYear = [&](QWidget&) { EXPECT_EQ(session::newYear(firm.data, 2025).result, tables::Outcome::Held); };
    WindowSteps open{{.window = u"Account Card"_s, .keys = u"{Insert}"_s},
                     {.window = u"Account Card"_s, .look = makeYear, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(account_window::APT_RACUN(session, machine));
    ASSERT_TRUE(session::newYear(firm.data, 2025).result);

    boxes.expect(u"the year 2025 has begun already"_s, 1); // Cancel
    boxes.expect(u"the year 2025 has begun already"_s, 1); // also for the counters of a reading begun before
    WindowSteps late{{.window = u"Account Card | 1 "_s, .keys = u"{Insert}"_s},
                     {.window = u"Account Card | 1 "_s, .keys = u"{Enter}"_s},
                     {.window = u"Account Card | 1 "_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(account_window::APT_RACUN(session, machine));
}
