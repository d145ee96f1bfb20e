#include "apps/vodevad/companies/company_register.h"

#include "apps/vodevad/card/register_card.h"
#include "apps/vodevad/companies/registers_from_machines.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "samples/samples.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QLineEdit>

using namespace database;

namespace {

const QString cards = u"Register card machines are corrected"_s;

// Three machines, none of them placed yet.
struct ThreeMachines : Firm {
    ThreeMachines() : Firm({&APS, &APSI, &APT})
    {
        for (const QStringView code : {u"00001", u"00002", u"00003"})
            addFor(code, APS);
    }
};

} // namespace

TEST(CompanyRegister, FromNothingToMachinesInVenues)
{
    const ThreeMachines firm;
    ScriptedBoxes boxes;
    boxes.expectPrompt(u"New Company"_s, {u" 1234 "_s});
    boxes.expectPrompt(u"New object"_s, {u"A1"_s});
    boxes.expectPrompt(u"New object"_s, {u"A1"_s}); // also a code that is not stored yet is known
    boxes.expect(u"Code exists A1"_s);
    boxes.expectPrompt(u"New object"_s, {u"A2"_s});
    boxes.expectPrompt(u"New Company"_s, {u"1234"_s});
    boxes.expect(u"ID Code exists 1234"_s);
    boxes.expectPrompt(u"New Company"_s, {u"12345678901234"_s});
    boxes.expectPrompt(u"New Company"_s, {u"12345678901235"_s}); // readings cannot tell them apart
    boxes.expect(u"isti broj: 1234567890123"_s);
    boxes.expect(u"Deletes the Company 12345678901234"_s);
    boxes.expectCode(6, true);
    boxes.expect(u"Deleted"_s);
    const auto typesAll = [](QWidget& card) { // but for the number, MERVO_ and FLAG_
        EXPECT_EQ(card.findChildren<QLineEdit*>().size(), std::ssize(APFIR.fields) - 2);
    };
    {
        const WindowSteps steps{
            {.window = u"COMPANIES | 0"_s, .keys = u"{Insert}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Tab}"_s},
            {.window = u"COMPANY (Client)"_s, .keys = u"{Enter}Čačak Igre d.o.o.{Enter}"_s},
            {.window = u"COMPANY (Client)"_s, .picture = u"company-card"_s, .look = typesAll, .keys = u"{Esc}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Alt+O}"_s},
            {.window = u"game room ) | 0"_s, .keys = u"{Insert}"_s},
            {.window = u"game room ) | 1"_s, .keys = u"{Tab}"_s},
            {.window = u"OBJECT"_s, .keys = u"Kafe Žabac{Enter}{Enter}Čačak{Enter}"_s},
            {.window = u"OBJECT"_s, .picture = u"venue-card"_s, .keys = u"{Esc}"_s},
            {.window = u"game room ) | 1"_s, .keys = u"{Insert}"_s},
            {.window = u"game room ) | 1"_s, .keys = u"{Insert}"_s},
            {.window = u"game room ) | 2"_s, .keys = u"{Tab}"_s},
            {.window = u"OBJECT"_s, .keys = u"Kafe Žabac{Enter}{Enter}Čačak{Enter}{Esc}"_s},
            {.window = u"game room ) | 2"_s, .keys = u"{Tab}"_s},
            {.window = u"OBJECT"_s, .keys = u"Sala Most{Enter}{Enter}Niš{Enter}{Esc}"_s},
            {.window = u"game room ) | 2"_s, .keys = u"{Esc}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Insert}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Insert}"_s},
            {.window = u"COMPANIES | 2"_s, .keys = u"{Insert}"_s},
            {.window = u"COMPANIES | 2"_s, .keys = u"{Delete}"_s},
            {.window = u"COMPANIES | 1"_s, .keys = u"{Esc}"_s}};
        companies::REGISTER_COMPANIES(firm.path());
    }
    EXPECT_EQ(firm.column(APFIR, FMBR_), QStringList(u"1234"_s));
    EXPECT_EQ(firm.column(APFIR, FNAME_), QStringList(u"Čačak Igre d.o.o."_s));
    EXPECT_EQ(firm.column(APOBJ, FPIB_), QStringList({u"A1"_s, u"A2"_s}));
    EXPECT_EQ(firm.column(APOBJ, FNAME_), QStringList({u"Kafe Žabac"_s, u"Sala Most"_s}));
    EXPECT_EQ(firm.column(APOBJ, FCITY_), QStringList({u"Čačak"_s, u"Niš"_s}));
    EXPECT_EQ(firm.column(APOBJ, FMBR_), QStringList({u"1234"_s, u"1234"_s}));

    session::Session session;
    session.data.folder = firm.path();
    for (const auto& [record, choice] :
         {std::pair{1, u"{Enter}"_s}, {2, u"{Down}{Enter}"_s}, {3, u"{Down}{Enter}"_s}}) {
        const WindowSteps steps{{.window = u"Unit, Apparatus"_s, .keys = u"{Shift+F12}"_s},
                                {.window = u"CodeBook"_s, .keys = choice},
                                {.window = u"Unit, Apparatus"_s, .keys = u"{Esc}"_s}};
        EXPECT_TRUE(card::RK(session, tables::Table(firm.path(), APS).row(tables::RecordNumber(record))));
    }
    EXPECT_EQ(firm.column(APS, OBJEKAT_), QStringList({u"Kafe Žabac"_s, u"Sala Most"_s, u"Sala Most"_s}));

    // A venue's new name goes to its machines; the company's own name is fixed now that it has venues. A new one's
    // bills would hold the money of a deleted one with its code.
    firm.add(APSI, {{ROBS_, u"00001"}, {JMBR_, u"1234"}, {OBJCODE_, u"A3"}});
    boxes.expect(cards);
    boxes.expectPrompt(u"New object"_s, {u"A3"_s});
    boxes.expect(u"The object code A3 was in use before"_s, 2);
    const WindowSteps steps{
        {.window = u"COMPANIES | 1"_s, .keys = u"{Tab}"_s},
        {.window = u"COMPANY (Client)"_s, .keys = u"{Enter}X{Enter}{Esc}"_s},
        {.window = u"COMPANIES | 1"_s, .keys = u"{Alt+O}"_s},
        {.window = u"game room ) | 2"_s, .keys = u"{Down}{Tab}"_s},
        {.window = u"OBJECT"_s, .picture = u"venue-card-with-units"_s, .keys = u"Velika sala{Enter}{Esc}"_s},
        {.window = u"game room ) | 2"_s, .keys = u"{Insert}"_s},
        {.window = u"game room ) | 2"_s, .keys = u"{Esc}"_s},
        {.window = u"COMPANIES | 1"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APOBJ, FNAME_), QStringList({u"Kafe Žabac"_s, u"Velika sala"_s}));
    EXPECT_EQ(firm.column(APS, OBJEKAT_), QStringList({u"Kafe Žabac"_s, u"Velika sala"_s, u"Velika sala"_s}));
    EXPECT_EQ(firm.column(APS, FIRMA_), QStringList(3, u"Čačak Igre d.o.o."_s));
}

