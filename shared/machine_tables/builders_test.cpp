#include "shared/machine_tables/builders.h"

#include "platform/tables/remake.h"
#include "platform/text/clock.h"
#include "shared/machine_tables/period_sums.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

#include <QProcess>

#include <gtest/gtest.h>

using namespace database;
using namespace machine_tables;
using tables::Table;

namespace {

struct MachineTables : testing::Test {
    Firm firm;
    ScriptedBoxes boxes;
    const text::TestClock clock{QDateTime(QDate(2025, 1, 4), QTime(9, 5))};
    const QString made = u"  made 04.01.2025 - 09:05"_s;

    // Items and machines stand in their files out of order.
    MachineTables()
    {
        firm.add(APS, {{ROBS_, u"00002"}, {ROBN_, u"Bez kartica"}});
        firm.add(APS, {{ROBS_, u"00001"},
                       {ROBN_, u"Čigra"},
                       {GRUP_, u"07"},
                       {VEZA_, u"REG"},
                       {ZNAK_, u"r"},
                       {DATOTP_, u"01.01.2020"},
                       {SERBR12_, u"M2"}});
        firm.add(APS, {{ROBS_, u"00003"}, {ROBN_, u"Bez stavki"}});
        firm.add(APS, {{ROBS_, u"*****"}});
        firm.add(
            APC,
            {{ROBS_, u"00001"}, {ODNOS_, u"10"}, {DENOMIN_, u"5"}, {IDBR_, u"ID1"}, {MAXBET_, u"200"}, {ULAZ1_, u"9"}});
        firm.add(APR, {{ROBS_, u"00001"}, {DATNAB_, u"05.06.2019"}});
        firm.add(APT, {{ROBS_, u"00001"},    {DAT0_, u"20.12.2024"}, {DAT1_, u"03.01.2025"}, {MESEC_, u"12"},
                       {OPIS_, u"Play"},     {GRUP_, u"01"},         {VEZA_, u"B"},          {ZNAK_, u"i"},
                       {ULAZ1_, u"7777.77"}, {ULAZ1d_, u"1000.10"},  {IZLA1d_, u"600.05"},   {ZARA1_, u"400.05"},
                       {PROV0_, u"40.01"},   {PROV1_, u"180.02"},    {ULAZ3d_, u"5000"},     {IZLA3d_, u"4601"},
                       {ZARA3_, u"399"},     {ULAZ2d_, u"100"},      {IZLA2d_, u"59"},       {ZARA2_, u"41"},
                       {ULAZ4d_, u"500"},    {IZLA4d_, u"458"},      {ZARA4_, u"42"},        {GAMED_, u"11"},
                       {MISD_, u"12"},       {MIS_, u"13"},          {GAME1D_, u"14"},       {MIS1D_, u"15"},
                       {MIS1_, u"16"}});
        firm.add(
            APT,
            {{ROBS_, u"00002"}, {DAT0_, u"01.12.2023"}, {DAT1_, u"03.01.2024"}, {MESEC_, u"12"}, {ZARA1_, u"-7.50"}});
        firm.add(APT, {{ROBS_, u"00001"},
                       {DAT0_, u"25.11.2024"},
                       {DAT1_, u"30.11.2024"},
                       {MESEC_, u"11"},
                       {OPIS_, u"INIT"},
                       {VEZA_, u"A"},
                       {DAT2_, u"29.11.2024"},
                       {ZARA1_, u"50"},
                       {PROV0_, u"5"},
                       {PROV1_, u"20"}});
        firm.add(APT, {{ROBS_, u"00001"},
                       {DAT0_, u"30.11.2024"},
                       {DAT1_, u"20.12.2024"},
                       {MESEC_, u"12"},
                       {OPIS_, u" TEST"},
                       {VEZA_, u" B"},
                       {DAT3_, u"21.12.2024"},
                       {ULAZ1d_, u"30"},
                       {ZARA1_, u"30"},
                       {PROV0_, u"3"},
                       {PROV1_, u"9"}});
        firm.add(APT, {{ROBS_, u"*****"}, {DAT1_, u"20.12.2024"}, {MESEC_, u"12"}, {ZARA1_, u"999"}});
    }

