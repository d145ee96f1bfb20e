#include "apps/vodevad/account_window/account_screen.h"

#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/database/fields.h"
#include "testing/firm.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QLabel>

#include <gtest/gtest.h>

using namespace database;
using account_window::APT_RACUN;
using account_window::MachineAccount;
using tables::Row;
using tables::Table;

namespace {

// A firm with one machine, whose ratio is 1 : 10, and the reading that it started with.
struct OneAccount : Firm {
    OneAccount()
    {
        session.user.number = 7;
        const Row row = addFor(u"00123", APS,
                               {{ROBN_, u"KING OF SPADES"},
                                {ROBK_, u"Slot"},
                                {TIP1_, u"Slant top 19"},
                                {SERBR1_, u"C-2012-000418"},
                                {TIP2_, u"PC-104 rev.B"},
                                {SERBR2_, u"PC-88123345"},
                                {TIP3_, u"Multi 12"},
                                {SERBR3_, u"V 4.17"},
                                {GRUP_, u"03"},
                                {JMBR_, u"1234567890123456"},
                                {FIRMA_, u"Čačak Igre d.o.o."},
                                {OBJEKAT_, u"Kafe Žabac"}});
        machine = MachineAccount::of(row);
        machine.odnos = 10;
        reading({2014, 3, 1}, u"INIT", 1000, 600, 100, 60);
    }

    Row reading(QDate date, QStringView kind, qint64 in, qint64 out, qint64 mechanicalIn, qint64 mechanicalOut)
    {
        return addReading(u"00123", date,
                          {{OPIS_, kind},
                           {SAT1_, u"09:05"},
                           {MESEC_, date.month()},
                           {ULAZ1_, in},
                           {IZLA1_, out},
                           {ULAZ2_, mechanicalIn},
                           {IZLA2_, mechanicalOut}});
    }

    MachineAccount machine;
};

std::function<void(QWidget&)> shows(const QString& part)
{
    return [part](QWidget& window) {
        const QList<QLabel*> labels = window.findChildren<QLabel*>();
        EXPECT_TRUE(std::ranges::any_of(labels, [&](const QLabel* label) {
            return label->isVisible() && label->text().contains(part);
        })) << part.toStdString();
    };
}

} // namespace

