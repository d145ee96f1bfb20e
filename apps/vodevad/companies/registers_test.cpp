#include "apps/vodevad/clients/machine_lists.h"
#include "apps/vodevad/companies/company_lists.h"
#include "apps/vodevad/companies/number_changes.h"
#include "apps/vodevad/companies/registers_from_machines.h"
#include "apps/vodevad/venues/venue_code.h"
#include "platform/text/literals.h"
#include "samples/samples.h"
#include "shared/database/widths.h"
#include "testing/firm.h"
#include "testing/full_disk.h"
#include "testing/scripted_boxes.h"

using namespace database;

namespace {

struct Registers : testing::Test {
    Registers()
    {
        samples::fill(folder.path(), {.machines = 24, .readings = 2});
        numbers = columnOf(folder.path(), APFIR, FMBR_);
    }
    qsizetype count(const TableLayout& layout, tables::Field field, const QString& text) const
    {
        return columnOf(folder.path(), layout, field).count(text);
    }

    const ProgramFolder folder;
    QStringList numbers;
    ScriptedBoxes boxes;
};

} // namespace

TEST_F(Registers, ACompanyPassesToAnotherInAllTablesOrNone)
{
    const QString from = numbers[0], to = numbers[1];
    const qsizetype machines = count(APS, JMBR_, from) + count(APS, JMBR_, to);
    const qsizetype items = count(APT, VEZA_, from) + count(APT, VEZA_, to);
    ASSERT_GT(count(APT, VEZA_, from), 0);
    const auto enter = [&](const QString& number) {
        boxes.expectCode(3, true);
        boxes.expectPrompt(u"Old ID of Company"_s, {from, number});
        boxes.expect(u"Changing in:"_s);
    };

    enter(u"555"_s);
    boxes.expect(u"not exists in RegisterCard unit"_s);
    companies::ZAMENA_BROJA_FIRME(folder.path());
    {
        tables::Table otherStation(folder.path(), APFIR);
        enter(to);
        boxes.expect(u"Data base"_s);
        companies::ZAMENA_BROJA_FIRME(folder.path());
    }
    EXPECT_EQ(columnOf(folder.path(), APFIR, FMBR_), numbers);
    EXPECT_EQ(count(APOBJ, FMBR_, from), 3);

    boxes.expectCode(3, true);
    boxes.expectPrompt(u"Old ID of Company"_s, {from, from}); // refused, and the prompt stays
    boxes.expectPrompt(u"Old ID of Company"_s, {from, u"12345678901234"_s});
    boxes.expectPrompt(u"Old ID of Company"_s, {u" "_s + from, to + u' '});
    boxes.expect(u"Changing in:"_s);
    boxes.expect(u"1. Zamena je uspela - APS\n2. Zamena je uspela - APT\n3. Zamena je uspela - APOBJ\n"
                 "4. Zamena je uspela - APFIR"_s);
    boxes.expect(u"Changing ID of Company"_s);
    companies::ZAMENA_BROJA_FIRME(folder.path());
    EXPECT_EQ(count(APS, JMBR_, to), machines);
    EXPECT_EQ(count(APT, VEZA_, to), items);
    EXPECT_EQ(count(APOBJ, FMBR_, to), 6);
    EXPECT_EQ(columnOf(folder.path(), APFIR, FMBR_), numbers.mid(1));
    EXPECT_EQ(count(APS, FIRMA_, columnOf(folder.path(), APFIR, FNAME_).first().left(30)), machines);
}

