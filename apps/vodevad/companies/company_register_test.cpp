#include "apps/vodevad/companies/company_register.h"

#include "apps/vodevad/card/register_card.h"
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
    boxes.expect(cards);
    boxes.expectPrompt(u"New object"_s, {u"A1"_s});
    boxes.expect(cards);
    boxes.expectPrompt(u"New object"_s, {u"A1"_s}); // also a code that is not stored yet is known
    boxes.expect(u"Code exists A1"_s);
    boxes.expectPrompt(u"New object"_s, {u"A2"_s});
    boxes.expect(cards);
    boxes.expect(cards);
    boxes.expectPrompt(u"New Company"_s, {u"1234"_s});
    boxes.expect(u"ID Code exists 1234"_s);
    boxes.expectPrompt(u"New Company"_s, {u"12345678901234"_s});
    boxes.expectPrompt(u"New Company"_s, {u"12345678901235"_s}); // readings cannot tell them apart
    boxes.expect(u"ID Code exists 12345678901234"_s);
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

    // A venue's new name goes to its machines; the company's own name is fixed now that it has venues.
    boxes.expect(cards);
    boxes.expect(cards);
    const WindowSteps steps{
        {.window = u"COMPANIES | 1"_s, .keys = u"{Tab}"_s},
        {.window = u"COMPANY (Client)"_s, .keys = u"{Enter}X{Enter}{Esc}"_s},
        {.window = u"COMPANIES | 1"_s, .keys = u"{Alt+O}"_s},
        {.window = u"game room ) | 2"_s, .keys = u"{Down}{Tab}"_s},
        {.window = u"OBJECT"_s, .picture = u"venue-card-with-units"_s, .keys = u"Velika sala{Enter}{Esc}"_s},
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

TEST(CompanyRegister, DeletesTheRowThatTheQuestionNamed)
{
    const Firm firm;
    for (const QStringView name : {u"Alfa", u"Beta"})
        firm.add(APFIR, {{FMBR_, u"7"}, {FNAME_, name}});
    ScriptedBoxes boxes;
    boxes.expect(u"Beta"_s);
    boxes.expectCode(6, true);
    boxes.expect(u"Deleted"_s);
    const WindowSteps steps{{.window = u"COMPANIES | 2"_s, .keys = u"{Down}{Delete}"_s},
                            {.window = u"COMPANIES | 1"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APFIR, FNAME_), QStringList{u"Alfa"_s});
}

TEST(CompanyRegister, AClosedCardWritesItsNamesIntoItsMachines)
{
    const Firm firm;
    firm.add(APFIR, {{FMBR_, u"7"}, {FNAME_, u"Alfa"}});
    firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, u"1"}, {FNAME_, u"Čardak"}, {FADDR_, u"Glavna 1"}}); // without a city
    // number|company|code|venue
    for (const char* line : {" 7|ALFA|1|ČARDAK", "7|Alfa|2|Klub", "8|ALFA|1|ČARDAK"}) {
        const QStringList part = QString::fromUtf8(line).split(u'|');
        firm.addMachine(
            u"00001", u"Amulet",
            {{JMBR_, part[0]}, {FIRMA_, part[1]}, {OBJCODE_, part[2]}, {OBJEKAT_, part[3]}, {MESTO_, u"Bor"}});
    }
    tables::Table taken; // by another station, for a moment
    ScriptedBoxes boxes;
    boxes.expect(cards);
    boxes.expect(u"machines were not corrected"_s, 1, [&] { (void)taken.close(); });
    boxes.expect(cards);
    const auto take = [&](QWidget&) { taken = tables::Table(firm.path(), APS, tables::Access::Exclusive); };
    const WindowSteps steps{{.window = u"COMPANIES"_s, .keys = u"{Tab}"_s},
                            {.window = u"COMPANY (Client)"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Alt+O}"_s},
                            {.window = u"game room )"_s, .keys = u"{Tab}"_s},
                            {.window = u"OBJECT"_s, .look = take, .keys = u"{Esc}"_s},
                            {.window = u"game room )"_s, .keys = u"{Tab}"_s},
                            {.window = u"OBJECT"_s, .keys = u"{Esc}"_s},
                            {.window = u"game room )"_s, .keys = u"{Esc}"_s},
                            {.window = u"COMPANIES"_s, .keys = u"{Esc}"_s}};
    companies::REGISTER_COMPANIES(firm.path());
    EXPECT_EQ(firm.column(APS, FIRMA_), QStringList({u"Alfa"_s, u"Alfa"_s, u"ALFA"_s}));
    EXPECT_EQ(firm.column(APS, OBJEKAT_), QStringList({u"Čardak"_s, u"Klub"_s, u"ČARDAK"_s}));
    EXPECT_EQ(firm.column(APS, ADRESA_), QStringList({u"Glavna 1"_s, u""_s, u""_s}));
    EXPECT_EQ(firm.column(APS, MESTO_), QStringList(3, u"Bor"_s));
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
    boxes.expect(cards);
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