// The columns are looked at on the pictures; here stands what they read from the rows.
TEST(AccountScreen, showsTheReadingsWithTheirColours)
{
    OneAccount firm;
    firm.reading({2014, 3, 2}, u"Play", 1500, 900, 150, 90);
    firm.reading({2014, 3, 3}, u"Play", 1600, 1900, 10'000'150, 90); // a loss, and a mechanical counter that ran away
    firm.write(u"FOTO/00123-20140302-1.jpg"_s, "");
    ScriptedBoxes boxes;
    boxes.expect(u"DIFFERENT"_s);
    WindowSteps steps{
        {.window = u"| UNIT Registry : Account Card | 3 | (CHANGE ALLOWED)"_s, .keys = u"{Alt+C}"_s},
        {.picture = u"account"_s, .keys = u"{Right}{Right}{Right}{Right}{Right}{Right}{Right}{Right}{Right}"_s},
        {.picture = u"account-electronic"_s, .keys = QString(u"{Right}"_s).repeated(10)},
        {.picture = u"account-commission"_s, .keys = QString(u"{Right}"_s).repeated(15)},
        {.picture = u"account-mechanical"_s, .keys = u"{Ctrl+End}"_s},
        {.picture = u"account-other"_s, .keys = u"{Insert}{Alt+R}"_s},
        {.window = u"UNIT REGISTER CARD :: 00123"_s, .keys = u"{Esc}"_s},
        {.window = u"Account Card | 4 "_s, .keys = u"{Alt+S}"_s},
        {.window = u"SERVICE CARD UNIT 00123"_s, .keys = u"{Esc}"_s},
        {.window = u"Account Card | 4 "_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
}

TEST(AccountScreen, printsTheAccountAndGoesOnWhenAPrintFails)
{
    OneAccount firm;
    firm.reading({2014, 3, 2}, u"Play", 1500, 900, 150, 90);
    PrintedReports printed;
    firm.write(u"REPORT/Account_unit2.fr3"_s, "broken");
    ScriptedBoxes boxes;
    boxes.expect({}); // the verdict of the calculation
    boxes.expect(u"Fault in the report form"_s);
    boxes.cancelPrompt(u"Period"_s);
    WindowSteps steps{{.window = u"Account Card"_s, .keys = u"{Alt+C}"_s},
                      {.keys = u"{Alt+P}"_s},
                      {.keys = u"{Alt+O}"_s},
                      {.keys = u"{Alt+B}"_s},
                      {.window = u"Stanje za:"_s, .keys = u"{Esc}"_s},
                      {.window = u"Account Card"_s,
                       .look = [&](QWidget&) { EXPECT_EQ(firm.row(APT, 2).hundredths(ZARA1_), 200'00); },
                       .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    EXPECT_TRUE(printed.last().hasLine({"02.03.2014 Play", "1,500.00 500.00 900.00 300.00 60.00 200.00"}));
}

// Colleagues add readings while the account is open, even while the month of the bill is asked for.
TEST(AccountScreen, whatIsPrintedAndSummedIsWhatIsStoredNow)
{
    OneAccount firm;
    const auto addElsewhere = [&](int day, int profit) {
        return [&firm, day, profit](QWidget&) {
            firm.addReading(u"00123", {2014, 3, day}, {{OPIS_, u"Play"}, {MESEC_, 3}, {ZARA1_, profit}});
        };
    };
    PrintedReports printed;
    ScriptedBoxes boxes;
    boxes.expect(u"FULL ACCOUNT | STATE 01.03.2014 - 02.03.2014"_s);
    WindowSteps steps{{.window = u"Account Card | 1 |"_s, .look = addElsewhere(2, 200), .keys = u"{Alt+A}{Alt+B}"_s},
                      {.window = u"Stanje za:"_s, .look = addElsewhere(3, 70), .keys = u"3{Enter}2014{Tab}"_s},
                      {.window = u"Account Card | 3 |"_s, .look = addElsewhere(4, 5), .keys = u"{Alt+P}"_s},
                      {.window = u"Account Card | 4 |"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    ASSERT_EQ(printed.all().size(), 4u);
    EXPECT_TRUE(printed.all()[0].hasLine({"Zarada 270.00"}));
    EXPECT_TRUE(printed.all()[2].hasLine({"Zarada 275.00"}));
}

TEST(AccountScreen, theMarkFollowsAReadingToItsCorrectedDate)
{
    OneAccount firm;
    firm.reading({2014, 3, 2}, u"Play", 1500, 900, 150, 90);
    firm.reading({2014, 3, 3}, u"Play", 1500, 900, 150, 90);
    ScriptedBoxes boxes;
    WindowSteps steps{{.keys = u"{Up}{Enter}"_s},
                      {.window = u"ITEM on the Account"_s, .keys = u"{Alt+D}{Up}{Up}05032014{Enter}{Esc}"_s},
                      {.window = u"Account Card"_s, .keys = u"{Enter}"_s},
                      {.window = u"ITEM on the Account"_s, .look = shows(u"COUNTERS 05.03.2014"_s), .keys = u"{Esc}"_s},
                      {.window = u"Account Card"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
}

TEST(AccountScreen, aMissingPartMovesNoOtherUnderItsHeading)
{
    OneAccount firm;
    Row machine = firm.machine.machine;
    machine.set(TIP1_, u"");
    const auto compare = [](QWidget& window) {
        QStringList lines;
        for (const QLabel* label : window.findChildren<QLabel*>())
            lines += label->text();
        const auto place = [&](const QString& part) { return lines.filter(part).value(0).indexOf(part); };
        EXPECT_GT(place(u"Casing serial"_s), 0);
        EXPECT_EQ(place(u"C-2012-000418"_s), place(u"Casing serial"_s));
        EXPECT_EQ(place(u"V 4.17"_s), place(u"Software version"_s));
    };
    ScriptedBoxes boxes;
    WindowSteps steps{{.look = compare, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, MachineAccount::of(machine)));
}

TEST(AccountScreen, aBusyTableLosesNothingThatWasTyped)
{
    OneAccount firm;
    Table other;
    const auto hold = [&] {
        other = Table(firm.path(), APT, tables::Access::Exclusive);
        ASSERT_TRUE(other);
    };
    const auto release = [&] { other = Table(); };
    constexpr int closed = 0, yes = 1, no = 2;
    constexpr QStringView busy = u"2. Registar-Račun : Pokušajte kasnije";

    ScriptedBoxes boxes;
    boxes.expect(busy.toString());
    boxes.expect(u"Try again?"_s, no);
    boxes.expect(busy.toString());
    boxes.expect(u"Try again?"_s, yes, release);
    WindowSteps steps{
        {.window = u"Account Card | 1 "_s, .look = [&](QWidget&) { hold(); }, .keys = u"{Insert}{Insert}{Enter}"_s},
        {.window = u"ITEM on the Account"_s,
         .look = [&](QWidget&) { hold(); },
         .keys = u"{Enter}{Enter}{Enter}{Enter}1500{Enter}{Esc}"_s},
        {.window = u"ITEM on the Account"_s, .keys = u"900{Enter}{Esc}"_s},
        {.window = u"Account Card | 2 "_s, .keys = u"{Esc}"_s}};
    boxes.expect(busy.toString());
    boxes.expect(u"Try again?"_s, closed); // is no answer: the form stays open
    boxes.expect(busy.toString());
    boxes.expect(u"Try again?"_s, yes, release);
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    ASSERT_EQ(firm.rows(APT).size(), 2);
    EXPECT_EQ(firm.row(APT, 2).whole(ULAZ1_), 1500);
    EXPECT_EQ(firm.row(APT, 2).whole(IZLA1_), 900);

    boxes.expect(u"1. Registar-Račun : Pokušajte kasnije"_s);
    hold();
    EXPECT_FALSE(APT_RACUN(firm.session, firm.machine));
}

TEST(AccountScreen, saysThatSomebodyElseHasChangedTheReading)
{
    OneAccount firm;
    firm.reading({2014, 3, 2}, u"Play", 1500, 900, 150, 90);
    const auto correctElsewhere = [&](QWidget&) {
        Table table(firm.path(), APT);
        Row row = table.row(2);
        ASSERT_TRUE(row.setWhole(ULAZ1_, 1510) && table.store(row));
    };
    ScriptedBoxes boxes;
    boxes.expect(u"Somebody else has changed or deleted this reading"_s);
    WindowSteps steps{
        {.keys = u"{Enter}"_s},
        {.window = u"ITEM on the Account"_s,
         .look = correctElsewhere,
         .keys = u"{Enter}{Enter}{Enter}{Enter}1520{Enter}{Esc}"_s},
        {.window = u"Account Card"_s, .keys = u"{Enter}"_s}, // the form shows what is there now
        {.window = u"ITEM on the Account"_s, .keys = u"{Enter}{Enter}{Enter}{Enter}{Enter}910{Enter}{Esc}"_s},
        {.window = u"Account Card"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    EXPECT_EQ(firm.row(APT, 2).whole(ULAZ1_), 1510);
    EXPECT_EQ(firm.row(APT, 2).whole(IZLA1_), 910);
    EXPECT_EQ(firm.row(APT, 2).whole(ZARA1_), 200);
}

// The number that is damaged stands there to be read, and the account can be put right.
TEST(AccountScreen, aDamagedCounterCanBeCorrected)
{
    OneAccount firm;
    firm.reading({2014, 3, 2}, u"Play", 1500, 900, 150, 90);
    Table table(firm.path(), APT);
    Row damaged = table.row(2);
    damaged.setStored(ULAZ1_, "15a0");
    ASSERT_TRUE(table.store(damaged) && table.close());
    ScriptedBoxes boxes;
    boxes.expect(u"IN-OUT for period = 0"_s);
    boxes.expect(u"ARE IDENTICAL"_s);
    WindowSteps steps{{.keys = u"{Alt+C}{Enter}"_s},
                      {.window = u"ITEM on the Account"_s,
                       .picture = u"entry-damaged"_s,
                       .keys = u"{Enter}{Enter}{Enter}{Enter}1500{Enter}{Esc}"_s},
                      {.window = u"Account Card"_s, .keys = u"{Alt+C}"_s},
                      {.window = u"Account Card"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    EXPECT_EQ(firm.row(APT, 2).whole(ZARA1_), 200);
}

TEST(AccountScreen, deletesReadingsOnlyWithTheirCodeAndAnAnswer)
{
    OneAccount firm;
    firm.reading({2014, 3, 2}, u"Play", 1500, 900, 150, 90);
    firm.reading({2014, 3, 3}, u"Play", 1600, 950, 160, 95);
    constexpr int yes = 1, no = 2;
    ScriptedBoxes boxes;
    WindowSteps steps{{.keys = u"{Up}{Delete}{Delete}{Delete}{Esc}"_s}};
    boxes.expectCode(1, false);
    boxes.expectCode(1, true);
    boxes.expect(u"00123 02.03.2014"_s, no);
    boxes.expectCode(1, true);
    boxes.expect(u"00123 02.03.2014"_s, yes);
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    EXPECT_EQ(firm.rows(APT)[1].text(ROBS_), u"*****");

    WindowSteps emptied{{.window = u"| 2 |"_s, .keys = u"{Alt+E}{Delete}{Enter}{Esc}"_s}}; // nothing is left to delete
    boxes.expectCode(5, true);
    boxes.expect(u"00123 KING OF SPADES"_s, yes);
    boxes.expect(u"CARD IS EMPTY"_s, yes, [] { // and behind the box it is
        EXPECT_TRUE(windows::Form::top()->windowTitle().contains(u"| 0 |"_s));
    });
    boxes.expect(u"Add new items in the Account"_s);
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    for (const Row& row : firm.rows(APT))
        EXPECT_EQ(row.text(ROBS_), u"*****");
}

TEST(AccountScreen, aProtectedAccountOnlyShows)
{
    OneAccount firm;
    firm.machine.protect = true;
    ScriptedBoxes boxes;
    WindowSteps steps{{.window = u"[ C H A N G E  P R O H I B I T E D ]"_s,
                       .picture = u"account-protected"_s,
                       .keys = u"{Insert}{Delete}{Tab}{Enter}{Alt+C}{Alt+E}{Alt+S}"_s},
                      {.window = u"SERVICE CARD UNIT 00123 [CHANGE PROHIBITED]"_s, .keys = u"{Esc}"_s},
                      {.keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    EXPECT_EQ(firm.rows(APT).size(), 1u);

    firm.machine.sifra = u"*****"_s;
    boxes.expect(u"Code and corresponding cards are removed"_s);
    EXPECT_FALSE(APT_RACUN(firm.session, firm.machine));
}

TEST(AccountScreen, historyShowsOnePeriodInSerbian)
{
    OneAccount firm;
    firm.speakSerbian();
    firm.machine.records = Records::History;
    firm.machine.datumhistory = QDate(2013, 12, 31);
    Table items(firm.path(), APTI);
    for (const QDate left : {QDate(2012, 12, 31), QDate(2013, 12, 31)}) {
        Row row = items.blank();
        row.set(ROBS_, u"00123");
        row.set(DAT1_, left.addDays(-7));
        row.set(DAT3_, left);
        EXPECT_TRUE(items.append(row));
    }
    ScriptedBoxes boxes;
    WindowSteps steps{{.window = u"Registar aparata : Račun aparata | 1 | (DOZVOLJEN UPIS)"_s,
                       .picture = u"account-history"_s,
                       .keys = u"{Insert}{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    EXPECT_EQ(items.count(), 2u);
}

TEST(AccountScreen, photosAndBalance)
{
    OneAccount firm;
    programs::StartRecorder programs;
    programs.missing = {u"SNAPVIEW.EXE"_s};
    constexpr int print = 2;
    ScriptedBoxes boxes;
    boxes.expect(u"Nema fotografije IN-OUT countera za datum: 01.03.2014"_s);
    boxes.expect(u"SNAPVIEW.EXE"_s);
    boxes.expect(u"FULL ACCOUNT | STATE 01.03.2014 - 01.03.2014"_s, print);
    boxes.expectView(u"UNIT-ACCOUNT-00123.TXT"_s);
    WindowSteps steps;
    steps.in({}, [&](QWidget& window) {
        keys(window, {Qt::Key_F}, Qt::AltModifier);
        firm.write(u"FOTO/00123-20140301.JPG"_s, "");
        keys(window, {Qt::Key_F}, Qt::AltModifier);
        programs.missing.clear();
        keys(window, {Qt::Key_F, Qt::Key_A}, Qt::AltModifier);
        keys(window, {Qt::Key_Escape});
    });
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
    ASSERT_EQ(programs.starts.size(), 1u);
    EXPECT_TRUE(programs.starts[0].waited);
    EXPECT_EQ(programs.starts[0].arguments,
              QStringList({firm.path() + u"\\FOTO\\00123-20140301??.JPG"_s, u"/800x600"_s, u"/win"_s}));
    EXPECT_TRUE(firm.read(u"TXT/UNIT-ACCOUNT-00123.TXT"_s)
                    .contains("\r\xc8"
                              "a\xe8"
                              "ak Igre d.o.o. 1234567890123456\r"));
}

TEST(AccountScreen, namesTheFieldThatAnOldTableCannotStore)
{
    const TableLayout old = layoutBefore(APT, MESEC_);
    Firm firm({&old});
    const MachineAccount machine = MachineAccount::of(firm.addMachine(u"00123", u"Amulet"));
    ScriptedBoxes boxes;
    boxes.expect(u"has no field: MESEC_"_s);
    WindowSteps steps{{.keys = u"{Insert}{Enter}"_s},
                      {.window = u"ITEM on the Account"_s, .keys = u"{Alt+D}{Up}3{Enter}{Esc}"_s},
                      {.window = u"Account Card"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, machine));
    EXPECT_EQ(firm.rows(APT).size(), 1);
}