TEST_F(Registers, AVenueGetsANewCodeInBothTables)
{
    const QStringList codes = columnOf(folder.path(), APOBJ, FPIB_);
    const qsizetype machines = count(APS, OBJCODE_, codes[0]);
    const auto enter = [&](const QString& from, const QString& code) {
        boxes.expectCode(3, true);
        boxes.expectPrompt(u"Old ID of Object"_s, {numbers[0], from, code});
        boxes.expect(u"Changing in:"_s);
    };
    enter(codes[0], codes[5]); // of another company
    boxes.expect(u"Exists in RegisterCard unit"_s);
    companies::ZAMENA_BROJA_OBJEKTA(folder.path());
    enter(codes[0], u"KAFE-1"_s);
    boxes.expect(u"2. Zamena je uspela - APOBJ"_s);
    boxes.expect(u"Changing ID of Object"_s);
    companies::ZAMENA_BROJA_OBJEKTA(folder.path());
    EXPECT_EQ(count(APS, OBJCODE_, u"KAFE-1"_s), machines);
    EXPECT_EQ(count(APOBJ, FPIB_, u"KAFE-1"_s), 1);
    EXPECT_EQ(count(APS, OBJCODE_, codes[0]) + count(APOBJ, FPIB_, codes[0]), 0);

    // Another company's venue bears the same code: its machines stay there.
    {
        tables::Table cards(folder.path(), APS);
        tables::Row other = cards.blank();
        other.set(ROBS_, u"99999");
        other.set(JMBR_, numbers[1]);
        other.set(OBJCODE_, u"KAFE-1");
        tables::Table venues(folder.path(), APOBJ);
        tables::Row venue = venues.blank();
        venue.set(FMBR_, numbers[1]);
        venue.set(FPIB_, u"KAFE-1");
        ASSERT_TRUE(cards.append(other) && venues.append(venue));
    }
    enter(u"KAFE-1"_s, u"KAFE-3"_s);
    boxes.expect(u"2. Zamena je uspela - APOBJ"_s);
    boxes.expect(u"Changing ID of Object"_s);
    companies::ZAMENA_BROJA_OBJEKTA(folder.path());
    EXPECT_EQ(count(APS, OBJCODE_, u"KAFE-3"_s), machines);
    EXPECT_EQ(count(APS, OBJCODE_, u"KAFE-1"_s), 1);
    EXPECT_EQ(count(APOBJ, FPIB_, u"KAFE-1"_s), 1);
}

TEST_F(Registers, ComeBackFromTheMachinesAloneAndOnlyOnce)
{
    const QStringList codes = columnOf(folder.path(), APOBJ, FPIB_);
    for (const TableLayout* layout : {&APFIR, &APOBJ}) {
        tables::Table table(folder.path(), *layout, tables::Access::Exclusive);
        ASSERT_TRUE(emptyTable(table));
    }
    {
        tables::Table machines(folder.path(), APS);
        tables::Row machine = machines.row(1);
        machine.set(JMBR_, u"123456789012345678901234"); // longer than the registers hold
        machine.set(OBJCODE_, QStringView());
        ASSERT_TRUE(machines.store(machine));
    }
    {
        const tables::Table otherStation(folder.path(), APOBJ);
        boxes.expect(u"RECONSTRUCTION:"_s);
        boxes.expectCode(3, true);
        boxes.expect(u"List of objects"_s);
        companies::PREUZMI_FIRME_IZ___APS(folder.path());
        EXPECT_TRUE(columnOf(folder.path(), APFIR, FMBR_).isEmpty());
    }
#ifdef Q_OS_UNIX
    {
        const FullDisk full(1000);
        boxes.expect(u"RECONSTRUCTION:"_s);
        boxes.expectCode(3, true);
        boxes.expect(u"File too large"_s); // and nothing is completed
        companies::PREUZMI_FIRME_IZ___APS(folder.path());
    }
#endif
    for (int run = 1; run <= 2; ++run) {
        boxes.expect(u"RECONSTRUCTION:"_s);
        boxes.expectCode(3, true);
        boxes.expect(u"COMPLETED"_s);
        companies::PREUZMI_FIRME_IZ___APS(folder.path());
        EXPECT_EQ(columnOf(folder.path(), APFIR, FMBR_).size(), numbers.size() + 1) << run;
        EXPECT_EQ(columnOf(folder.path(), APOBJ, FPIB_).size(), codes.size() + 1) << run;
    }
    EXPECT_EQ(count(APS, OBJCODE_, {}), 0);
}

