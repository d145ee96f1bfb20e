#include "apps/vodevad/entry/entry_form.h"

#include "platform/boxes/windows.h"
#include "platform/look/palette.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "testing/each_counter_pair.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/typed_reading.h"
#include "testing/window_steps.h"

#include <QLabel>

#include <gtest/gtest.h>

using namespace database;
using tables::Row;
using tables::Table;

namespace {

// The account of a machine with two readings: the first with counters, the second as a new one begins.
struct AccountWithTwoReadings : ProgramFolder {
    AccountWithTwoReadings()
    {
        session.data.folder = path();
        for (const tables::TableLayout* layout : {&APS, &APSI, &APT, &APTI})
            EXPECT_TRUE(tables::createTable(path(), *layout));
        Table machines(path(), APS);
        machine.card = machines.blank();
        machine.card.set(ROBS_, u"00123");
        machine.card.set(JMBR_, u"1234567890123456");
        machine.card.set(FIRMA_, u"Čačak Igre d.o.o.");
        EXPECT_TRUE(machines.append(machine.card));

        add({2014, 3, 1}, {{ULAZ1_, 152'340'00},
                           {IZLA1_, 101'250'50},
                           {ULAZ3_, 1'204'300'00},
                           {IZLA3_, 1'153'210'50},
                           {ULAZ2_, 15'234'00},
                           {IZLA2_, 10'125'00},
                           {ULAZ4_, 120'430'00},
                           {IZLA4_, 115'321'00},
                           {GAME_, 88'000'00},
                           {MISTERY_, 350'00}});
        item = add({2014, 3, 8}, {});
    }

    tables::RecordNumber add(QDate day, std::initializer_list<std::pair<tables::Field, qint64>> hundredths)
    {
        EXPECT_TRUE(addReading(
            copy, {.company = u"1234567890123456"_s, .reader = 7, .time = QDateTime(day, QTime(9, 5))}, [&](Row& row) {
                row.set(DAT1_, day);
                for (const auto& [field, value] : hundredths)
                    EXPECT_TRUE(row.setHundredths(field, value));
            }));
        return copy.current();
    }
    void type(const std::function<void(Row&)>& change) { EXPECT_TRUE(typeReading(copy, item, change)); }

    Row row() { return copy.items().row(item); }
    void open(bool edit_kljuc = true) { entry::UPISUSTAVKU(session, copy, item, machine, edit_kljuc, 10); }

    session::Session session;
    entry::EntryMachine machine;
    accounts::AccountWorkCopy copy{{.folder = path(), .machine = u"00123"_s}};
    tables::RecordNumber item = 0;
};

const QString toCounters = u"{Enter}{Enter}{Enter}{Enter}"_s; // from the date, past month, time and reader

} // namespace

TEST(EntryForm, TypedCountersAreCalculatedAtOnceAndReachTheAccountTable)
{
    AccountWithTwoReadings account;
    account.type([](Row& row) { EXPECT_TRUE(row.setHundredths(PROC0_, 12'50)); });
    ScriptedBoxes boxes;
    // One run over the keyboard: comma or point, Enter or Down, and the last number is only half typed.
    WindowSteps steps{
        {.window = u"ITEM on the Account | STAVKA na Računu 00123"_s,
         .picture = u"entry-new"_s,
         .keys = toCounters + u"158340,75{Enter}"_s},
        {.keys =
             u"104250{Down}1250300{Enter}1196209.25{Enter}15834{Enter}10425{Enter}125030{Enter}119620{Enter}91000{Enter}"_s},
        {.keys = u"400{Enter}3{Enter}77"_s},
        {.picture = u"entry"_s, .click = u"Control"_s},
        {.keys = u"{Esc}"_s}};
    account.open();

    const Row stored = Table(account.path(), APT).row(2);
    const std::pair<tables::Field, qint64> expected[] = {
        {ULAZ1_, 158'340'75}, {ULAZ1d_, 6'000'75},  {IZLA1d_, 2'999'50}, {ZARA1_, 3'001'25}, {PROV0_, 375'16},
        {ULAZ3d_, 46'000'00}, {IZLA3d_, 42'998'75}, {ZARA3_, 3'001'25},  {PROC3_, 93'48},    {ULAZ2d_, 600'00},
        {ZARA2_, 300'00},     {ZARA4_, 301'00},     {GAMED_, 3'000'00},  {MISD_, 50'00},     {MIS_, 3'00},
        {GAME1_, 77'00},      {DAYS_, 7'00}};
    for (const auto& [field, value] : expected)
        EXPECT_EQ(stored.hundredths(field), value) << field.name;
}

TEST(EntryForm, BeginsAtTheDateOfTheReading)
{
    AccountWithTwoReadings account;
    const ScriptedBoxes boxes;
    WindowSteps steps{{.keys = u"07032014{Enter}3{Enter}{Enter}{Enter}152500{Enter}{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().date(DAT1_), QDate(2014, 3, 7));
    EXPECT_EQ(account.row().whole(MESEC_), 3);
    EXPECT_EQ(account.row().hundredths(ULAZ1_), 152'500'00);
}

TEST(EntryForm, ACorrectionIsStoredHoweverOldTheReadingIs)
{
    AccountWithTwoReadings account;
    account.type([](Row& row) { EXPECT_TRUE(row.setHundredths(ULAZ1_, 152'400'00)); });
    for (int month = 4; month < 8; ++month)
        account.add({2014, month, 8}, {{ULAZ1_, 152'400'00 + month * 100'00}});
    const ScriptedBoxes boxes; // none stands in between
    WindowSteps steps{{.keys = toCounters + u"152500{Enter}{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().hundredths(ULAZ1_), 152'500'00);
    EXPECT_EQ(account.row().hundredths(ULAZ1d_), 160'00);
}

// So a new field can be typed, or somebody has decided that it is not.
TEST(EntryForm, LeavesOutOnlyTheseFieldsOfAReading)
{
    const EachReadingField fields;
    AccountWithTwoReadings account;
    GivenValues reading = fields.values;
    reading.insert(reading.end(), {{ROBS_, u"00123"}, {DAT1_, QDate(2014, 3, 15)}});
    appendGiven(account.path(), APT, reading);
    ASSERT_TRUE(account.copy.readAgain());
    account.item = 3;
    QString shown;
    WindowSteps steps{{.window = u"ITEM on the Account"_s,
                       .look = [&](const QWidget& window) { shown = wordsOf(window); },
                       .keys = u"{Esc}"_s}};
    const ScriptedBoxes boxes;
    account.open();
    EXPECT_EQ(fields.missingIn(shown), "GRUP_ DAT3_ DAT0_ PROCX_ PROC0_ PROV0_ PROC1_ PROV1_ PROC2_ MERVO_ ");
}

TEST(EntryForm, ALowerCounterIsToldBesideItsFieldAndKept)
{
    AccountWithTwoReadings account;
    const ScriptedBoxes boxes;
    const auto tells = [](bool isLower) {
        return [=](QWidget& window) { EXPECT_EQ(wordsOf(window).contains(u"Lower than 152340.00"_s), isLower); };
    };
    WindowSteps steps{{.look = tells(false), .keys = toCounters + u"152339,99{Enter}101260{Enter}"_s},
                      {.picture = u"entry-lower"_s, .look = tells(true), .keys = u"{Up}{Up}152340{Enter}"_s},
                      {.look = tells(false), .keys = u"{Up}152339,99{Enter}{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().hundredths(ULAZ1_), 152'339'99);
    EXPECT_EQ(account.row().hundredths(ULAZ1d_), 0);
    EXPECT_EQ(account.row().hundredths(ZARA1_), -9'50);
}

// He read the machine on the 3rd and types it a week after somebody else has read it anew.
TEST(EntryForm, AReadingThatIsTypedLateIsCountedFromTheOneBeforeItsDate)
{
    AccountWithTwoReadings account;
    account.type([](Row& row) { EXPECT_TRUE(row.setHundredths(ULAZ1_, 160'000'00)); });
    account.item = account.add({2014, 3, 15}, {});
    ScriptedBoxes boxes; // a box that nobody expects fails the test
    boxes.expectDate(QDate(2014, 3, 3));
    WindowSteps steps{
        {.keys = u"{Alt+C}"_s}, {.keys = u"{Enter}{Enter}155000{Enter}110000{Enter}"_s}, {.keys = u"{Esc}"_s}};
    account.open();
    const Row stored = Table(account.path(), APT).row(3);
    EXPECT_EQ(stored.date(DAT0_), QDate(2014, 3, 1));
    EXPECT_EQ(stored.hundredths(ULAZ1d_), 2'660'00);
}

TEST(EntryForm, MarksTellWhichProfitsDisagree)
{
    AccountWithTwoReadings account;
    // The palette numbers of the marks, row by row; 0 = hidden.
    const auto marks = [](QWidget& window) {
        std::vector<std::pair<std::pair<int, int>, QString>> found;
        for (const QLabel* label : window.findChildren<QLabel*>())
            if (label->text() == u" ")
                for (const int number : {windows::white, 3, 5, 7, 10})
                    if (label->palette().color(QPalette::Window) == windows::colour(number))
                        found.push_back({{label->y(), label->x()}, QString::number(label->isVisible() ? number : 0)});
        std::ranges::sort(found);
        QStringList numbers;
        for (const auto& mark : found)
            numbers += mark.second;
        return numbers.join(u' ');
    };
    // Since the reading before; one step of a mechanical meter is 10.00, and so much may be missing.
    const struct {
        qint64 in, bet, mechanicalIn, mechanicalBet;
        const char* marks;
    } cases[] = {{100'00, 100'00, 10, 10, "-2 -2 -2 -2 -2 -2 -2 -2"},
                 {100'00, 100'01, 11, 10, "3 -2 3 -2 10 -2 10 -2"},
                 {110'01, 110'01, 10, 10, "-2 5 -2 7 -2 5 -2 7"}};
    for (const auto& of : cases) {
        account.item = account.add({2014, 3, 1}, {{ULAZ1_, 152'340'00 + of.in},
                                                  {IZLA1_, 101'250'50},
                                                  {ULAZ3_, 1'204'300'00 + of.bet},
                                                  {IZLA3_, 1'153'210'50},
                                                  {ULAZ2_, (15'234 + of.mechanicalIn) * 100},
                                                  {IZLA2_, 10'125'00},
                                                  {ULAZ4_, (120'430 + of.mechanicalBet) * 100},
                                                  {IZLA4_, 115'321'00}});
        const auto shows = [&](const char* expected) {
            return [&marks, expected](QWidget& window) { EXPECT_EQ(marks(window), QString::fromLatin1(expected)); };
        };
        WindowSteps steps{{.look = shows(of.marks), .click = u"Control"_s},
                          {.look = shows("0 0 0 0 0 0 0 0"), .click = u"Control"_s},
                          {.look = shows(of.marks), .keys = u"{Esc}"_s}};
        account.open();
        EXPECT_TRUE(account.copy.VRATI_RACUN_U_ARHIVU(account.copy.PONISTI_STAVKU(account.item)));
    }
}

TEST(EntryForm, WhatTheHeaderRefuses)
{
    AccountWithTwoReadings account;
    ScriptedBoxes boxes;
    boxes.expectDate(QDate(-1, 3, 8)); // a year that no table holds
    boxes.expect(u"datum"_s);
    boxes.expect(u"datum"_s);
    boxes.expect(u"Allowed a period of 1-99"_s);
    const auto sounds = [&](QWidget&) { EXPECT_EQ(boxes.shown().back().number, 100); };
    // From the first counter up to the date; each refused value goes back with Ctrl+Z.
    WindowSteps steps{{.keys = u"{Alt+C}"_s},
                      {.keys = u"{Up}{Up}31022014{Enter}"_s},
                      {.look = sounds, .keys = u"{Up}{Delete}{Enter}"_s},
                      {.keys = u"{Ctrl+Z}{Enter}-1{Enter}"_s},
                      {.keys = u"3{Enter}7:5{Enter}"_s},
                      {.keys = u"{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().date(DAT1_), QDate(2014, 3, 8));
    EXPECT_EQ(account.row().whole(MESEC_), 3);
    EXPECT_EQ(account.row().text(SAT1_), u"07:05"_s);
}

TEST(EntryForm, KindZeroTakesTheProfitButNotTheCounters)
{
    AccountWithTwoReadings account;
    ScriptedBoxes boxes;
    boxes.expect(u"Profit postavljen na nulu"_s);
    WindowSteps steps{{.keys = toCounters + u"152440{Enter}{Alt+A}"_s},
                      {.window = u"DESCRIPTIONS (10)"_s, .picture = u"operation-types"_s, .keys = u"{Down}{Enter}"_s},
                      {.window = u"ITEM on the Account"_s, .keys = u"{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().text(OPIS_), u"ZERO"_s);
    for (const tables::Field result : {ULAZ1d_, ZARA1_, ZARA3_})
        EXPECT_EQ(account.row().hundredths(result), 0) << result.name;
    const tables::RecordNumber next = account.add({2014, 3, 9}, {{ULAZ1_, 152'450'00}});
    EXPECT_EQ(account.copy.items().row(next).hundredths(ULAZ1d_), 10'00);
}

TEST(EntryForm, ClearMemorySetsOneGroupOfCountersToZero)
{
    AccountWithTwoReadings account;
    account.type([](Row& row) {
        row.set(OPIS_, u"CMC ");
        for (const tables::Field counter : {ULAZ1_, IZLA1_, ULAZ2_, IZLA2_, ULAZ3_, IZLA3_, ULAZ4_, IZLA4_, GAME_})
            EXPECT_TRUE(row.setWhole(counter, 2'000'000));
    });
    const auto counters = [&] {
        const Row now = account.row();
        return u"%1 %2 %3 %4 %5 %6"_s.arg(now.whole(ULAZ1_))
            .arg(now.whole(IZLA3_))
            .arg(now.whole(ULAZ2_))
            .arg(now.whole(IZLA4_))
            .arg(now.whole(GAME_))
            .arg(now.date(DAT1_).day());
    };
    const QString before = counters();
    ScriptedBoxes boxes;
    constexpr int yes = 1, no = 2;
    boxes.expect(u"E L E C T R O N I C"_s, no);
    boxes.expectCode(7, false);
    boxes.expect(u"E L E C T R O N I C"_s, yes);
    boxes.expectDate(QDate(2014, 3, 10));
    boxes.expectCode(7, true);
    boxes.expect(u"M E C H A N I C A L"_s);
    boxes.expectDate(QDate(2014, 3, 11));
    const auto click = [&](std::initializer_list<WindowStep> clicks, const QString& expected) {
        WindowSteps steps(clicks);
        account.open();
        EXPECT_EQ(counters(), expected);
    };
    click({{.keys = u"{Alt+E}"_s}, {.click = u"Clear Memory Mechanical"_s}, {.keys = u"{Esc}"_s}}, before);
    click({{.keys = u"{Alt+E}"_s}, {.keys = u"{Esc}"_s}}, u"0 0 2000000 2000000 2000000 10"_s);
    click({{.click = u"Clear Memory Mechanical"_s}, {.keys = u"{Esc}"_s}}, u"0 0 0 0 2000000 11"_s);
    EXPECT_EQ(account.row().date(DAT2_), QDate(2014, 3, 11));
    EXPECT_EQ(account.row().hundredths(ZARA1_), 0);

    // On a reading of another kind the same button takes the date away.
    account.type([](Row& row) { row.set(OPIS_, u"Play"); });
    boxes.expect(u"Description operation must be: Clear Memory"_s);
    WindowSteps again{{.keys = u"{Alt+E}"_s}, {.keys = u"{Esc}"_s}};
    account.open();
    EXPECT_FALSE(account.row().date(DAT2_).isValid());
}

TEST(EntryForm, ClearMemoryThatIsEnteredLateKeepsTheDateThatWasTyped)
{
    AccountWithTwoReadings account;
    const boxes::Windows boxes;
    WindowSteps steps{{.keys = u"04032014{Enter}{Alt+A}"_s},
                      {.window = u"DESCRIPTIONS"_s, .keys = u"{Home}{Down}{Down}{Down}{Down}{Down}{Enter}"_s},
                      {.window = u"ITEM on the Account"_s, .keys = u"{Alt+E}"_s},
                      {.window = u"Clear Memory"_s, .keys = u"{Enter}"_s},
                      {.window = u"Datum"_s, .keys = u"{Enter}"_s},
                      {.window = u"ITEM on the Account"_s, .keys = u"{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().text(OPIS_), u"CMC"_s);
    for (const tables::Field day : {DAT1_, DAT2_})
        EXPECT_EQ(account.row().date(day), QDate(2014, 3, 4)) << day.name;
}

TEST(EntryForm, CommissionsAreSetFromTheForm)
{
    AccountWithTwoReadings account;
    ScriptedBoxes boxes;
    WindowSteps steps{{.keys = toCounters + u"152463,45{Enter}101250,50{Enter}"_s}, // a profit of 123.45
                      {.click = u"COMMISSION"_s},
                      {.window = u"PROFIT FOR PERIOD"_s, .keys = u"12,5{Enter}50{Enter}{Esc}"_s},
                      {.window = u"ITEM on the Account"_s, .keys = u"{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().hundredths(PROV0_), 15'43);
    EXPECT_EQ(account.row().hundredths(PROV1_), 54'01);
}

TEST(EntryForm, WhatWentToTheHistoryIsLocked)
{
    AccountWithTwoReadings account;
    account.type([](Row& row) {
        row.set(DAT3_, QDate(2014, 4, 1));
        row.set(VEZA_, u"777");
    });
    const Row row = account.row();
    ScriptedBoxes boxes;
    {
        // The list of companies may be looked at, but nothing is taken over.
        WindowSteps steps{{.picture = u"entry-history"_s, .keys = u"{Alt+B}"_s},
                          {.window = u"Company - Firms (1)"_s, .picture = u"companies"_s, .keys = u"{End}{Enter}"_s},
                          {.window = u"ITEM on the Account"_s, .keys = u"{Alt+M}{Alt+A}{Alt+E}5{Esc}"_s}};
        account.open();
        EXPECT_EQ(account.row().text(VEZA_), u"777"_s);
        EXPECT_EQ(account.row().bytes(), row.bytes());
    }
    account.write(u"history.edit"_s, "");
    boxes.expect(u"Change ID number: 777\nwith new ID number: 1234567890123456"_s);
    WindowSteps steps{{.keys = u"{Alt+M}"_s + toCounters + u"160000{Enter}"_s}, {.keys = u"{Esc}"_s}};
    account.open();
    EXPECT_EQ(account.row().text(VEZA_), u"1234567890123"_s);
    EXPECT_EQ(account.row().hundredths(ULAZ1_), 160'000'00);
}

TEST(EntryForm, AnEmptyAccountHasNothingToEdit)
{
    AccountWithTwoReadings account;
    ScriptedBoxes boxes;
    boxes.expect(u"Dodaj novu stavku u račun"_s);
    account.item = 0;
    account.open();
}