TEST(CompanyRegister, DeletesAndFindsWhileOthersWork)
{
    const ProgramFolder folder;
    samples::fill(folder.path(), {.machines = 5, .readings = 1});
    const QStringList numbers = columnOf(folder.path(), APFIR, FMBR_);
    tables::Table otherStation(folder.path(), APFIR);
    ScriptedBoxes boxes;
    boxes.expect(u"Deletes the Company"_s);
    boxes.expectCode(6, true);
    boxes.expect(u"List of firms"_s, 1, [&] { (void)otherStation.close(); });
    boxes.expect(u"Deletes the Company"_s);
    boxes.expectCode(6, true);
    boxes.expect(u"Deleted"_s);
    boxes.expectPrompt(u"Find part"_s, {numbers.last().right(4)});
    boxes.expectPrompt(u"Find part"_s, {numbers.last().right(4)});
    boxes.expect(u"Not found"_s);
    boxes.expectPrompt(u"Find part"_s, {numbers.last().right(4)});
    boxes.expectPrompt(u"Find part"_s, {u""_s});
    boxes.expect(u"Deletes the Company "_s + numbers.last(), 2);
    const WindowSteps steps{{.window = u"COMPANIES | 4"_s, .picture = u"company-register"_s, .keys = u"{Delete}"_s},
                            {.window = u"COMPANIES | 4"_s, .keys = u"{Delete}"_s},
                            {.window = u"COMPANIES | 3"_s, .keys = u"{F2}"_s},
                            {.window = u"COMPANIES | 3"_s, .keys = u"{Delete}{Esc}"_s}};
    companies::REGISTER_COMPANIES(folder.path());
    EXPECT_EQ(columnOf(folder.path(), APFIR, FMBR_), numbers.mid(1));
}

