// An account and the next business year: neither may begin behind the other's back, and what changes in the old year
// later on is asked about.
#include "apps/vodevad/account_window/account_screen.h"
#include "apps/vodevad/card/register_card.h"
#include "shared/database/fields.h"
#include "shared/session/firms.h"
#include "shared/session/later_year.h"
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
        session::askInFinishedYears();
        const session::Created firm = session::newFirm(program / u"FIRME"_s, u"Alfa"_s, 2024);
        EXPECT_TRUE(firm.result);
        session.data = firm.data;
        machine = appendGiven(folder(), APS, {{ROBS_, u"00123"}, {ROBN_, u"Slot"}});
        for (const auto& [day, kind, in] : {std::tuple(30, u"ZERO"_s, 5000), {31, u"PLAY"_s, 7100}})
            appendGiven(folder(), APT,
                        {{ROBS_, u"00123"}, {DAT1_, QDate(2024, 12, day)}, {OPIS_, kind}, {ULAZ1_, in}, {MESEC_, 12}});
    }

    const QString& folder() const { return session.data.folder; }
    QString in(tables::RecordNumber reading) const
    {
        return tables::Table(folder(), APT).row(reading).text(ULAZ1_).trimmed();
    }
    void openAccount() const
    {
        EXPECT_TRUE(account_window::APT_RACUN(session, account_window::MachineAccount::of(machine)));
    }

    const ProgramFolder program;
    ScriptedBoxes boxes;
    session::Session session;
    tables::Row machine;
    const QString question = u"the year 2025 has begun already"_s;
    static constexpr int closed = 0, no = 1, yes = 2;
};

TEST_F(BusinessYear, WaitsForOpenAccountsAndThenAsksOnceForEachOfThem)
{
    const auto makeYear = [&](QWidget&) {
        EXPECT_EQ(session::newYear(session.data, 2025).result, tables::Outcome::Held);
    };
    WindowSteps open{{.window = u"Account Card"_s, .keys = u"{Insert}"_s},
                     {.window = u"Account Card"_s, .look = makeYear, .keys = u"{Esc}"_s}};
    openAccount();
    ASSERT_TRUE(session::newYear(session.data, 2025).result);
    const QByteArray before = program.read(u"FIRME/FIRMA-01/2024/APT.DBF"_s);

    // Who only looks is not asked. "No" drops what was typed, and one Esc too many does not.
    boxes.expect(question, closed);
    boxes.expect(question, no);
    boxes.expect(question, no);
    WindowSteps refused{{.window = u"Account Card | 3 "_s, .keys = u"{Up}{Enter}"_s},
                        {.window = u"ITEM"_s, .keys = u"{Esc}"_s},
                        {.window = u"Account Card | 3 "_s, .keys = u"{Enter}"_s},
                        {.window = u"ITEM"_s, .keys = u"7700{Enter}{Esc}{Esc}"_s},
                        {.window = u"Account Card | 3 "_s, .keys = u"{Insert}"_s},
                        {.window = u"Account Card | 3 "_s, .keys = u"{Esc}"_s}};
    openAccount();
    EXPECT_EQ(program.read(u"FIRME/FIRMA-01/2024/APT.DBF"_s), before);

    boxes.expect(question, yes);
    WindowSteps agreed{{.window = u"Account Card | 3 "_s, .keys = u"{Up}{Enter}"_s},
                       {.window = u"ITEM"_s, .keys = u"7700{Enter}{Esc}"_s},
                       {.window = u"Account Card | 3 "_s, .keys = u"{Insert}"_s},
                       {.window = u"Account Card | 4 "_s, .keys = u"{Esc}"_s}};
    openAccount();
    EXPECT_EQ(in(2), u"7700.00"_s);

    boxes.expect(question, no);
    WindowSteps next{{.window = u"Account Card | 4 "_s, .keys = u"{Insert}"_s},
                     {.window = u"Account Card | 4 "_s, .keys = u"{Esc}"_s}};
    openAccount();
}

TEST_F(BusinessYear, ACardOfTheOldYearKeepsItsValueWhenTheUserDoesNotWantTheChange)
{
    ASSERT_TRUE(session::newYear(session.data, 2025).result);
    boxes.expect(question, no);
    WindowSteps steps{{.window = u"REGISTER CARD"_s, .keys = u"Other name{Enter}{Esc}"_s}};
    EXPECT_TRUE(card::RK(session, machine));
    EXPECT_EQ(columnOf(folder(), APS, ROBN_), QStringList(u"Slot"_s));
}

} // namespace