    bool make(const Period& period, bool datesOfWholeAccount = true)
    {
        return makeTotalsTable(firm.path(), period,
                               {VODEVAD_A, {u"items", u"counters", u"stock", u"machines"}, datesOfWholeAccount});
    }

    // The named fields as another program reads the table, which has to find all fields of the layout there.
    static std::string read(const TableLayout& layout, const QString& fields)
    {
        QProcess python;
        python.start(u"/usr/bin/python3"_s, {u"-Xutf8"_s, u"-c"_s,
                                             u"import sys, dbfread\n"
                                             "t = dbfread.DBF(sys.argv[1])\n"
                                             "print(len(t.fields), t.header.recordlen)\n"
                                             "for r in t: print(*(r[f + '_'] for f in sys.argv[2].split()), sep='|')"_s,
                                             tablesFolder() + u'/' + QString::fromLatin1(layout.file), fields});
        EXPECT_TRUE(python.waitForFinished(60000) && python.exitCode() == 0)
            << python.readAllStandardError().toStdString();
        int rowLength = 1; // the mark of a deleted row
        for (const tables::FieldSpec& field : layout.fields)
            rowLength += field.width;
        const std::string shape = std::to_string(layout.fields.size()) + ' ' + std::to_string(rowLength) + '\n';
        const std::string output = python.readAllStandardOutput().toStdString();
        EXPECT_TRUE(output.starts_with(shape)) << output;
        return output.substr(std::min(shape.size(), output.size()));
    }
};

const Period december = settings::periodOfBill({12, 2024});

} // namespace

TEST_F(MachineTables, WholeAccountAgreesWithSumsByHand)
{
    ASSERT_TRUE(make(settings::fullPeriod()));
    EXPECT_EQ(read(VODEVAD_A, u"ROBS ROBN GRUP VEZA SERBR12 DATOTP ODNOS DENOMIN IDBR MAXBET DATNAB MERVO"_s),
              "00001|Čigra|07|REG|M2|None|10|5|ID1|200|2019-06-05|0\n"
              "00002|Bez kartica||||None|1|0|||None|0\n");
    EXPECT_EQ(read(VODEVAD_A, u"ZARA1 INITP TESTP PROV0 INITC0 TESTC0 PROV1 INITC1 TESTC1 PROC0 PROC1"_s),
              "480.05|50.0|30.0|48.01|5.0|3.0|209.02|20.0|9.0|10.0|50.0\n"
              "-7.5|0.0|0.0|0.0|0.0|0.0|0.0|0.0|0.0|0.0|0.0\n");
    const std::string counters = read(
        VODEVAD_A, u"ULAZ1D IZLA1D PROCX ULAZ3D IZLA3D ZARA3 PROC3 ULAZ2D IZLA2D ZARA2 PROC2 ULAZ4D IZLA4D ZARA4 PROC4 "
                   "GAMED MISD MIS GAME1D MIS1D MIS1"_s);
    EXPECT_TRUE(counters.starts_with("1030.1|600.05|58.25|5000.0|4601.0|399.0|92.02|100|59|41.0|59.0|500|458|42.0|91.6|"
                                     "11.0|12.0|13|14.0|15.0|16\n"))
        << counters;
}

