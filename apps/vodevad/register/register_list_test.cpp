#include "apps/vodevad/register/register_list.h"

#include "apps/vodevad/register/column_settings.h"
#include "platform/files/ini.h"
#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "platform/windows/browse.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QScrollBar>

using namespace database;
using register_list::UNIT_SPISAK;
using tables::Table;

namespace {

struct FortyMachines : Firm {
    FortyMachines()
    {
        const char16_t* names[] = {u"KING OF SPADES", u"Žuti Žabac",    u"Amulet 5",    u"Čarobni dijamant",
                                   u"Ćuprija",        u"Multi Game 12", u"Đerdap Gold", u"Šampion"};
        const char16_t* cities[] = {u"Čačak", u"Šabac", u"Niš", u"Sremska Mitrovica"};
        for (int number = 1; number <= 40; ++number)
            addMachine(QString::number(number).rightJustified(5, u'0'),
                       QString::fromUtf16(names[number % 8]) + u' ' + QString::number(number),
                       {{ROBK_, u"Slot aparat"_s},
                        {MESTO_, QString::fromUtf16(cities[number % 4])},
                        {ADRESA_, u"Ulica kralja Petra I "_s + QString::number(number)},
                        {OBJEKAT_, u"Kafe Žabac"_s},
                        {FIRMA_, u"Čačak Igre d.o.o."_s},
                        {GRUP_, u"03"_s},
                        {SERBR1_, u"C-2012-000418"_s},
                        {TIP1_, u"Slant top 19"_s},
                        {ZNAK_, number == 2   ? u"+"_s
                                : number == 5 ? u"D"_s
                                              : QString()}});
    }
};

} // namespace

const QString list = u"UNIT Registry"_s;

TEST(RegisterList, AddsDuplicatesAndDeletesMachines)
{
    FortyMachines firm;
    firm.addReading(u"00010", {2024, 3, 15});
    ScriptedBoxes boxes;
    boxes.expectCode(3, true);
    boxes.expectPrompt(u"New code"_s, {u"52"_s});

    boxes.expectPrompt(u"CODE:"_s, {u"5"_s});
    boxes.expect(u"Duplicate register card 00005"_s);
    boxes.expectCode(3, true);
    boxes.expectCode(1, true);
    boxes.expect(u"Duplication is executed"_s);

    boxes.expectPrompt(u"CODE:"_s, {u"10"_s});
    boxes.expectCode(3, true);
    boxes.expect(u"00010 Amulet 5 10"_s);
    boxes.expect(u"dok se prvo ne obrišu čitanja"_s);

    boxes.expectPrompt(u"CODE:"_s, {u"53"_s});
    Table other(firm.path(), APS); // another station shows the list, and leaves it
    for (const QString& answer : {u"Zauzet u mreži"_s, QString()}) {
        boxes.expectCode(3, true);
        boxes.expect(u"00053 Multi Game 12 5"_s);
        if (!answer.isEmpty())
            boxes.expect(answer, 1, [&] { other = {}; });
    }

    const auto has = [&](size_t machines) {
        return [&firm, machines](QWidget& window) {
            EXPECT_EQ(firm.rows(APS).size(), machines);
            EXPECT_TRUE(window.windowTitle().contains(u"| %1 |"_s.arg(machines))) << window.windowTitle().toStdString();
        };
    };
    WindowSteps steps{{.window = list, .keys = u"{Insert}"_s},
                      {.picture = u"register-new"_s, .look = has(41), .keys = u"c{Alt+D}"_s},
                      {.look = has(42), .keys = u"c{Delete}"_s},
                      {.look = has(42), .keys = u"c{Delete}"_s},
                      {.look = has(42), .keys = u"{Delete}"_s},
                      {.look = has(41), .keys = u"{Esc}"_s}};
    EXPECT_TRUE(UNIT_SPISAK(firm.session));
    EXPECT_EQ(firm.rows(APS, u"00052").size(), 1u);
    EXPECT_EQ(firm.rows(APC, u"00052").size(), 1u);
    EXPECT_EQ(firm.rows(APR, u"00052").size(), 1u);
    EXPECT_TRUE(firm.rows(APC, u"00053").empty()); // the duplicate went with its cards
}