TEST(CompanyRegister, DeletesTheRowThatTheQuestionNamedAndLocksNoBlankName)
{
    const Firm firm;
    for (const QStringView name : {u"", u"Beta"})
        firm.add(APFIR, {{FMBR_, u"7"}, {FNAME_, name}});
    firm.add(APOBJ, {{FMBR_, u"7"}});
    ScriptedBoxes boxes;
    boxes.expect(u"Beta"_s);
    boxes.expectCode(6, true);
    boxes.expect(u"Deleted"_s);
    const WindowSteps steps{{.window = u"COMPANIES | 2"_s, .keys = u"{Down}{Delete}"_s},
                            {.window = u"COMPANIES | 1"_s, .keys = u"{Tab}"_s},
                            {.window = u"COMPANY (Client)"_s, .keys = u"{Enter}Alfa{Enter}{Esc}"_s},
                            {.window = u"COMPANIES | 1"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APFIR, FNAME_), QStringList{u"Alfa"_s});
}

// Three companies of old data with the number "0", and two venues with one code, of which one has no city.
struct OldFirm : Firm {
    OldFirm()
    {
        for (const QStringView name : {u"Alfa", u"Beta", u"Gama"})
            add(APFIR, {{FMBR_, u"0"}, {FNAME_, name}});
        add(APOBJ, {{FMBR_, u"0"}, {FPIB_, u"1"}, {FNAME_, u"Kafe Most"}});
        add(APOBJ, {{FMBR_, u"0"}, {FPIB_, u"1"}, {FNAME_, u"Kafe Grad"}, {FCITY_, u"Bor"}});
        const GivenValues inMost = {{OBJEKAT_, u"Kafe Most"}, {MESTO_, u"Niš"}, {ADRESA_, u"Glavna 1"}};
        const GivenValues inGrad = {{OBJEKAT_, u"Kafe Grad"}, {MESTO_, u"Bor"}, {ADRESA_, u"Glavna 1"}};
        for (const QStringView company : {u"Alfa", u"Beta", u"Gama"}) {
            GivenValues values = company == u"Alfa" ? inMost : inGrad;
            values.insert(values.end(), {{FIRMA_, company}, {JMBR_, u"0"}, {OBJCODE_, u"1"}});
            addMachine(u"0000"_s + QString::number(1 + rows(APS).size()), u"Amulet", values);
        }
    }
};

