#include "apps/vodevad/control_tables/control_screen.h"

#include "apps/vodevad/control_tables/tables_window.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/windows/browse.h"
#include "shared/machine_tables/builders.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QAbstractButton>
#include <QAction>
#include <QScrollBar>

#include <filesystem>

using namespace control_tables;
using namespace database;
using tables::Table;

namespace {

const QString screen = u"| UNITS CONTROL | KONTROLA APARATA | Unit = "_s;
const QString choice = u"Control Tables Units"_s;

// The mechanical counters of 00002 disagree with its electronic ones.
struct ControlTables : testing::Test {
    Firm firm;
    ScriptedBoxes boxes;

    ControlTables()
    {
        firm.addMachine(u"00001", u"Amulet", {{GRUP_, u"02"}, {SERBR1_, u"K-1"}, {SERBR2_, u"R-1"}, {SERBR3_, u"S-1"}});
        firm.addMachine(u"00002", u"Čigra", {{GRUP_, u"01"}});
        firm.addMachine(u"00003", u"Džoker", {{GRUP_, u"01"}});
        firm.addFor(u"00002", APC, {{ODNOS_, 5}});
        const QDate day(2024, 3, 10);
        firm.addReading(u"00001", day,
                        {{MESEC_, 3},
                         {ZARA1_, 1000},
                         {ZARA2_, 1000},
                         {ZARA3_, 1000},
                         {PROV1_, 100},
                         {ULAZ3d_, 10000},
                         {IZLA3d_, 9000}});
        firm.addReading(
            u"00002", day,
            {{MESEC_, 3}, {OPIS_, u"INIT"}, {ZARA1_, 5006}, {ZARA2_, 1000}, {ZARA3_, u"5005.50"}, {PROV1_, 7}});
        firm.addReading(u"00003", day, {{MESEC_, 3}, {ZARA1_, -200}, {ZARA2_, -200}, {ZARA3_, -200}, {PROV1_, -20}});
    }

    void show(const settings::Period& period = settings::periodOfBill({3, 2024}))
    {
        ASSERT_TRUE(RADNI__SPISAK_SVIH_APARATA(firm.path(), period));
        EXPECT_TRUE(UNIT_ALL_SPISAK1(firm.session, period.kind));
    }

    QStringList viewed() const
    {
        return text::decode(files::readWhole(boxes.last().text).value_or("")).split(u"\r\n"_s);
    }
};

windows::BrowseView& listIn(QWidget& window)
{
    return *window.findChild<windows::BrowseView*>();
}

auto standsOn(QStringView code, qint64 position)
{
    return [=](QWidget& window) {
        EXPECT_EQ(listIn(window).row().text(ROBS_), code);
        EXPECT_EQ(listIn(window).position(), position);
    };
}

auto chooses(QStringView caption)
{
    return [=](QWidget& window) {
        const auto entries = window.findChildren<QAction*>();
        const auto found =
            std::ranges::find_if(entries, [&](QAction* entry) { return entry->text().startsWith(caption); });
        ASSERT_NE(found, entries.end());
        (*found)->trigger();
    };
}

} // namespace

TEST_F(ControlTables, AreMadeLabelledAndOpened)
{
    boxes.expect(u"Execute operation: Make Table for Full period"_s);
    boxes.expect(u"The Control Table is make"_s);
    boxes.expectPeriod({}, {2024, 3, 1}, {2024, 3, 31});
    boxes.expect(u"The Control Table is make"_s);
    boxes.expect(u"           Period 01.03.2024 - 31.03.2024"_s, 2);

    Table held;
    boxes.expect(u"Renewal Table"_s, 1, [&] { held = Table(firm.path(), APT, tables::Access::Exclusive); });
    boxes.expectPeriod({}, {2020, 1, 1}, {2020, 1, 2});
    boxes.expect(u"APT List of unit account"_s, 1, [&] { held = {}; });
    boxes.expect(u"The Control Table is make"_s);

    WindowSteps steps{{.window = choice, .picture = u"control-tables"_s, .click = u"View Table for Full period"_s},
                      {.window = choice, .click = u"Make Table for Full period"_s},
                      {.window = choice, .click = u"Make Table for Date period"_s},
                      {.window = choice, .click = u"Make Table for Date period"_s},
                      {.window = choice, .click = u"Make Table for Date period"_s},
                      {.window = choice, .click = u"Period 01.03.2024 - 31.03.2024"_s},
                      {.window = screen + u'3', .keys = u"{Esc}"_s},
                      {.window = choice, .click = u"Make Table for Bill period"_s},
                      {.window = u"Stanje za:"_s, .keys = u"4{Enter}2024{Tab}"_s},
                      {.window = choice, .picture = u"control-tables-made"_s, .click = u"Bill period 04 - 2024"_s},
                      // Without rows there is no machine to work on.
                      {.window = screen + u'0', .keys = u"{Enter}{Tab}{F2}{Space}"_s},
                      {.window = screen + u'0', .keys = u"{Esc}"_s},
                      {.window = choice, .keys = u"{Esc}"_s}};
    UNIT_ALL_SPISAK(firm.session);
    EXPECT_EQ(firm.read(u"DBF/VODEVAD_A.CFG"_s), "Full period");
}

