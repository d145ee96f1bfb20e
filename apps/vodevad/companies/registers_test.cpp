#include "apps/vodevad/clients/machine_lists.h"
#include "apps/vodevad/companies/company_lists.h"
#include "apps/vodevad/companies/number_changes.h"
#include "apps/vodevad/companies/registers_from_machines.h"
#include "apps/vodevad/venues/venue_code.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "samples/samples.h"
#include "shared/database/widths.h"
#include "testing/firm.h"
#include "testing/full_disk.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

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
        boxes.expect(u"both companies and their accounts become one"_s, 2);
        boxes.expect(u"Data base"_s);
        companies::ZAMENA_BROJA_FIRME(folder.path());
    }
    enter(to); // meant was another number
    boxes.expect(u"both companies and their accounts become one"_s);
    companies::ZAMENA_BROJA_FIRME(folder.path());
    EXPECT_EQ(columnOf(folder.path(), APFIR, FMBR_), numbers);
    EXPECT_EQ(count(APOBJ, FMBR_, from), 3);

    boxes.expectCode(3, true);
    boxes.expectPrompt(u"Old ID of Company"_s, {from, from}); // refused, and the prompt stays
    boxes.expectPrompt(u"Old ID of Company"_s, {from, u"12345678901234"_s});
    boxes.expectPrompt(u"Old ID of Company"_s, {u" "_s + from, to + u' '});
    boxes.expect(u"Changing in:"_s);
    boxes.expect(u"both companies and their accounts become one"_s, 2);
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

    // Older data has longer codes; machines hold their first 10 characters.
    const QString older = u"KAFE-12345-6"_s;
    const auto set = [&](const TableLayout& layout, tables::Field field, const QString& from, const QString& code) {
        tables::Table table(folder.path(), layout);
        tables::Cursor cursor(table);
        ASSERT_TRUE(cursor.locate([&](const tables::Row& row) { return row.text(field) == from; }));
        tables::Row row = cursor.row();
        row.set(field, code);
        ASSERT_TRUE(table.store(row));
    };
    set(APOBJ, FPIB_, u"KAFE-3"_s, older);
    set(APS, OBJCODE_, u"KAFE-3"_s, older);
    const auto change = [&](const QString& answer) {
        boxes.expectCode(3, true);
        boxes.expectPrompt(u"Old ID of Object"_s, {numbers[0], older, u"KAFE-2"_s});
        boxes.expect(u"Changing in:"_s);
        boxes.expect(answer);
    };
    set(APOBJ, FPIB_, codes[1], u"KAFE-12345-7"_s);
    change(u"Aparati drugog objekta imaju istu šifru: KAFE-12345"_s);
    companies::ZAMENA_BROJA_OBJEKTA(folder.path());
    set(APOBJ, FPIB_, u"KAFE-12345-7"_s, codes[1]);
    change(u"1. Zamena je uspela - APS"_s);
    boxes.expect(u"Changing ID of Object"_s);
    companies::ZAMENA_BROJA_OBJEKTA(folder.path());
    EXPECT_EQ(count(APS, OBJCODE_, u"KAFE-2"_s), 1);
    EXPECT_EQ(count(APOBJ, FPIB_, u"KAFE-2"_s), 1);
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

TEST(VenueCodes, AreThoseThatTheRegistersKnowElseFreeOnes)
{
    const Firm firm;
    const QString sum = venues::OBJECTCODE(u"7"_s, u"Bor"_s, u"Klub 12"_s);
    firm.add(APOBJ, {{FMBR_, u"8"}, {FPIB_, QString::number(sum.toInt() + 1)}, {FNAME_, u"Sala"}});
    firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, u"KAFE"}, {FNAME_, u"Kafe Most"}, {FCITY_, u"Bor"}});
    firm.add(APOBJ, {{FMBR_, u" 7"}, {FNAME_, u"KLUB 12"}, {FCITY_, u"Bor"}}); // stored without one
    int number = 0;
    for (const QStringView venue : {u"Klub 12", u"Klub 21", u"Klub 12", u"KAFE MOST"})
        firm.addMachine(QString::number(++number), u"Amulet", {{JMBR_, u"7"}, {MESTO_, u"Bor"}, {OBJEKAT_, venue}});
    firm.addMachine(u"5", u"Amulet", {{JMBR_, u"9"}, {OBJEKAT_, u"Bar"}, {OBJCODE_, u"55"}});
    firm.addMachine(u"6", u"Amulet", {{JMBR_, u"9"}, {OBJEKAT_, u"Bar"}});
    firm.addFor(u"6", APSI, {{JMBR_, u"7"}, {MESTO_, u"BOR"}, {OBJEKAT_, u"Kafe Most"}});
    ScriptedBoxes boxes;
    boxes.expect(u"RECONSTRUCTION:"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"COMPLETED"_s);
    companies::PREUZMI_FIRME_IZ___APS(firm.path());
    EXPECT_EQ(firm.column(APS, OBJCODE_),
              QStringList({sum, QString::number(sum.toInt() + 2), sum, u"KAFE"_s, u"55"_s, u"55"_s}));
    EXPECT_EQ(firm.rows(APOBJ).size(), 5u);
    EXPECT_EQ(firm.column(APOBJ, FPIB_).value(2), sum);
    EXPECT_EQ(firm.row(APSI).text(OBJCODE_), u"KAFE"); // the bills of a former place follow its new name
}