TEST_F(MachineTables, EachPeriodTakesItsItemsAndItsDays)
{
    const struct {
        Period period;
        bool datesOfWholeAccount;
        const char *label, *rows;
    } cases[] = {
        {settings::fullPeriod(), true, "Full period",
         "00001|480.05|2024-11-30|2025-01-03|34.0|12|2024-11-29|2024-12-21\n"
         "00002|-7.5|2023-12-01|2024-01-03|33.0|12|None|None\n"},
        {december, true, "Bill period 12 - 2024", "00001|430.05|2024-11-30|2025-01-03|34.0|12|2024-11-29|2024-12-21\n"},
        {december, false, "Bill period 12 - 2024", "00001|430.05|2024-11-30|2025-01-03|34.0|12|None|2024-12-21\n"},
        {settings::periodOfDates({2024, 11, 30}, {2024, 12, 20}), true, "Period 30.11.2024 - 20.12.2024",
         "00001|80.0|2024-11-30|2024-12-20|20.0|12|2024-11-29|2024-12-21\n"},
        {settings::periodOfBill({3, 2024}), true, "Bill period 03 - 2024", ""},
    };
    for (const auto& one : cases) {
        ASSERT_TRUE(make(one.period, one.datesOfWholeAccount));
        EXPECT_EQ(read(VODEVAD_A, u"ROBS ZARA1 DAT0 DAT1 DAYS MESEC DAT2 DAT3"_s), one.rows);
        EXPECT_EQ(firm.read(u"DBF/VODEVAD_A.CFG"_s), one.label);
    }
}

TEST_F(MachineTables, OneMachineAndCompaniesApartAgreeWithThePassOverAll)
{
    const Table items(firm.path(), APT);
    const auto one = UNIT_RACUN_ZBIRNO(NAPRAVI_SKUP_STAVKI(items, u"00001"_s, december));
    EXPECT_EQ(one.E_PROFIT, 43005);

    const auto all = SVI_RACUNI_ZAPERIOD(items, {}, SumsBy::MachineAndCompany);
    EXPECT_EQ(all.size(), 3u);
    EXPECT_EQ(all.at({u"00001"_s, u"A"_s}).totals.E_PROFIT, 5000);
    EXPECT_EQ(all.at({u"00001"_s, u"B"_s}).totals.E_PROFIT, 43005);
}

TEST_F(MachineTables, CollectorListHoldsTheLastItem)
{
    firm.add(APT, {{ROBS_, u"00002"}, {DAT1_, u"03.01.2024"}, {ZARA1_, u"8"}}); // of one day, the later one
    const QString fields = u"ROBS GRUP VEZA ZNAK ODNOS DAT1 DAT2 ULAZ1 ZARA1 ULAZ2D"_s;
    ASSERT_TRUE(RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(firm.path()));
    EXPECT_EQ(read(ZUDUVEZE, fields), "00001|07|B|i|10|2025-01-03|None|7777.77|400.05|100.0\n"
                                      "00002||||1|2024-01-03|None|0.0|8.0|0.0\n");
    ASSERT_TRUE(RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(firm.path(), settings::periodOfBill({11, 2024})));
    EXPECT_EQ(read(ZUDUVEZE, fields), "00001|07|A||10|2024-11-30|2024-11-29|0.0|50.0|0.0\n");
}

TEST_F(MachineTables, AHeldTableLeavesTheOldOneButOthersMayEnterReadings)
{
    Table entering(firm.path(), APT);
    const tables::RowLock lock = entering.lock(1);
    ASSERT_TRUE(make(december));
    {
        const Table held(firm.path(), APS, tables::Access::Exclusive);
        boxes.expect(u"machines"_s);
        EXPECT_FALSE(make({}));
    }
    const Table viewed(tablesFolder(), VODEVAD_A);
    boxes.expect(u"VODEVAD_A.DBF"_s);
    EXPECT_FALSE(make({}));
    EXPECT_EQ(viewed.count(), 1u);
    EXPECT_EQ(tables::labelOf(tablesFolder(), VODEVAD_A), u"Bill period 12 - 2024"_s);
    EXPECT_EQ(boxes.openWaitWindows(), 0);
}

TEST_F(MachineTables, ASumThatDoesNotFitIsReported)
{
    firm.add(APT, {{ROBS_, u"00001"}, {DAT1_, u"04.01.2025"}, {MIS_, u"9999"}});
    boxes.expect(u"00001  MIS_"_s);
    EXPECT_TRUE(make({}));
}
