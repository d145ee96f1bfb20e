#include "apps/vodevad/account_print/account_print.h"

#include "apps/vodevad/account_print/uncalled.h"
#include "testing/drive_c.h"
#include "testing/each_counter_pair.h"
#include "testing/firm.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QDir>
#include <QImage>
#include <QPainter>

using accounts::CounterPair;
using namespace account_print;
using namespace database;

namespace {

struct AccountPrint : testing::Test {
    AccountPrint()
    {
        firm.addFor(u"00123", APC, {{ODNOS_, 10}, {DENOMIN_, 2}, {MAXBET_, u"500 din"}});
        firm.write(u"potpis.cfg"_s, " Mira \x8Aiki\xE6\r\n");
    }

    void add(QDate date, QStringView kind, int month, QStringView profit, QStringView commission1,
             QStringView commission2) const
    {
        firm.addReading(
            u"00123", date,
            {{OPIS_, kind}, {MESEC_, month}, {ZARA1_, profit}, {PROV0_, commission1}, {PROV1_, commission2}});
    }

    // A start, a test, a loss, and a December that was read in January.
    void addWinter() const
    {
        add({2025, 1, 3}, u"Play", 12, u"-200.50", u"-20.05", u"-90.23");
        add({2024, 1, 3}, u"Play", 12, u"7.00", u"0.70", u"3.15");
        add({2024, 12, 1}, u"INIT", 12, u"1000.00", u"100.00", u"450.00");
        add({2024, 12, 15}, u"TEST", 12, u"30.00", u"3.00", u"13.50");
        add({2024, 12, 20}, u"Play", 12, u"5000.00", u"500.00", u"1800.00");
        add({2025, 1, 20}, u"ZERO", 1, u"0", u"0", u"0");
    }

    OpenAccount account()
    {
        copy.emplace(accounts::AccountWorkCopy::Choice{.folder = firm.path(), .machine = u"00123"_s});
        return {*copy, machine, [this] { return bool(copy->readAgain()); }};
    }

    Firm firm;
    PrintedReports printed;
    ScriptedBoxes boxes;
    tables::Row machine = firm.addMachine(u"00123", u"Čarobni točak sreće DELUXE - osam linija",
                                          {{ROBK_, u"Proizvođač Šumadija elektronika Kruševac"},
                                           {FIRMA_, u"Đorđević & sinovi <igre> d.o.o"},
                                           {OBJEKAT_, u"Kafe Žabac kod železničke stan"},
                                           {MESTO_, u"Smederevska Palanka"},
                                           {ADRESA_, u"Bulevar kralja Aleksandra 245b"},
                                           {TIP1_, u"Slant top 19"},
                                           {SERBR1_, u"C-2012-000418"},
                                           {OPIS1_, u"crno, dva ekr."},
                                           {TIP2_, u"PC-104 rev.B"},
                                           {SERBR2_, u"PC-88123345"},
                                           {OPIS2_, u"2 GB"},
                                           {TIP3_, u"Multi 12"},
                                           {SERBR3_, u"V 4.17"},
                                           {OPIS3_, u"voćkice"}});
    std::optional<accounts::AccountWorkCopy> copy;
};

} // namespace

TEST_F(AccountPrint, theWholeAccountOnTwoSheets)
{
    addWinter();
    STAMPAJ1(account());
    ASSERT_EQ(printed.all().size(), 2u);
    for (const PrintedReport& sheet : printed.all()) {
        EXPECT_TRUE(sheet.hasLine({"RAČUN SADRŽI KOMPLETNU ISTORIJU ZA PERIOD ŽIVOTA APARATA"}));
        EXPECT_TRUE(sheet.hasLine({"Đorđević & sinovi <igre> d.o.o"}));
        EXPECT_TRUE(sheet.hasLine({"Kućište", "Slant top 19", "C-2012-000418", "crno, dva ekr."}));
        EXPECT_TRUE(sheet.hasLine({"Ploča", "PC-104 rev.B", "PC-88123345", "2 GB"}));
        EXPECT_TRUE(sheet.hasLine({"Igra", "Multi 12", "V 4.17", "voćkice"}));
        EXPECT_TRUE(sheet.hasLine({"Denomination 2", "1 : 10"}));
        EXPECT_TRUE(sheet.hasLine({"Zarada 5,836.50 1,000.00 30.00 4,806.50"}));
        EXPECT_TRUE(sheet.hasLine({"Provizija 2 2,176.42 450.00 13.50 1,712.92"}));
        EXPECT_TRUE(sheet.hasLine({"Provizija 2, % 41.43 39.60"}));
        EXPECT_TRUE(sheet.hasLine({"Mira Šikić"}));
        EXPECT_LT(sheet.text().indexOf(u"20.12.2024"_s), sheet.text().indexOf(u"03.01.2025"_s));
    }
    EXPECT_TRUE(printed.all()[0].hasLine({"Ukupno: 6", "5,836.50 583.65 2,176.42"}));
}