TEST(Reconstruction, PartsVenuesOfOneCodeAndFindsTheNumberOfACompanyByItsName)
{
    const Firm firm;
    for (const auto& [company, number, venue] : {std::tuple(u"Alfa", u" 7", u"Kafe Most"),
                                                 {u"ALFA", u"", u"Caffe Most"},
                                                 {u"Beta", u"8", u"Klub"},
                                                 {u"Beta", u"9", u"Klub"},
                                                 {u"Beta", u"", u"Klub"},
                                                 {u"", u"", u""}})
        firm.addFor(u"00001", APS,
                    {{FIRMA_, company}, {JMBR_, number}, {OBJEKAT_, venue}, {OBJCODE_, u"1"}, {MESTO_, u"Bor"}});
    for (const QStringView venue : {u"CAFFE MOST", u"Former name"})
        firm.addFor(u"00001", APSI,
                    {{FIRMA_, u"Alfa"}, {JMBR_, u"7"}, {OBJEKAT_, venue}, {OBJCODE_, u"1"}, {MESTO_, u"Bor"}});
    firm.addFor(u"00001", APSI, {{FIRMA_, u"Alfa"}, {JMBR_, u"its former number"}});
    firm.addFor(u"00002", APS, {{FIRMA_, u"Alfa"}});
    ScriptedBoxes boxes;
    boxes.expect(u"RECONSTRUCTION:"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"COMPLETED"_s);
    companies::PREUZMI_FIRME_IZ___APS(firm.path());
    EXPECT_EQ(firm.column(APS, JMBR_).first(6), QStringList({u" 7"_s, u"7"_s, u"8"_s, u"9"_s, u""_s, u""_s}));
    EXPECT_EQ(firm.column(APOBJ, FNAME_).first(2), QStringList({u"Kafe Most"_s, u"Caffe Most"_s}));
    const QStringList codes = firm.column(APOBJ, FPIB_);
    EXPECT_EQ(codes[0], u"1");
    EXPECT_NE(codes[1], u"1") << "a code leads to one venue of a company";
    EXPECT_EQ(firm.column(APS, OBJCODE_).first(2), codes.first(2));
    EXPECT_EQ(firm.row(APSI).text(OBJCODE_), codes[1]) << "by its name, else by its code";
    EXPECT_EQ(firm.row(APSI, 2).text(OBJCODE_), u"1");

    // The first venue has got another name, and a new one the former name.
    ASSERT_TRUE(tables::changeRows(firm.path(), {{APOBJ,
                                                  [](tables::Row& venue) {
                                                      if (venue.text(FNAME_) == u"Kafe Most")
                                                          venue.set(FNAME_, u"Restoran Most");
                                                  }},
                                                 {APS, [](tables::Row& machine) {
                                                      if (machine.text(OBJEKAT_) == u"Kafe Most")
                                                          machine.set(OBJEKAT_, u"Restoran Most");
                                                  }}}));
    firm.add(APOBJ, {{FMBR_, u"7"}, {FPIB_, u"new"}, {FNAME_, u"Former name"}, {FCITY_, u"Bor"}});
    boxes.expect(u"RECONSTRUCTION:"_s);
    boxes.expectCode(3, true);
    boxes.expect(u"COMPLETED"_s);
    companies::PREUZMI_FIRME_IZ___APS(firm.path());
    EXPECT_EQ(firm.row(APSI, 2).text(OBJCODE_), u"1") << "whose former name it was";
}