TEST(CompanyRegister, LookingAtCardsChangesNoMachine)
{
    const OldFirm firm;
    const std::vector<tables::Row> before = firm.rows(APS);
    const ScriptedBoxes boxes;
    const WindowSteps steps{{.window = u"COMPANIES | 3"_s, .keys = u"{Tab}"_s},
                            {.window = u"COMPANY (Client)"_s, .keys = u"{Enter}{Enter}{Esc}"_s},
                            {.window = u"COMPANIES | 3"_s, .keys = u"{Down}{Tab}"_s},
                            {.window = u"COMPANY (Client)"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES | 3"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room ) | 2"_s, .keys = u"{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"{Enter}{Enter}{Esc}"_s},
                            {.window = u"game room ) | 2"_s, .keys = u"{Down}{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"{Esc}"_s},
                            {.window = u"game room ) | 2"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES | 3"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    const std::vector<tables::Row> after = firm.rows(APS);
    ASSERT_EQ(after.size(), before.size());
    for (size_t i = 0; i < after.size(); ++i)
        EXPECT_EQ(after[i].bytes(), before[i].bytes()) << i;
}

TEST(CompanyRegister, AVenueThatStandsThereTwiceCorrectsAllMachinesOfItsCode)
{
    const Firm firm;
    firm.add(APFIR, {{FMBR_, u"7"}, {FNAME_, u"Alfa"}});
    for (const QStringView city : {u"Bor", u""}) // old registers lack some
        firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, u"1"}, {FNAME_, u"Stari grad"}, {FCITY_, city}});
    firm.addMachine(u"00001", u"Amulet", {{JMBR_, u"7"}, {OBJCODE_, u"1"}, {OBJEKAT_, u"St. grad"}, {MESTO_, u"Bor"}});
    ScriptedBoxes boxes;
    boxes.expect(cards + u": 1"_s);
    const WindowSteps steps{{.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room )"_s, .keys = u"{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"{Esc}"_s}, // so far they may be two venues
                            {.window = u"game room )"_s, .keys = u"{Down}{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"{Enter}{Enter}Bor{Enter}{Esc}"_s},
                            {.window = u"game room )"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APS, OBJEKAT_), QStringList(u"Stari grad"_s));
}

TEST(CompanyRegister, TheSpellingsOfAVenueBecomeOneAlsoWhereOnlyTheHistoryHasThem)
{
    const Firm firm;
    firm.addMachine(u"00001", u"Amulet", {{JMBR_, u"7"}, {FIRMA_, u"Alfa"}, {OBJEKAT_, u"Bar Most"}, {MESTO_, u"Bor"}});
    firm.addMachine(u"00002", u"Amulet", {{JMBR_, u"8"}, {FIRMA_, u"Beta"}, {OBJEKAT_, u"Klub"}, {MESTO_, u"Bor"}});
    for (const auto& [company, name] : {std::pair(u"7", u"ALFA DOO"), {u"9", u"Gama"}}) // Gama has no machines any more
        firm.addFor(u"00002", APSI, {{JMBR_, company}, {FIRMA_, name}, {OBJEKAT_, u"Kafe Most"}, {MESTO_, u"Bor"}});
    ScriptedBoxes boxes;
    const auto reconstruct = [&] {
        boxes.expect(u"RECONSTRUCTION:"_s);
        boxes.expectCode(3, true);
        boxes.expect(u"COMPLETED"_s);
        companies::PREUZMI_FIRME_IZ___APS(firm.path());
    };
    reconstruct();
    EXPECT_EQ(firm.column(APFIR, FNAME_), QStringList({u"Alfa"_s, u"Beta"_s, u"Gama"_s}));
    ASSERT_EQ(firm.column(APOBJ, FNAME_), QStringList({u"Bar Most"_s, u"Klub"_s, u"Kafe Most"_s, u"Kafe Most"_s}));

    boxes.expect(u"Deletes the object"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"Deleted"_s);
    const WindowSteps steps{{.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room ) | 2"_s, .keys = u"{Down}{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"BAR MOST{Enter}{Esc}"_s},
                            {.window = u"game room ) | 2"_s, .keys = u"{Delete}"_s},
                            {.window = u"game room ) | 1"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.row(APSI).text(OBJCODE_), firm.row(APS).text(OBJCODE_));
    EXPECT_EQ(firm.row(APSI).text(OBJEKAT_), u"Bar Most");
    EXPECT_NE(firm.row(APSI, 2).text(OBJCODE_), firm.row(APS).text(OBJCODE_)) << "another company's";
    reconstruct();
    EXPECT_EQ(firm.rows(APFIR).size() + firm.rows(APOBJ).size(), 3u + 3u) << "nothing comes back";
}

// It was renamed while machines came and went, and its code alone has held their earnings together.
TEST(CompanyRegister, AVenueThatIsDeletedLeavesTheHistoryItsLastName)
{
    for (const bool isAllAtOnce : {false, true}) {
        const Firm firm;
        firm.addMachine(u"00001", u"Amulet", {{JMBR_, u"7"}, {OBJCODE_, u"2"}, {OBJEKAT_, u"Sala"}, {MESTO_, u"Bor"}});
        for (const auto& [code, name, day] :
             {std::tuple(u"1", u"Klub", 1), {u"1", u"Restoran", 9}, {u"1", u"Bife", 2}, {u"2", u"Bar", 3}})
            firm.addFor(
                u"00002", APSI,
                {{JMBR_, u"7"}, {OBJCODE_, code}, {OBJEKAT_, name}, {MESTO_, u"Bor"}, {DATOTP_, QDate(2024, 3, day)}});
        ScriptedBoxes boxes;
        boxes.expect(u"RECONSTRUCTION:"_s);
        boxes.expectCode(3, true);
        boxes.expect(u"COMPLETED"_s);
        companies::PREUZMI_FIRME_IZ___APS(firm.path());
        ASSERT_EQ(firm.column(APOBJ, FNAME_), QStringList({u"Sala"_s, u"Restoran"_s}));
        ASSERT_TRUE(tables::changeRows(firm.path(), {{APOBJ, [](tables::Row& venue) { // old data: one code for several
                                                          if (venue.text(FPIB_) == u"2")
                                                              venue.set(FNAME_, u"Kafe");
                                                      }}}));
        for (int left = isAllAtOnce ? 1 : 2; left > 0; --left) {
            boxes.expect(isAllAtOnce ? u"Deletes ALL objects"_s : u"Deletes the object"_s);
            boxes.expectCode(isAllAtOnce ? 6 : 3, true);
            boxes.expect(u"Deleted"_s);
        }
        const QString keys = isAllAtOnce ? u"{Alt+Delete}"_s : u"{Delete}{Delete}"_s;
        const WindowSteps steps{{.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
                                {.window = u"game room ) | 2"_s, .keys = keys},
                                {.window = u"game room ) | 0"_s, .keys = u"{Esc}"_s},
                                {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
        companies::REGISTER_COMPANIES(firm.path());
        EXPECT_EQ(firm.column(APSI, OBJEKAT_), QStringList({u"Restoran"_s, u"Restoran"_s, u"Restoran"_s, u"Bar"_s}));
        EXPECT_EQ(firm.row(APS).text(OBJEKAT_), u"Sala");
    }
}

TEST(CompanyRegister, AVenueWithoutACityTakesNoneFromMachines)
{
    const Firm firm;
    firm.add(APFIR, {{FMBR_, u"7"}, {FNAME_, u"Alfa"}});
    for (const QStringView code : {u"1", u"2"}) // old registers lack some
        firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, code}, {FNAME_, u"Klub"}});
    firm.addMachine(u"00001", u"Amulet", {{JMBR_, u"7"}, {OBJCODE_, u"1"}, {OBJEKAT_, u"Klub"}, {MESTO_, u"Bor"}});
    ScriptedBoxes boxes;
    boxes.expect(u"Deletes the object"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"Deleted"_s);
    const WindowSteps steps{{.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room ) | 2"_s, .keys = u"{Delete}"_s},
                            {.window = u"game room ) | 1"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APS, OBJCODE_) + firm.column(APS, MESTO_), QStringList({u"2"_s, u"Bor"_s}));
}

TEST(CompanyRegister, AClosedCardBringsMachinesThatSpellItOtherwiseIntoLine)
{
    const Firm firm;
    firm.add(APFIR, {{FMBR_, u"7"}, {FNAME_, u"Alfa"}});
    firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, u"1"}, {FNAME_, u"Čardak"}, {FCITY_, u"Bor"}, {FADDR_, u"Glavna 1"}});
    // number|company|code|venue|city
    for (const char* line : {" 7|ALFA|1|ČARDAK|BOR", "7|Alfa|1|Čardak|Bor", "7|Alfa|| čardak|Bor",
                             "7|Alfa|2|Čardak|Niš", "8|ALFA|1|ČARDAK|BOR"}) {
        const QStringList part = QString::fromUtf8(line).split(u'|');
        firm.addMachine(u"0000"_s + QString::number(1 + firm.rows(APS).size()), u"Amulet",
                        {{JMBR_, part[0]},
                         {FIRMA_, part[1]},
                         {OBJCODE_, part[2]},
                         {OBJEKAT_, part[3]},
                         {MESTO_, part[4]},
                         {ADRESA_, u"Glavna 1"}});
    }
    ScriptedBoxes boxes;
    boxes.expect(cards + u": 1"_s);
    boxes.expect(cards + u": 2"_s);
    const WindowSteps steps{{.window = u"COMPANIES"_s, .keys = u"{Tab}"_s},
                            {.window = u"COMPANY (Client)"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room )"_s, .keys = u"{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"{Esc}"_s},
                            {.window = u"game room )"_s, .keys = u"{Tab}"_s}, // now all agree, and no box comes
                            {.window = u"OBJECT"_s, .keys = u"{Esc}"_s},
                            {.window = u"game room )"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APS, FIRMA_), QStringList({u"Alfa"_s, u"Alfa"_s, u"Alfa"_s, u"Alfa"_s, u"ALFA"_s}));
    EXPECT_EQ(firm.column(APS, OBJEKAT_),
              QStringList({u"Čardak"_s, u"Čardak"_s, u"Čardak"_s, u"Čardak"_s, u"ČARDAK"_s}));
    EXPECT_EQ(firm.column(APS, MESTO_), QStringList({u"Bor"_s, u"Bor"_s, u"Bor"_s, u"Niš"_s, u"BOR"_s}));
}