TEST_F(ControlTables, ATableThatIsHeldOpensNoWindow)
{
    ASSERT_TRUE(RADNI__SPISAK_SVIH_APARATA(firm.path(), {}));
    const Table held(machine_tables::tablesFolder(), VODEVAD_A, tables::Access::Exclusive);
    boxes.expect(u"CONTROL TABLE UNITS"_s);
    boxes.expect({});
    EXPECT_FALSE(UNIT_ALL_SPISAK1(firm.session, Kind::Full));
}

TEST_F(ControlTables, SortsAndSearches)
{
    boxes.expect(u"39. SPISAK PO ELEKTRONSKOM IN-OUT NETO PROFITU"_s);
    boxes.expectPrompt(u"CODE:"_s, {u"3"_s});
    boxes.expectPrompt(u"CODE:"_s, {u"9"_s});
    boxes.expectPrompt(u"Search by part name"_s, {u"mul"_s});
    boxes.expect(u"Found mul"_s);
    const auto scrollToEnd = [](QWidget& window) {
        QScrollBar& bar = *listIn(window).horizontalScrollBar();
        bar.setValue(bar.maximum());
    };
    WindowSteps steps{{.window = screen, .picture = u"control-table"_s, .look = standsOn(u"00002", 0)},
                      {.look = chooses(u"39.")},
                      {.look = standsOn(u"00001", 0), .keys = u"c"_s},
                      {.look = standsOn(u"00003", 2), .keys = u"C"_s},
                      {.look = standsOn(u"", -1), .keys = u"n"_s}, // after the last row
                      {.look = standsOn(u"00001", 0)},
                      {.look = scrollToEnd},
                      {.picture = u"control-table-checks"_s, .look = chooses(u" Kraj")}};
    show();
}

TEST_F(ControlTables, OpensTheScreensOfTheMachineAndAChangeReachesTheRegister)
{
    firm.addFor(u"00002", APX, {{DAT0_, QDate(2024, 1, 1)}, {TEXT_, u"Brava"}});
    const auto listsOneRowOf00002 = [](QWidget& window) {
        EXPECT_EQ(listIn(window).count(), 1);
        EXPECT_EQ(listIn(window).row().text(ROBS_), u"00002"_s);
    };
    WindowSteps steps{{.window = screen, .keys = u"{Enter}"_s},
                      {.window = u"REGISTER CARD UNIT"_s, .keys = u"Zvrk{Enter}{Esc}"_s},
                      {.window = screen,
                       .look = [](QWidget& window) { EXPECT_EQ(listIn(window).row().text(ROBN_), u"Zvrk"_s); },
                       .keys = u"{Tab}"_s},
                      {.picture = u"control-table-account"_s, .look = listsOneRowOf00002, .keys = u"{Insert}{Esc}"_s},
                      {.window = screen, .keys = u"{F2}"_s},
                      {.window = u"SERVICE CARD UNIT 00002 [CHANGE PROHIBITED]"_s,
                       .look = listsOneRowOf00002,
                       .keys = u"{Insert}{Esc}"_s},
                      {.window = screen, .look = standsOn(u"00002", 0), .keys = u"{Esc}"_s}};
    show();
    EXPECT_EQ(firm.row(APS, 2).text(ROBN_), u"Zvrk"_s);
    EXPECT_EQ(firm.rows(APT).size(), 3u);
    EXPECT_EQ(firm.rows(APX).size(), 1u);
}