TEST(CompanyNumber, ReadingsOfANumberWithALeadingBlankGoAlong)
{
    const Firm firm;
    const QString number = u"0101980710012"_s; // 13 digits, and old data have a blank before them
    firm.add(APFIR, {{FMBR_, number}, {FNAME_, u"Alfa"}});
    firm.add(APFIR, {{FMBR_, u"8"}, {FNAME_, u"Beta"}});
    firm.addMachine(u"00001", u"Amulet", {{JMBR_, u' ' + number}});
    for (const QString& stored : {u" 010198071001"_s, number, u"9"_s})
        firm.addReading(u"00001", {2024, 3, 1}, {{VEZA_, stored}});
    firm.add(APTI, {{ROBS_, u"00001"}, {VEZA_, number}});
    ScriptedBoxes boxes;
    const auto enter = [&](const QString& from) {
        boxes.expectCode(3, true);
        boxes.expectPrompt(u"Old ID of Company"_s, {from, u"8"_s});
        boxes.expect(u"Changing in:"_s);
    };
    enter(u"0101980710013"_s); // mistyped
    boxes.expect(u"nothing was changed"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    enter(number);
    boxes.expect(u"4. Zamena je uspela"_s);
    boxes.expect(u"Changing ID of Company"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    EXPECT_EQ(firm.column(APT, VEZA_), QStringList({u"8"_s, u"8"_s, u"9"_s}));
    EXPECT_EQ(firm.column(APTI, VEZA_), QStringList(u"8"_s));
    EXPECT_EQ(firm.column(APS, JMBR_), QStringList(u"8"_s));
}

// Else the history would give what a renamed venue has earned to the other one of its code.
TEST(CompanyNumber, VenuesOfTwoCompaniesKeepCodesOfTheirOwnWhenTheseBecomeOne)
{
    const Firm firm;
    for (const QStringView company : {u"7", u"8"}) {
        firm.add(APFIR, {{FMBR_, company}, {FNAME_, u"Alfa"}});
        for (const QStringView code : {u"01", u""})
            firm.add(APOBJ, {{FMBR_, company}, {FPIB_, code}});
        firm.addMachine(u"00001", u"Amulet", {{JMBR_, company}, {OBJCODE_, u"01"}});
        firm.addFor(u"00001", APSI, {{JMBR_, company}, {OBJCODE_, u"01"}, {OBJEKAT_, u"Former name"}});
    }
    firm.add(APOBJ, {{FMBR_, u"9"}, {FPIB_, u"01-2"}});
    ScriptedBoxes boxes;
    boxes.expectCode(3, true);
    boxes.expectPrompt(u"Old ID of Company"_s, {u"8"_s, u"7"_s});
    boxes.expect(u"Changing in:"_s);
    boxes.expect(u"become one"_s, 2);
    boxes.expect(u"Rezultat"_s);
    boxes.expect(u"Changing ID of Company"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    EXPECT_EQ(firm.column(APOBJ, FPIB_), QStringList({u"01"_s, u""_s, u"01-3"_s, u""_s, u"01-2"_s}));
    EXPECT_EQ(firm.column(APS, OBJCODE_), QStringList({u"01"_s, u"01-3"_s}));
    EXPECT_EQ(firm.column(APSI, OBJCODE_), QStringList({u"01"_s, u"01-3"_s}));
}

TEST(CompanyNumber, StaysWhileTwoCompaniesShareIt)
{
    const Firm firm;
    for (const auto& [number, name] : {std::pair(u"7", u"Alfa"), {u" 7", u"Beta"}, {u"8", u"Beta"}})
        firm.add(APFIR, {{FMBR_, number}, {FNAME_, name}});
    firm.addMachine(u"00001", u"Amulet", {{JMBR_, u"7"}, {FIRMA_, u"Alfa"}});
    ScriptedBoxes boxes;
    boxes.expectCode(3, true);
    boxes.expectPrompt(u"Old ID of Company"_s, {u"7"_s, u"8"_s});
    boxes.expect(u"Changing in:"_s);
    boxes.expect(u"have the ID 7:\nAlfa\nBeta"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    EXPECT_EQ(firm.column(APS, FIRMA_), QStringList(u"Alfa"_s));
}

// Their readings hold only the first 13 characters: the accounts of both would pass to the new number.
TEST(CompanyNumber, StaysWhereReadingsCannotTellItFromAnother)
{
    const Firm firm;
    for (const QStringView number : {u"9000000000000001", u"9000000000000002", u"8"})
        firm.add(APFIR, {{FMBR_, number}, {FNAME_, number}});
    firm.addReading(u"00001", {2024, 3, 1}, {{VEZA_, u"9000000000000"}});
    ScriptedBoxes boxes;
    boxes.expectCode(3, true);
    boxes.expectPrompt(u"Old ID of Company"_s, {u"9000000000000001"_s, u"8"_s});
    boxes.expect(u"Changing in:"_s);
    boxes.expect(u"Računi druge firme imaju isti broj: 9000000000000"_s);
    companies::ZAMENA_BROJA_FIRME(firm.path());
    EXPECT_EQ(firm.column(APT, VEZA_), QStringList(u"9000000000000"_s));
    EXPECT_EQ(firm.column(APFIR, FMBR_).size(), 3);
}