TEST(VenueRegister, ARenamedVenueTakesNoMachinesOfAnotherWhoseNameBeginsAlike)
{
    const Firm firm;
    const QStringView most = u"Samostalna ugostiteljska radnja Most", avala = u"Samostalna ugostiteljska radnja Avala";
    firm.add(APFIR, {{FMBR_, u"7"}});
    for (const auto& [code, name] : {std::pair(u"1", most), {u"2", avala}})
        firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, code}, {FNAME_, name}});
    for (const QStringView code : {u"1", u"2", u""})
        firm.addMachine(u"00001", u"Amulet", {{JMBR_, u"7"}, {OBJCODE_, code}, {OBJEKAT_, most}});
    ScriptedBoxes boxes;
    boxes.expect(cards + u": 1"_s);
    const WindowSteps steps{{.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room )"_s, .keys = u"{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"Most{Enter}{Esc}"_s},
                            {.window = u"game room )"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    const QString cut = most.first(30).toString();
    EXPECT_EQ(firm.column(APS, OBJEKAT_), QStringList({u"Most"_s, cut, cut}));
}

TEST(VenueRegister, AVenueThatSharesItsCodeTakesNoMachinesOfTheOther)
{
    const OldFirm firm;
    tables::Table taken; // by another station, for a moment
    ScriptedBoxes boxes;
    boxes.expect(u"machines were not corrected"_s, 1, [&] { (void)taken.close(); });
    boxes.expect(cards);
    const WindowSteps steps{
        {.window = u"COMPANIES | 3"_s, .keys = u"{Alt+O}"_s},
        {.window = u"game room ) | 2"_s, .keys = u"{Down}{Tab}"_s},
        {.window = u"OBJECT"_s,
         .look = [&](QWidget&) { taken = tables::Table(firm.path(), APS, tables::Access::Exclusive); },
         .keys = u"Kafe Centar{Enter}{Enter}Bor 2{Enter}{Enter}Glavna 9{Enter}{Esc}"_s},
        {.window = u"game room ) | 2"_s, .keys = u"{Esc}"_s},
        {.window = u"COMPANIES | 3"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APOBJ, FADDR_), QStringList({{}, u"Glavna 9"_s}));
    EXPECT_EQ(firm.column(APS, OBJEKAT_), QStringList({u"Kafe Most"_s, u"Kafe Centar"_s, u"Kafe Centar"_s}));
    EXPECT_EQ(firm.column(APS, MESTO_), QStringList({u"Niš"_s, u"Bor 2"_s, u"Bor 2"_s}));
    EXPECT_EQ(firm.column(APS, ADRESA_), QStringList({u"Glavna 1"_s, u"Glavna 9"_s, u"Glavna 9"_s}));
}

TEST(VenueRegister, ShowsTheVenuesOfACompanyWhoseNumberBeginsWithABlank)
{
    const Firm firm;
    firm.add(APFIR, {{FMBR_, u" 7"}, {FNAME_, u"Beta"}});
    firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, u"1"}});
    const ScriptedBoxes boxes;
    const WindowSteps steps{{.window = u"COMPANIES | 1"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room ) | 1"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES | 1"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
}