TEST(RegisterList, KeepsAMachineWhoseReadingsAreOnlyInTheHistory)
{
    Firm firm;
    firm.addMachine(u"00001", u"Amulet", {{DATOTP_, QDate(2024, 3, 15)}});
    firm.addFor(u"00001", APTI, {{DAT1_, QDate(2024, 3, 15)}, {DAT3_, QDate(2024, 3, 15)}});
    ScriptedBoxes boxes;
    boxes.expectCode(3, true);
    boxes.expect(u"00001 Amulet"_s);
    boxes.expect(u"HISTORY:"_s);
    WindowSteps steps{{.window = list, .keys = u"{Delete}"_s}, {.window = list, .keys = u"{Esc}"_s}};
    firm.addReading(u"00001", {2024, 3, 15}); // to be told of this one first would only cost it
    EXPECT_TRUE(UNIT_SPISAK(firm.session));
    EXPECT_EQ(firm.rows(APS).size(), 1u);
}

TEST(RegisterList, SearchesByNameAndCode)
{
    FortyMachines firm;
    Table machines(firm.path(), APS);
    tables::Row machine = machines.row(7);
    machine.set(JMBR_, u"");
    ASSERT_TRUE(machines.store(machine));
    const auto standsOn = [](const QString& code) {
        return
            [code](QWidget& window) { EXPECT_EQ(window.findChild<windows::BrowseView*>()->row().text(ROBS_), code); };
    };
    ScriptedBoxes boxes;
    boxes.expectPrompt(u"Search by part name"_s, {u"OF SPADES"_s});
    boxes.expect(u"Found OF SPADES"_s);
    boxes.expectPrompt(u"Search by part name"_s, {u"of spades"_s});
    boxes.expect(u"Not found of spades"_s);
    boxes.expectPrompt(u"CODE:"_s, {u"7"_s});
    boxes.expect(u"8. ID of Company"_s); // without the company's number no account opens
    boxes.expectPrompt(u"CODE:"_s, {u"99"_s});
    WindowSteps steps{
        {.window = list, .look = standsOn(u"00010"_s), .keys = u"n"_s},
        {.look = standsOn(u"00016"_s), .keys = u"n"_s},
        {.look = standsOn(u"00016"_s), .keys = u"c"_s},
        {.look = standsOn(u"00007"_s), .keys = u"{Tab}c"_s},
        // Behind the last machine there is none to work on, until somebody moves.
        {.picture = u"register-past-end"_s, .look = standsOn(u""_s), .keys = u"{Delete}{Alt+D}{Enter}{Tab}{Up}"_s},
        {.window = list, .look = standsOn(u"00040"_s), .keys = u"{Esc}"_s}};
    EXPECT_TRUE(UNIT_SPISAK(firm.session));
}

