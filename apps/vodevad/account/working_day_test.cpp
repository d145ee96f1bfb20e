// A working day through the real windows, by the keyboard alone, on real tables.
#include "apps/vodevad/account/account_screen.h"

#include "platform/tables/maintenance.h"
#include "shared/database/fields.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;
using namespace Qt::StringLiterals;
using tables::Row;
using tables::Table;

TEST(WorkingDay, readingsCommissionsCalculationAndClosing)
{
    const ProgramFolder folder;
    session::Session session;
    session.data.folder = folder.path();
    for (const TableLayout* layout : {&APS, &APT})
        ASSERT_TRUE(tables::createTable(folder.path(), *layout));
    Table machines(folder.path(), APS);
    Row machine = machines.blank();
    machine.set(ROBS_, u"00123");
    machine.set(ROBN_, u"KING OF SPADES");
    ASSERT_TRUE(machines.append(machine));
    auto account = account::MachineAccount::of(machine);
    account.odnos = 10;

    const QString list = u"Account Card"_s, entry = u"ITEM on the Account"_s;
    const WindowStep newReading{.window = list, .keys = u"{Insert}{Enter}"_s};
    // Typing begins at the first counter; the date stands above it.
    const auto reading = [&](const char* day, const char* electronic, const char* mechanical) {
        return WindowStep{.window = entry, .keys = QStringLiteral("{Up}{Up}{Up}{Up}%1{Enter}{Enter}{Enter}{Enter}%2{Enter}"
                                                                  "{Enter}{Enter}%3{Enter}").arg(day, electronic, mechanical)};
    };
    const WindowStep leave{.window = entry, .keys = u"{Esc}"_s};

    ScriptedBoxes boxes;
    boxes.expect(u"may not be lower than the previous number: \t1500.50"_s);
    boxes.expect(u"Profit postavljen na nulu"_s);
    boxes.expect(u"DIFFERENT"_s);
    {
        WindowSteps steps{
            newReading, reading("01032014", "1000{Enter}600", "100{Enter}60"), leave,
            newReading, reading("02032014", "1500,5{Enter}900,25", "150{Enter}90"),
            {.window = entry, .picture = u"day-reading"_s, .keys = QString(u"{Enter}"_s).repeated(9)}, // on to COMMISSION
            {.window = u"PROFIT FOR PERIOD"_s, .keys = u"12,5{Enter}50{Enter}{Esc}"_s}, leave,
            newReading, reading("03032014", "1400{Enter}950", "155{Enter}94"), leave,
            newReading, {.window = entry, .keys = u"{Alt+A}"_s}, {.window = u"DESCRIPTIONS"_s, .keys = u"{Down}{Enter}"_s},
            reading("04032014", "2000{Enter}1000", "160{Enter}95"), leave,
            newReading, reading("05032014", "2100.1{Enter}1040.05", "170{Enter}99"), leave,
            {.window = list, .keys = u"{Alt+C}"_s},
            {.window = list, .picture = u"day-list"_s, .keys = u"{Esc}"_s}};
        EXPECT_TRUE(account::APT_RACUN(session, account));
    }

    // IN, OUT, profit, payout, both commissions, mechanical profit
    using Figures = std::array<qint64, 7>;
    const auto stored = [&] {
        const Table items(folder.path(), APT);
        std::vector<Figures> all;
        items.forEach(items.orderBy(byCodeAndReading), [&](const Row& item) {
            all.push_back({item.hundredths(ULAZ1d_), item.hundredths(IZLA1d_), item.hundredths(ZARA1_),
                           item.hundredths(PROCX_), item.hundredths(PROV0_), item.hundredths(PROV1_),
                           item.hundredths(ZARA2_)});
            return true;
        });
        return all;
    };
    const std::vector<Figures> expected{{1000'00, 600'00, 400'00, 60'00, 0, 0, 40'00},
                                        {500'50, 300'25, 200'25, 59'99, 25'03, 87'61, 20'00},
                                        {0, 49'75, -49'75, 0, 0, 0, 1'00},
                                        {0, 0, 0, 0, 0, 0, 0},
                                        {100'10, 40'05, 60'05, 40'01, 0, 0, 6'00}};
    EXPECT_EQ(stored(), expected);

    // The next morning everything is there, once, and calculating it again changes nothing.
    boxes.expect(u"DIFFERENT"_s);
    WindowSteps steps{{.window = u"| 5 | (CHANGE ALLOWED)"_s, .keys = u"{Alt+C}{Esc}"_s}};
    EXPECT_TRUE(account::APT_RACUN(session, account));
    EXPECT_EQ(stored(), expected);
}