TEST(VenueRegister, StoresEachStepWhileOthersWork)
{
    const ProgramFolder folder;
    samples::fill(folder.path(), {.companies = 1, .machines = 4, .readings = 1});
    const QStringList codes = columnOf(folder.path(), APOBJ, FPIB_);
    const auto stored = [&](const QStringList& expected) {
        return [&folder, expected](QWidget&) { EXPECT_EQ(columnOf(folder.path(), APOBJ, FPIB_), expected); };
    };
    tables::Table otherStation(folder.path(), APOBJ);
    tables::RowLock itsCard = otherStation.lock(1);
    ScriptedBoxes boxes;
    boxes.expect(u"Object"_s, 1, [&] { itsCard.release(); });
    boxes.expectPrompt(u"New object"_s, {u"NEW"_s}, [&] { // who is first has the code
        tables::Row venue = otherStation.blank();
        venue.set(FPIB_, u"NEW");
        EXPECT_TRUE(otherStation.append(venue));
    });
    boxes.expect(u"Code exists NEW"_s);
    boxes.expectPrompt(u"New object"_s, {u"MINE"_s});
    boxes.expect(u"Deletes the object MINE"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"zauzet u mreži"_s, 1);
    boxes.expect(u"zauzet u mreži"_s, 1, [&] { (void)otherStation.close(); });
    boxes.expect(u"Deleted"_s);
    boxes.expect(u"Deletes the object "_s + codes[1], 1, [&] {
        tables::Table venues(folder.path(), APOBJ);
        tables::Row venue = venues.row(2);
        venue.set(FADDR_, u"Glavna 2");
        EXPECT_TRUE(venues.store(venue));
    });
    boxes.expectCode(3, true);
    boxes.expect(u"no longer in the list"_s);
    boxes.expect(u"Deletes ALL objects"_s);
    boxes.expectCode(6, true);
    boxes.expect(u"Deleted"_s);
    const WindowSteps steps{
        {.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
        {.window = u"game room ) | 3"_s, .picture = u"venue-register"_s, .keys = u"{Tab}"_s},
        {.window = u"game room ) | 3"_s, .keys = u"{Insert}"_s},
        {.window = u"game room ) | 3"_s, .keys = u"{Insert}"_s},
        {.window = u"game room ) | 4"_s, .look = stored(codes + QStringList{u"NEW"_s, u"MINE"_s}), .keys = u"{Tab}"_s},
        {.window = u"OBJECT"_s, .keys = u"Sala{Enter}{Esc}"_s},
        {.window = u"game room ) | 4"_s,
         .look = [&](QWidget&) { EXPECT_EQ(columnOf(folder.path(), APOBJ, FNAME_).last(), u"Sala"_s); },
         .keys = u"{Delete}"_s},
        {.window = u"game room ) | 3"_s, .look = stored(codes + QStringList{u"NEW"_s}), .keys = u"{Up}{Delete}"_s},
        {.window = u"game room ) | 3"_s, .keys = u"{Alt+Delete}"_s},
        {.window = u"game room ) | 0"_s, .look = stored({u"NEW"_s}), .keys = u"{Esc}"_s},
        {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(folder.path());
}