TEST(RegisterList, TheAccountComparesTheCountersByTheRatioOfTheMachine)
{
    FortyMachines firm;
    firm.addFor(u"00010", APC, {{ODNOS_, 5}});
    firm.addReading(u"00010", {2024, 3, 15});
    const ScriptedBoxes boxes;
    WindowSteps steps{{.window = list, .keys = u"{Tab}"_s},
                      {.window = u"Account Card"_s, .keys = u"{Enter}"_s},
                      {.look = [](QWidget& window) { EXPECT_TRUE(wordsOf(window).contains(u"Electronic = 1 : 5"_s)); }},
                      {.keys = u"{Esc}"_s},
                      {.window = u"Account Card"_s, .keys = u"{Esc}"_s},
                      {.window = list, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(UNIT_SPISAK(firm.session));
}

TEST(RegisterList, SendsAMachineIntoHistoryWhichIsOnlyToBeRead)
{
    FortyMachines firm;
    firm.addReading(u"00010", {2024, 3, 15});
    const auto asked = [](ScriptedBoxes& boxes) {
        boxes.expect(u"Unit History Transfer00010"_s);
        boxes.expectCode(6, true);
    };
    {
        ScriptedBoxes boxes;
        for (const QString& date : {u"15.03.2024"_s, u"20.04.2024"_s}) {
            asked(boxes);
            boxes.expect(u"Prenos u istoriju vrši se na datum zadnje stavke knjiženja na Računu Aparata:  "_s + date);
            boxes.expect(u"Transfer OK"_s);
        }
        asked(boxes);
        boxes.expect(u"postoji u arhivi-istoriji sa datumom 20.04.2024"_s);
        const WindowStep transfer{.window = list, .click = u"TRANSFER"_s};
        WindowSteps steps{transfer,
                          {.window = list,
                           .look =
                               [&](QWidget&) {
                                   firm.addReading(u"00010", {2024, 4, 20});
                               }},
                          transfer,
                          transfer,
                          {.window = list, .keys = u"{Esc}"_s}};
        EXPECT_TRUE(UNIT_SPISAK(firm.session));
    }
    ScriptedBoxes boxes;
    boxes.expect(u"Duplicate register card"_s);
    boxes.expect(u"Operacija ne radi sa vodevadma u istoriji"_s);
    for (const QString& title : {u"Codebook-Register-List"_s, u"ŠIFARNIK-REGISTAR-SPISAK"_s, u"Unit History"_s})
        boxes.expect(title);
    WindowSteps steps{
        {.window = u"C H A N G E"_s, .picture = u"register-history"_s, .keys = u"{Insert}{Delete}{Alt+D}{F1}{Alt+X}"_s},
        {.window = list,
         .look =
             [](QWidget& window) {
                 const auto& browse = *window.findChild<windows::BrowseView*>();
                 EXPECT_EQ(browse.count(), 2);
                 EXPECT_EQ(browse.row().date(DATOTP_), QDate(2024, 4, 20));
             },
         .keys = u"{Tab}"_s},
        {.window = u"Account Card | 1 | [ C H A N G E"_s, // of this period
         .look = [&](QWidget&) { EXPECT_TRUE(Table(firm.path(), APCI, tables::Access::Exclusive)) << "held"; },
         .keys = u"{Insert}{Esc}"_s},
        {.window = list, .keys = u"{Enter}"_s},
        {.window = u"REGISTER CARD"_s, .keys = u"{Esc}"_s},
        {.window = list, .keys = u"{F2}"_s},
        {.window = u"SERVICE CARD UNIT 00010"_s, .keys = u"{Esc}"_s},
        {.window = list, .keys = u"{Esc}"_s}};
    const auto account = firm.rows(APTI);
    EXPECT_TRUE(UNIT_SPISAK(firm.session, true, Records::History));
    ASSERT_EQ(firm.rows(APTI).size(), account.size());
    for (size_t item = 0; item < account.size(); ++item)
        EXPECT_EQ(firm.rows(APTI)[item].bytes(), account[item].bytes());
}

TEST(RegisterList, DeletesAPeriodOfTheHistoryWhereTheMarkerFileAllowsIt)
{
    FortyMachines firm;
    for (const int month : {3, 4, 5}) {
        const QDate date(2024, month, 1);
        firm.addFor(u"00001", APSI, {{DATOTP_, date}});
        firm.addFor(u"00001", APCI, {{DAT3_, date}});
    }
    firm.write(u"history.delete"_s, {});
    ScriptedBoxes boxes;
    boxes.expectCode(3, true);
    boxes.expect(u"Briši iz spiska"_s);
    const auto nextOne = [](QWidget& window) {
        EXPECT_EQ(window.findChild<windows::BrowseView*>()->row().date(DATOTP_), QDate(2024, 3, 1));
    };
    WindowSteps steps{{.window = list, .keys = u"{Alt+X}{Down}{Delete}"_s}, // the latest date first
                      {.window = list, .look = nextOne, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(UNIT_SPISAK(firm.session, true, Records::History));
    for (const auto& [table, date] : {std::pair{&APSI, DATOTP_}, {&APCI, DAT3_}}) {
        ASSERT_EQ(firm.rows(*table).size(), 2u);
        EXPECT_EQ(firm.rows(*table)[1].date(date), QDate(2024, 5, 1));
    }
}

TEST(RegisterList, ShowsTheColumnsThatTheFolderChose)
{
    FortyMachines firm;
    const auto width = [](QWidget& window) {
        return window.findChild<windows::BrowseView*>()->horizontalScrollBar()->maximum();
    };
    const auto otherStationHides = [&](QWidget&) {
        EXPECT_TRUE(files::writeIniText(u"KOLONE"_s, u"l__sifra2"_s, u"0"_s, firm.path() + u"/KOLONE.CFG"_s));
    };
    int before = 0;
    WindowSteps steps{{.window = list, .look = [&](QWidget& window) { before = width(window); }, .keys = u"{F4}"_s},
                      {.window = u"KOLONE"_s, .picture = u"register-columns"_s, .click = u"TIP PLOČE"_s},
                      {.window = u"KOLONE"_s, .look = otherStationHides, .keys = u"{Esc}"_s},
                      {.window = list, .look = [&](QWidget& window) { EXPECT_LT(width(window), before); }},
                      {.picture = u"register"_s, .keys = u"{Right}{Right}{Right}{Right}"_s},
                      {.picture = u"register-right"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(UNIT_SPISAK(firm.session));
    EXPECT_FALSE(register_list::PROCITAJ_PODESAVANJE_BROWSERA(firm.path()).shows(TIP2_));
    EXPECT_FALSE(register_list::PROCITAJ_PODESAVANJE_BROWSERA(firm.path()).shows(SIFRA2_));
    EXPECT_TRUE(register_list::PROCITAJ_PODESAVANJE_BROWSERA(firm.path()).shows(SERBR2_));
}

TEST(RegisterList, IsNotOpenedWhileAnotherStationHoldsIt)
{
    FortyMachines firm;
    const Table held(firm.path(), APS, tables::Access::Exclusive);
    ScriptedBoxes boxes;
    boxes.expect(u"UNIT REGISTER"_s);
    boxes.expect(QString());
    EXPECT_FALSE(UNIT_SPISAK(firm.session));
}

TEST(RegisterList, CallsATableBusyOnlyWhenItIs)
{
    FortyMachines firm;
    ScriptedBoxes boxes;
    const auto openAccount = [&] {
        WindowSteps steps{{.window = list, .keys = u"{Tab}"_s}, {.window = list, .keys = u"{Esc}"_s}};
        EXPECT_TRUE(UNIT_SPISAK(firm.session));
    };
    {
        const Table held(firm.path(), APC, tables::Access::Exclusive);
        boxes.expect(u"REGISTAR UNIT APC"_s);
        openAccount();
    }
    firm.write(u"APC.DBF"_s, "no table");
    boxes.expect(u"APC.DBF: not a table"_s);
    openAccount();
    firm.write(u"APS.DBF"_s, "no table");
    boxes.expect(u"APS.DBF: not a table"_s);
    EXPECT_FALSE(UNIT_SPISAK(firm.session));
}

TEST(RegisterList, SurvivesWhatOthersDoToTheRegister)
{
    FortyMachines firm;
    const QString question = u"Rekonstrukcija ®"_s;
    Table theirs(firm.path(), APS), cards; // of another station
    ScriptedBoxes boxes;
    boxes.expect(question);
    boxes.expect(u"1. REGISTAR"_s);
    boxes.expect(u"zauzeta - busy"_s);
    boxes.expect(question, 1, [&] { theirs = {}; });
    boxes.expect(u"GOTOVO"_s);
    boxes.expect(question, 1, [&] { cards = Table(firm.path(), APC); });
    // While this list is closed for the rebuild, the other one takes the register and keeps it.
    boxes.expect(u"2. REGISTAR"_s, 1, [&] { theirs = Table(firm.path(), APS, tables::Access::Exclusive); });
    boxes.expect(u"* REGISTAR *"_s);
    const auto still = [](QWidget& window) {
        EXPECT_EQ(window.findChild<windows::BrowseView*>()->row().text(ROBS_), u"00018");
    };
    WindowSteps steps{{.window = list, .keys = u"{Down}{F5}"_s},
                      {.window = list, .look = still, .keys = u"{F5}"_s},
                      {.window = list, .look = still, .keys = u"{F5}"_s}};
    EXPECT_TRUE(UNIT_SPISAK(firm.session));
}

TEST(RegisterList, SpaceOpensTheCardOfTheMachineAsAPage)
{
    Firm firm;
    firm.addMachine(u"00001", u"Zlato");
    firm.addMachine(u"00002", u"Amulet");
    const ScriptedBoxes boxes;
    programs::StartRecorder recorder;

    WindowSteps steps{{.window = list, .keys = u"{Down}{Space}{Esc}"_s}};
    UNIT_SPISAK(firm.session);

    ASSERT_EQ(recorder.starts.size(), 1u);
    EXPECT_EQ(recorder.starts[0].arguments, QStringList{firm / u"TXT/00001-REGISTER_CARD.HTML"_s});
}
