// A working day through the real windows, by the keyboard alone, on believable data, in both languages: a machine comes
// into the house as a twin of another one, its counters are read, its account is calculated, and it leaves for the
// history.
#include "apps/vodevad/register/register_list.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "samples/samples.h"
#include "shared/database/fields.h"
#include "shared/settings/language.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;
using register_list::UNIT_SPISAK;
using tables::Row;
using tables::Table;

namespace {

class WorkingDay : public testing::TestWithParam<bool> {
protected:
    static constexpr QStringView twin = u"00013";

    WorkingDay()
    {
        samples::fill(folder.path(), {.machines = 12, .readings = 10});
        session.data.folder = folder.path();
        if (settings::LANGUAGE_READ().serbian != GetParam()) {
            ScriptedBoxes boxes;
            boxes.expect(u"LANGUAGE"_s);
            EXPECT_TRUE(settings::LANGUAGE_CHANGE());
        }
    }

    Row machine(QStringView code) const
    {
        const Table machines(folder.path(), APS);
        return machines.row(machines.orderBy(byCode).seek({code}));
    }

    // IN, OUT, profit, payout, both commissions, mechanical profit
    using Figures = std::array<qint64, 7>;
    std::vector<Figures> account(const TableLayout& layout = APT) const
    {
        const Table items(folder.path(), layout);
        std::vector<Figures> all;
        items.forEach(items.orderBy(byCodeAndReading).range({twin}), [&](const Row& item) {
            all.push_back({item.hundredths(ULAZ1d_), item.hundredths(IZLA1d_), item.hundredths(ZARA1_),
                           item.hundredths(PROCX_), item.hundredths(PROV0_), item.hundredths(PROV1_),
                           item.hundredths(ZARA2_)});
            return true;
        });
        return all;
    }

    ProgramFolder folder;
    session::Session session;
};

} // namespace

TEST_P(WorkingDay, FromATwinToTheHistory)
{
    const QString list = u"UNIT Registry"_s, card = u"Account Card"_s, entry = u"ITEM on the Account"_s;
    const WindowStep newReading{.window = card, .keys = u"{Insert}{Enter}"_s};
    const auto reading = [&](const char* day, const char* electronic, const char* mechanical) {
        return WindowStep{.window = entry,
                          .keys = u"%1{Enter}3{Enter}{Enter}{Enter}%2{Enter}"
                                  "{Enter}{Enter}%3{Enter}"_s.arg(day, electronic, mechanical)};
    };
    const WindowStep leave{.window = entry, .keys = u"{Esc}"_s};
    const QString language = GetParam() ? u"-serbian"_s : QString();

    const std::vector<Figures> expected{{1000'00, 600'00, 400'00, 60'00, 0, 0, 40'00},
                                        {500'50, 300'25, 200'25, 59'99, 25'03, 87'61, 20'00},
                                        {0, 49'75, -49'75, 0, 0, 0, 1'00},
                                        {0, 0, 0, 0, 0, 0, 0},
                                        {100'10, 40'05, 60'05, 40'01, 0, 0, 6'00}};
    {
        ScriptedBoxes boxes;
        boxes.expectPrompt({}, {u"5"_s});
        boxes.expect(u"00005"_s);
        boxes.expectCode(3, true);
        boxes.expectCode(1, true);
        boxes.expect({}); // duplicated
        boxes.expect(u"Profit postavljen na nulu"_s);
        boxes.expect(u"DIFFERENT"_s);
        WindowSteps steps{{.window = list, .keys = u"c{Alt+D}"_s},
                          {.window = list, .picture = u"day-register"_s + language, .keys = u"{Tab}"_s},
                          newReading,
                          reading("01032014", "1000{Enter}600", "100{Enter}60"),
                          leave,
                          newReading,
                          reading("02032014", "1500,5{Enter}900,25", "150{Enter}90"),
                          {.window = entry, .picture = u"day-reading"_s + language, .keys = u"{Alt+P}"_s},
                          {.window = u"PROFIT FOR PERIOD"_s, .keys = u"12,5{Enter}50{Enter}{Esc}"_s},
                          leave,
                          newReading,
                          reading("03032014", "1400{Enter}950", "155{Enter}94"),
                          leave,
                          newReading,
                          {.window = entry, .keys = u"{Alt+A}"_s},
                          {.window = u"DESCRIPTIONS"_s, .keys = u"{Down}{Enter}"_s},
                          reading("04032014", "2000{Enter}1000", "160{Enter}95"),
                          leave,
                          newReading,
                          reading("05032014", "2100.1{Enter}1040.05", "170{Enter}99"),
                          leave,
                          {.window = card, .keys = u"{Alt+C}"_s},
                          {.window = card, .picture = u"day-account"_s + language, .keys = u"{Esc}"_s},
                          {.window = list, .keys = u"{Esc}"_s}};
        EXPECT_TRUE(UNIT_SPISAK(session));
    }
    EXPECT_EQ(account(), expected);
    for (const Field field : {JMBR_, FIRMA_, OBJCODE_}) // the twin works for the same company, in the same venue
        EXPECT_EQ(machine(twin).text(field), machine(u"00005").text(field));

    // The next morning every reading is there, once, and calculating it again changes nothing. Then the machine leaves.
    {
        ScriptedBoxes boxes;
        boxes.expectPrompt({}, {u"13"_s});
        boxes.expect(u"DIFFERENT"_s);
        boxes.expect(twin.toString());
        boxes.expectCode(6, true);
        boxes.expect(u"05.03.2014"_s);
        boxes.expect(u"Transfer OK"_s);
        WindowSteps steps{{.window = list, .keys = u"c{Tab}"_s},
                          {.window = u"| 5 |"_s, .keys = u"{Alt+C}{Esc}"_s},
                          {.window = list, .click = u"TRANSFER"_s},
                          {.window = list, .keys = u"{Esc}"_s}};
        EXPECT_TRUE(UNIT_SPISAK(session));
    }
    EXPECT_EQ(account(), expected);
    EXPECT_EQ(account(APTI), expected);

    ScriptedBoxes boxes;
    WindowSteps steps{{.window = list, .picture = u"day-history"_s + language, .keys = u"{Tab}"_s},
                      {.window = u"| 5 |"_s, .keys = u"{Insert}{Esc}"_s}, // only to be looked at
                      {.window = list, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(UNIT_SPISAK(session, true, Records::History));
    EXPECT_EQ(account(APTI), expected);
}

INSTANTIATE_TEST_SUITE_P(InBothLanguages, WorkingDay, testing::Bool(),
                         [](const auto& info) { return info.param ? "Serbian" : "English"; });