TEST_F(ControlTables, ATableOfAnotherFirmOpensNoMachineOfThisOne)
{
    const TemporaryFolder other;
    const QString otherFirm = other / u"2024"_s;
    std::filesystem::copy(firm.path().toStdU16String(), otherFirm.toStdU16String());
    ASSERT_TRUE(RADNI__SPISAK_SVIH_APARATA(otherFirm, {}));
    for (int screens = 0; screens < 3; ++screens)
        boxes.expect(u"made for another firm or year"_s);
    WindowSteps steps{{.window = screen, .picture = u"control-table-other-firm"_s, .keys = u"{Enter}"_s},
                      {.window = screen, .keys = u"{Tab}"_s},
                      {.window = screen, .keys = u"{F2}"_s},
                      {.window = screen, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(UNIT_ALL_SPISAK1(firm.session, Kind::Full));
}

TEST_F(ControlTables, ExplainsTheCountersOfARow)
{
    boxes.expect(u"Mechanical Counter IN-OUT  = 1000.00 x 5 = 5000.00\n"
                 "Electronic Counter IN-OUT  =               5006.00\n"
                 "                           = ---------------------\n"
                 "Difference:                =                  6.00\n \n===== COUNTERS DISAGREE"_s);
    WindowSteps steps{{.window = screen, .keys = u"{Space}"_s}, {.window = screen, .keys = u"{Esc}"_s}};
    show();
    EXPECT_EQ(boxes.last().colour, u"R"_s);
    EXPECT_TRUE(boxes.last().text.contains(u"=                  0.50\n \nCOUNTERS AGREE"_s));
}

TEST_F(ControlTables, TotalsAndListCarryThePeriodOfTheTable)
{
    firm.addReading(u"00003", {2024, 3, 11}, {{MESEC_, 3}, {OPIS_, u"TEST"}, {ZARA1_, 50}, {PROV1_, 3}});
    QStringList totals, list;
    boxes.expect(u"TOTAL FOR PERIOD Bill period 03 - 2024"_s);
    boxes.expectView({}, [&] { totals = viewed(); });
    boxes.expectView({}, [&] { list = viewed(); });
    WindowSteps steps{{.window = screen, .keys = u"1"_s}, {.keys = u"2"_s}, {.keys = u"3"_s}, {.keys = u"{Esc}"_s}};
    show();

    const std::pair<int, QStringView> expected[] = {
        {1, u"  TOTAL FOR PERIOD: Bill period 03 - 2024"},
        {6, u"  1.    PROFIT FOR PERIOD          - ELECTRONIC IN-OUT              5,856.00"},
        {9, u"  1.1.  INIT PROFIT                - ELECTRONIC IN-OUT              5,006.00"},
        {13, u"  2.1.  INIT COMMISSION            - ELECTRONIC IN-OUT                  7.00"},
        {20, u"  A.    PROFIT FOR PERIOD.............................................800.00"},
        {21, u"  B.    COMMISSION FOR PERIOD..........................................80.00"},
        {22, u"  C.    COMMISSION FOR PERIOD AVERAGE PERCENT........................10.00 %"},
        {24, u"  D.    WIN:BET FOR PERIOD AVERAGE PERCENT...........................30.00 %"}};
    ASSERT_EQ(totals.size(), 26);
    for (const auto& [line, text] : expected)
        EXPECT_EQ(totals[line].toStdString(), text.toString().toStdString());

    ASSERT_EQ(list.size(), 14);
    EXPECT_EQ(list[7].simplified(), u"1 01 00002 Čigra 0.00 0.00 0.00%"_s);
    EXPECT_EQ(list[9].simplified(), u"3 02 00001 Amulet K-1 R-1 S-1 1,000.00 100.00 10.00%"_s);
    EXPECT_EQ(list[11].simplified(), u"3 SVEGA: 800.00 80.00 10.00 %"_s);
    EXPECT_EQ(std::tuple(list[5].size(), list[9].size(), list[11].size()), std::tuple(155, 156, 157));

    firm.addReading(u"00001", {2024, 3, 12}, {{MESEC_, 3}, {ZARA1_, -9000}, {PROV1_, -900}}); // a month with a loss
    boxes.expectView({}, [&] { totals = viewed(); });
    WindowSteps loss{{.window = screen, .keys = u"2"_s}, {.keys = u"{Esc}"_s}};
    show();
    EXPECT_TRUE(totals.value(22).endsWith(u"..10.00 %"_s)) << totals.value(22).toStdString();
}