TEST_F(AccountPrint, aPeriodTakesBothItsDays)
{
    addWinter();
    firm.write(u"1"_s, "");
    boxes.cancelPrompt(u"Period"_s);
    EXPECT_FALSE(STAMPAJ2(account()));
    boxes.expectPeriod(u"Period"_s, {2024, 12, 15}, {2025, 1, 3});
    EXPECT_TRUE(STAMPAJ2(account()));
    ASSERT_EQ(printed.all().size(), 1u);
    EXPECT_TRUE(printed.last().hasLine({"PERIOD RADA APARATA: 15.12.2024 - 03.01.2025"}));
    EXPECT_TRUE(printed.last().hasLine({"Zarada 4,829.50 0.00 30.00 4,799.50"}));
    EXPECT_TRUE(printed.last().hasLine({"Total", "4,829.50 482.95 1,723.27"}));

    boxes.expectPeriod(u"Period"_s, {2020, 1, 1}, {2020, 1, 2});
    EXPECT_TRUE(STAMPAJ2(account()));
    EXPECT_TRUE(printed.last().hasLine({"Zarada 0.00 0.00 0.00 0.00"}));
}

TEST_F(AccountPrint, decemberReadInJanuaryBelongsToTheYearBefore)
{
    addWinter();
    WindowSteps steps{{.window = u"Stanje za:"_s, .keys = u"{Esc}"_s},
                      {.window = u"Stanje za:"_s, .keys = u"12{Enter}2024{Tab}"_s}};
    EXPECT_FALSE(STAMPAJ4(account()));
    EXPECT_TRUE(STAMPAJ4(account()));
    EXPECT_TRUE(printed.last().hasLine({"RAČUN SADRŽI PERIOD : 12-2024"}));
    EXPECT_TRUE(printed.last().hasLine({"Zarada 5,829.50 1,000.00 30.00 4,799.50"}));
}

// Every field has a value of its own, so that a column under the wrong head shows.
TEST_F(AccountPrint, everyCounterStandsInItsColumn)
{
    GivenValues values{{OPIS_, u"Play"}, {VEZA_, u"0102034567890"}};
    qint64 next = 0;
    for (const Field field : {MESEC_,  DAYS_,   ULAZ1_, ULAZ1d_, IZLA1_,   IZLA1d_,   PROCX_,
                              ZARA1_,  PROC0_,  PROV0_, PROC1_,  PROV1_, // 1-12
                              ULAZ3d_, IZLA3d_, ZARA3_, ULAZ2d_, IZLA2d_,  ZARA2_,    ULAZ4d_,
                              IZLA4d_, ZARA4_,  GAMED_, GAME1D_, MISD_,    MIS1D_,    MIS_, // 13-26
                              ULAZ3_,  IZLA3_,  PROC3_, ULAZ2_,  IZLA2_,   PROC2_,    ULAZ4_,
                              IZLA4_,  PROC4_,  GAME_,  GAME1_,  MISTERY_, MISTERY1_, MIS1_})
        values.emplace_back(field, ++next);
    firm.addReading(u"00123", {2024, 1, 9}, values);
    STAMPAJ1(account());
    firm.write(u"1"_s, "");
    STAMPAJ1(account());
    UNIT_RACUN_SALDO_STAMPA(account());

    const std::vector<PrintedReport>& sheets = printed.all();
    ASSERT_EQ(sheets.size(), 4u);
    for (const PrintedReport& sheet : {sheets[0], sheets[3]})
        EXPECT_TRUE(sheet.hasLine(
            {"09.01.2024 Play 0102034567890 1 2 3.00 4.00 5.00 6.00 150.00 8.00 9.00 10.00 11.00 12.00"}));
    EXPECT_TRUE(
        sheets[1].hasLine({"09.01.2024 Play 13.00 14.00 15.00 16 17 18.00 19 20 21.00 22.00 23.00 24.00 25.00 26"}));
    EXPECT_TRUE(
        sheets[1].hasLine({"0102034567890 27.00 28.00 107.69 30 31 106.25 33 34 105.26 36.00 37.00 38.00 39.00 40"}));
    EXPECT_TRUE(sheets[1].hasLine({"WIN : BET, % 107.69"}));
    EXPECT_TRUE(sheets[2].hasLine({"09.01.2024 Play 4.00 6.00 8.00 10.00 12.00 13.00 15.00 22.00 16 19 18.00 23.00"}));
    EXPECT_TRUE(sheets[2].hasLine({"0102034567890 3.00 5.00 150.00 9.00 11.00 14.00 107.69 24.00 17 20 21.00 25.00"}));
}