TEST_F(Registers, AreListedWithTheirVenues)
{
    const auto lines = [&] {
        const QString file = boxes.last().text.mid(folder.path().size() + 1);
        return QString::fromLatin1(folder.read(file)).split(u"\r\n  "_s);
    };
    boxes.expectView({});
    companies::STAMPAJ_FIRME_OBJEKTE(folder.path());
    EXPECT_EQ(lines().mid(lines().size() - 2), QStringList({u"sum firms   = 4"_s, u"sum objects = 12"_s}));
    EXPECT_TRUE(lines().value(6).startsWith(u"1     ("_s + numbers[0] + u")  "_s)) << lines().value(6).toStdString();
    EXPECT_TRUE(lines().value(9).startsWith(u"    1     (0101)  "_s)) << lines().value(9).toStdString();

    tables::Table venues(folder.path(), APOBJ);
    tables::Row venue = venues.row(1);
    venue.set(FPIB_, u"0102");
    ASSERT_TRUE(venues.store(venue));
    boxes.expectView({});
    companies::DVA_ISTA_BROJA_OBJEKTA(folder.path());
    EXPECT_EQ(lines().last(), u"* = error: double code object 2");
    EXPECT_TRUE(lines().value(5).startsWith(u"  (0110)     ("_s + numbers.last() + u") "_s))
        << lines().value(5).toStdString();
}

