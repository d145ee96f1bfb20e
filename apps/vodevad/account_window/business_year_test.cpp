// Accounts and cards, and the next business year: neither may begin behind the other's back.
#include "apps/vodevad/account_window/account_screen.h"
#include "apps/vodevad/card/register_card.h"
#include "shared/database/fields.h"
#include "shared/session/firms.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;

namespace {

class BusinessYear : public testing::Test {
protected:
    BusinessYear()
    {
        const session::Created firm = session::newFirm(program / u"FIRME"_s, u"Alfa"_s, 2024);
        EXPECT_TRUE(firm.result);
        session.data = firm.data;
        machine = appendGiven(folder(), APS, {{ROBS_, u"00123"}, {ROBN_, u"Slot"}});
        for (const auto& [day, kind, in] : {std::tuple(30, u"ZERO"_s, 5000), {31, u"PLAY"_s, 7100}})
            appendGiven(folder(), APT,
                        {{ROBS_, u"00123"}, {DAT1_, QDate(2024, 12, day)}, {OPIS_, kind}, {ULAZ1_, in}, {MESEC_, 12}});
    }

    const QString& folder() const { return session.data.folder; }
    void openAccount() const
    {
        EXPECT_TRUE(account_window::APT_RACUN(session, account_window::MachineAccount::of(machine)));
    }

    const ProgramFolder program;
    ScriptedBoxes boxes;
    session::Session session;
    tables::Row machine;
};

TEST_F(BusinessYear, WaitsForOpenAccounts)
{
    const auto makeYear = [&](QWidget&) {
        EXPECT_EQ(session::newYear(session.data, 2025).result, tables::Outcome::Held);
    };
    WindowSteps open{{.window = u"Account Card"_s, .keys = u"{Insert}"_s},
                     {.window = u"Account Card"_s, .look = makeYear, .keys = u"{Esc}"_s}};
    openAccount();
    ASSERT_TRUE(session::newYear(session.data, 2025).result);
}

// Whatever list they are opened from: it may have been open before that year began.
TEST_F(BusinessYear, AsksOnceBeforeAnAccountOrACardOfTheYearBeforeCanChange)
{
    ASSERT_TRUE(session::newYear(session.data, 2025).result);
    const QString question = u"the year 2025 has begun already"_s;
    constexpr int cancel = 1, goOn = 2;
    auto account = account_window::MachineAccount::of(machine);
    boxes.expect(question, cancel);
    EXPECT_FALSE(account_window::APT_RACUN(session, account));
    boxes.expect(question, cancel);
    EXPECT_FALSE(card::RK(session, machine));

    account.protect = true;
    WindowSteps look{{.window = u"Account Card"_s, .keys = u"{Esc}"_s},
                     {.window = u"REGISTER CARD"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(account_window::APT_RACUN(session, account));
    EXPECT_TRUE(card::RK(session, machine, Records::Live, true));

    boxes.expect(question, goOn);
    WindowSteps change{{.window = u"REGISTER CARD"_s, .keys = u"{Esc}"_s},
                       {.window = u"Account Card"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(card::RK(session, machine));
    openAccount();
}

} // namespace