TEST_F(AccountPrint, eachCounterPairIsPrinted)
{
    const EachCounterPair all(
        {&CounterPair::in, &CounterPair::out, &CounterPair::inPeriod, &CounterPair::outPeriod, &CounterPair::profit});
    firm.addReading(u"00123", {2024, 1, 9}, all.values);
    STAMPAJ1(account());
    EXPECT_EQ(all.missingIn(printed.all()[0].text() + printed.all()[1].text()), "");

    const EachCounterPair counted({&CounterPair::inPeriod, &CounterPair::outPeriod, &CounterPair::profit}, 501);
    firm.addReading(u"00123", {2024, 1, 10}, counted.values);
    firm.write(u"1"_s, "");
    STAMPAJ1(account());
    EXPECT_EQ(counted.missingIn(printed.last().text()), "");
}

// So a new field is printed, or somebody has decided that it is not. The prints work out the payouts themselves.
TEST_F(AccountPrint, leavesOutOnlyTheseFieldsOfAReading)
{
    const EachReadingField fields;
    firm.addReading(u"00123", {2024, 1, 9}, fields.values);
    STAMPAJ1(account());
    EXPECT_EQ(fields.missingIn(printed.all()[0].text() + printed.all()[1].text()),
              "GRUP_ DAT3_ DAT2_ DAT0_ PROCX_ PROC3_ PROC2_ PROC4_ LICE_ SAT1_ MERVO_ ");
}

TEST_F(AccountPrint, manyLargeReadingsWithLogoAndSignature)
{
    const DriveC drive(firm / u"C"_s);
    QImage picture(300, 100, QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter(&picture).drawEllipse(5, 5, 290, 90);
    ASSERT_TRUE(QDir().mkpath(firm / u"C/SOLVAR"_s) && picture.save(firm / u"C/SOLVAR/LOG.BMP"_s)
                && picture.save(firm / u"C/SOLVAR/POTPIS.BMP"_s));
    for (int week = 0; week < 70; ++week) {
        GivenValues values{
            {OPIS_, u"Play"}, {VEZA_, u"0102034567890"}, {DAYS_, 7}, {MESEC_, 1 + week / 6}, {PROCX_, u"92.15"}};
        for (const Field counter :
             {ULAZ1_, IZLA1_, ULAZ2_, IZLA2_, ULAZ3_, IZLA3_, ULAZ4_, IZLA4_, GAME_, GAME1_, MISTERY_})
            values.emplace_back(counter, 987'654'321 + week * 1'234'567);
        for (const Field counted :
             {ULAZ1d_, IZLA1d_, ULAZ2d_, IZLA2d_, ULAZ3d_, IZLA3d_, ULAZ4d_, IZLA4d_, GAMED_, MISD_})
            values.emplace_back(counted, 1'234'567);
        for (const Field amount : {ZARA1_, ZARA2_, ZARA3_, ZARA4_, PROV0_, PROV1_})
            values.emplace_back(amount, week % 5 ? u"-345678.91" : u"12.00");
        firm.addReading(u"00123", QDate(2024, 1, 1).addDays(7 * week), values);
    }
    STAMPAJ1(account());
    firm.write(u"1"_s, "");
    STAMPAJ1(account());
    for (const PrintedReport& sheet : printed.all()) {
        EXPECT_GT(sheet.pages.size(), 2);
        EXPECT_TRUE(sheet.hasLine({"86,419,690.00", "-19,357,850.96"}));
        EXPECT_EQ(sheet.pageOf(u"28.04.2025"_s), sheet.pageOf(u"Sastavio"_s));
    }
}

TEST_F(AccountPrint, busyTablesAndAMissingSheetDoNotStopThePrint)
{
    const tables::Table machines(firm.path(), APS, tables::Access::Exclusive);
    const tables::Table cards(firm.path(), APC, tables::Access::Exclusive);
    ASSERT_TRUE(machines && cards && QFile::remove(firm / u"REPORT/ORIGINAL/Account_unit1.fr3"_s));
    boxes.expect(u"Nema report fajla:"_s);
    STAMPAJ1(account());
    EXPECT_EQ(boxes.last().text, u"Account_unit1.fr3"_s);
    EXPECT_TRUE(printed.last().hasLine({"00123 Čarobni točak"}));
    EXPECT_TRUE(printed.last().hasLine({"Denomination 1", "1 : 1"}));
}