TEST(LongTexts, AreComparedAsFarAsTheyAreKept)
{
    const Firm firm;
    const QString number = u"123456789012345678901234"_s, code = u"KAFE-12345-6"_s;
    const QString name = u"Preduzece za zabavne igre Zlatna Sansa"_s,
                  venue = u"Kafana kod dva bela goluba i tri sesira"_s;
    firm.add(APFIR, {{FMBR_, number}, {FNAME_, name}, {FADDR_, u"Glavna 1"}, {FTEL_, u"111"}});
    firm.add(APFIR, {{FMBR_, u"7"}, {FTEL_, u"777"}});
    firm.add(APOBJ, {{FMBR_, number}, {FPIB_, code}, {FNAME_, venue}});
    firm.addMachine(u"00012", u"Amulet", {{JMBR_, number}, {FIRMA_, name}, {OBJCODE_, code}, {OBJEKAT_, venue}});
    firm.addReading(u"00012", {2024, 3, 1}, {{VEZA_, number}});
    ScriptedBoxes boxes;

    boxes.expect(u"RECONSTRUCTION:"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"COMPLETED"_s);
    companies::PREUZMI_FIRME_IZ___APS(firm.path());
    EXPECT_EQ(firm.rows(APFIR).size() + firm.rows(APOBJ).size(), 3);
    EXPECT_FALSE(holds(firm.row(APFIR), OBJCODE_, code)) << "a table without the field";

    boxes.expectView({});
    clients::NADJI_SVE_SIFRE_APARATA_U_OBJEKTU(firm.path(), code, venue, {}, name, firm.row(APOBJ).text(FMBR_));
    EXPECT_TRUE(firm.read(boxes.last().text.mid(firm.path().size() + 1)).contains("Amulet"));

    boxes.expectCode(3, true);
    boxes.expectPrompt(u"Old ID of Company"_s, {number, u"7"_s});
    boxes.expect(u"Changing in:"_s);
    boxes.expect(u"4. Zamena je uspela"_s);
    boxes.expect(u"Changing ID of Company"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    EXPECT_EQ(firm.column(APS, FIRMA_) + firm.column(APT, VEZA_) + firm.column(APOBJ, FMBR_)
                  + firm.column(APFIR, FMBR_),
              QStringList({name.left(30), u"7"_s, u"7"_s, u"7"_s}));
    const tables::Row card = firm.row(APFIR); // what was entered there stays, all else comes from the old one
    EXPECT_EQ(QStringList({card.text(FNAME_), card.text(FADDR_), card.text(FTEL_)}),
              QStringList({name, u"Glavna 1"_s, u"777"_s}));
}

void reconstruct(const Firm& firm)
{
    ScriptedBoxes boxes;
    boxes.expect(u"RECONSTRUCTION:"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"COMPLETED"_s);
    companies::PREUZMI_FIRME_IZ___APS(firm.path());
}

TEST(Reconstruction, GivesEachVenueWithoutACodeOneOfItsOwn)
{
    const Firm firm;
    const int sum = venues::OBJECTCODE(u"7"_s, u"Bor"_s, u"Klub 12"_s).toInt();
    firm.add(APOBJ, {{FMBR_, u"8"}, {FPIB_, QString::number(sum + 1)}, {FNAME_, u"Sala"}});
    const auto addMachine = [&](QStringView venue, QStringView code = {}) {
        firm.addMachine(u"1", u"Amulet", {{JMBR_, u"7"}, {MESTO_, u"Bor"}, {OBJEKAT_, venue}, {OBJCODE_, code}});
    };
    for (const QStringView venue : {u"Klub 12", u"Klub 21", u"KLUB 12"}) // all of the same letters
        addMachine(venue);
    addMachine(u"Klub 12", u"KAFE");
    reconstruct(firm);
    addMachine(u"Klub 21");
    reconstruct(firm);
    const QString first = QString::number(sum), second = QString::number(sum + 2);
    EXPECT_EQ(firm.column(APS, OBJCODE_), QStringList({first, second, first, u"KAFE"_s, second}));
    EXPECT_EQ(firm.column(APOBJ, FPIB_).mid(1), QStringList({first, second, u"KAFE"_s}));
}

TEST(Reconstruction, AddsWhatTheMachinesNameAndChangesNothingElse)
{
    const Firm firm;
    firm.add(APFIR, {{FMBR_, u"7"}, {FNAME_, u"Former name"}});
    for (const auto& [number, company, venue, city] : {std::tuple(u"7", u"Alfa", u"Kafe", u"Bor"),
                                                       {u"7", u"Alfa", u"Bar", u"Bor"}, // of the same code
                                                       {u"", u"Beta", u"Kafe", u"Niš"}})
        firm.addMachine(u"1", u"Amulet",
                        {{JMBR_, number}, {FIRMA_, company}, {OBJEKAT_, venue}, {MESTO_, city}, {OBJCODE_, u"1"}});
    firm.addFor(u"1", APSI, {{JMBR_, u"9"}, {OBJEKAT_, u"Klub"}});
    reconstruct(firm);
    EXPECT_EQ(firm.column(APFIR, FNAME_), QStringList({u"Former name"_s, u"Alfa"_s, u"Beta"_s}));
    EXPECT_EQ(firm.column(APOBJ, FCITY_), QStringList({u"Bor"_s, u"Niš"_s}));
    EXPECT_EQ(firm.column(APS, JMBR_), QStringList({u"7"_s, u"7"_s, u""_s}));
    EXPECT_EQ(firm.column(APSI, OBJCODE_), QStringList(u""_s));
}

TEST(CompanyNumber, OldMonthsGoAlongAndTheNewCardTakesWhatItLacks)
{
    const Firm firm;
    for (const auto& [number, name, city] :
         {std::tuple(u"7", u"Alfa", u"Bor"), {u" 7", u"Alfa doo", u"Niš"}, {u"8", u"", u""}})
        firm.add(APFIR, {{FMBR_, number}, {FNAME_, name}, {FCITY_, city}});
    firm.addMachine(u"00001", u"Amulet", {{JMBR_, u" 7"}, {FIRMA_, u"Alfa"}});
    firm.addFor(u"00001", APSI, {{JMBR_, u"7"}, {FIRMA_, u"Alfa"}});
    for (const TableLayout* items : {&APT, &APTI})
        for (const QStringView number : {u"7", u"9"})
            firm.add(*items, {{ROBS_, u"00001"}, {VEZA_, number}});
    ScriptedBoxes boxes;
    const auto enter = [&](const QString& from) {
        boxes.expectCode(3, true);
        boxes.expectPrompt(u"Old ID of Company"_s, {from, u"8"_s});
        boxes.expect(u"Changing in:"_s);
    };
    enter(u"77"_s); // mistyped
    boxes.expect(u"nothing was changed"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    enter(u"7"_s);
    boxes.expect(u"4. Zamena je uspela"_s);
    boxes.expect(u"Changing ID of Company"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    EXPECT_EQ(firm.column(APS, JMBR_) + firm.column(APSI, JMBR_), QStringList({u"8"_s, u"8"_s}));
    EXPECT_EQ(firm.column(APT, VEZA_) + firm.column(APTI, VEZA_), QStringList({u"8"_s, u"9"_s, u"8"_s, u"9"_s}));
    EXPECT_EQ(firm.column(APFIR, FNAME_) + firm.column(APFIR, FCITY_), QStringList({u"Alfa"_s, u"Bor"_s}));
    EXPECT_EQ(firm.column(APS, FIRMA_), QStringList(u"Alfa"_s));
}
