#include "shared/machine_tables/builders.h"

#include "platform/tables/remake.h"
#include "shared/database/database.h"
#include "shared/machine_tables/period_sums.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QProcess>

#include <gtest/gtest.h>

using namespace database;
using namespace machine_tables;
using tables::Row;
using tables::Table;

namespace {

using Values = std::vector<std::pair<Field, const char*>>;

struct MachineTables : testing::Test {
    ProgramFolder program;
    TemporaryFolder data;
    ScriptedBoxes boxes;

    void add(const TableLayout& layout, const Values& values)
    {
        Table table(data.path(), layout);
        Row row = table.blank();
        for (const auto& [field, value] : values)
            row.set(field, QString::fromUtf8(value));
        ASSERT_TRUE(table.append(row));
    }

    // Items and machines stand in their files out of order.
    MachineTables()
    {
        EXPECT_TRUE(XX__INIT(data.path()));
        add(APS, {{ROBS_, "00002"}, {ROBN_, "Bez kartica"}});
        add(APS, {{ROBS_, "00001"},
                  {ROBN_, "Čigra"},
                  {GRUP_, "07"},
                  {VEZA_, "REG"},
                  {ZNAK_, "r"},
                  {DATOTP_, "01.01.2020"},
                  {SERBR12_, "M2"}});
        add(APS, {{ROBS_, "00003"}, {ROBN_, "Bez stavki"}});
        add(APS, {{ROBS_, "*****"}});
        add(APC, {{ROBS_, "00001"}, {ODNOS_, "10"}, {DENOMIN_, "5"}, {IDBR_, "ID1"}, {MAXBET_, "200"}, {ULAZ1_, "9"}});
        add(APR, {{ROBS_, "00001"}, {DATNAB_, "05.06.2019"}});
        add(APT, {{ROBS_, "00001"},    {DAT0_, "20.12.2024"}, {DAT1_, "03.01.2025"}, {MESEC_, "12"},
                  {OPIS_, "Play"},     {GRUP_, "01"},         {VEZA_, "B"},          {ZNAK_, "i"},
                  {ULAZ1_, "7777.77"}, {ULAZ1d_, "1000.10"},  {IZLA1d_, "600.05"},   {ZARA1_, "400.05"},
                  {PROV0_, "40.01"},   {PROV1_, "180.02"},    {ULAZ3d_, "5000"},     {IZLA3d_, "4601"},
                  {ZARA3_, "399"},     {ULAZ2d_, "100"},      {IZLA2d_, "59"},       {ZARA2_, "41"},
                  {ULAZ4d_, "500"},    {IZLA4d_, "458"},      {ZARA4_, "42"},        {GAMED_, "11"},
                  {MISD_, "12"},       {MIS_, "13"},          {GAME1D_, "14"},       {MIS1D_, "15"},
                  {MIS1_, "16"}});
        add(APT, {{ROBS_, "00002"}, {DAT0_, "01.12.2023"}, {DAT1_, "03.01.2024"}, {MESEC_, "12"}, {ZARA1_, "-7.50"}});
        add(APT, {{ROBS_, "00001"},
                  {DAT0_, "25.11.2024"},
                  {DAT1_, "30.11.2024"},
                  {MESEC_, "11"},
                  {OPIS_, "INIT"},
                  {VEZA_, "A"},
                  {DAT2_, "29.11.2024"},
                  {ZARA1_, "50"},
                  {PROV0_, "5"},
                  {PROV1_, "20"}});
        add(APT, {{ROBS_, "00001"},
                  {DAT0_, "30.11.2024"},
                  {DAT1_, "20.12.2024"},
                  {MESEC_, "12"},
                  {OPIS_, " TEST"},
                  {VEZA_, " B"},
                  {DAT3_, "21.12.2024"},
                  {ULAZ1d_, "30"},
                  {ZARA1_, "30"},
                  {PROV0_, "3"},
                  {PROV1_, "9"}});
        add(APT, {{ROBS_, "*****"}, {DAT1_, "20.12.2024"}, {MESEC_, "12"}, {ZARA1_, "999"}});
    }

    bool make(const Period& period, bool datesOfWholeAccount = true)
    {
        return makeTotalsTable(data.path(), period,
                               {VODEVAD_A, {u"items", u"counters", u"stock", u"machines"}, datesOfWholeAccount});
    }

    // As another program reads the table: the number of fields and the length of a row, then the named fields.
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
        return python.readAllStandardOutput().toStdString();
    }
};

const Period december = settings::periodOfBill({12, 2024});

} // namespace

TEST_F(MachineTables, WholeAccountAgreesWithSumsByHand)
{
    ASSERT_TRUE(make(settings::fullPeriod()));
    EXPECT_EQ(read(VODEVAD_A, u"ROBS ROBN GRUP VEZA SERBR12 DATOTP ODNOS DENOMIN IDBR MAXBET DATNAB MERVO"_s),
              "91 1306\n"
              "00001|Čigra|07|REG|M2|None|10|5|ID1|200|2019-06-05|0\n"
              "00002|Bez kartica||||None|1|0|||None|0\n");
    EXPECT_EQ(read(VODEVAD_A, u"ZARA1 INITP TESTP PROV0 INITC0 TESTC0 PROV1 INITC1 TESTC1 PROC0 PROC1"_s),
              "91 1306\n"
              "480.05|50.0|30.0|48.01|5.0|3.0|209.02|20.0|9.0|10.0|50.0\n"
              "-7.5|0.0|0.0|0.0|0.0|0.0|0.0|0.0|0.0|0.0|0.0\n");
    const std::string counters = read(
        VODEVAD_A, u"ULAZ1D IZLA1D PROCX ULAZ3D IZLA3D ZARA3 PROC3 ULAZ2D IZLA2D ZARA2 PROC2 ULAZ4D IZLA4D ZARA4 PROC4 "
                   "GAMED MISD MIS GAME1D MIS1D MIS1"_s);
    EXPECT_TRUE(counters.starts_with(
        "91 1306\n1030.1|600.05|58.25|5000.0|4601.0|399.0|92.02|100|59|41.0|59.0|500|458|42.0|91.6|"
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
        EXPECT_EQ(read(VODEVAD_A, u"ROBS ZARA1 DAT0 DAT1 DAYS MESEC DAT2 DAT3"_s), std::string("91 1306\n") + one.rows);
        EXPECT_EQ(program.read(u"DBF/VODEVAD_A.CFG"_s), one.label);
    }
}

TEST_F(MachineTables, OneMachineAndCompaniesApartAgreeWithThePassOverAll)
{
    const Table items(data.path(), APT);
    const auto one = UNIT_RACUN_ZBIRNO(NAPRAVI_SKUP_STAVKI(items, u"00001"_s, december), december);
    EXPECT_EQ(one.E_PROFIT, 43005);
    EXPECT_EQ(one.zDAYS, 34);

    const auto all = SVI_RACUNI_ZAPERIOD(items, {}, SumsBy::MachineAndCompany);
    EXPECT_EQ(all.size(), 3u);
    EXPECT_EQ(all.at({u"00001"_s, u"A"_s}).totals.E_PROFIT, 5000);
    EXPECT_EQ(all.at({u"00001"_s, u"B"_s}).totals.E_PROFIT, 43005);
}

TEST_F(MachineTables, CollectorListHoldsTheLastItem)
{
    add(APT, {{ROBS_, "00002"}, {DAT1_, "03.01.2024"}, {ZARA1_, "8"}}); // of one day, the later one
    const QString fields = u"ROBS GRUP VEZA ZNAK ODNOS DAT1 DAT2 ULAZ1 ZARA1 ULAZ2D"_s;
    ASSERT_TRUE(RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(data.path()));
    EXPECT_EQ(read(ZUDUVEZE, fields), "97 1426\n"
                                      "00001|07|B|i|10|2025-01-03|None|7777.77|400.05|100.0\n"
                                      "00002||||1|2024-01-03|None|0.0|8.0|0.0\n");
    ASSERT_TRUE(RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(data.path(), settings::periodOfBill({11, 2024})));
    EXPECT_EQ(read(ZUDUVEZE, fields), "97 1426\n00001|07|A||10|2024-11-30|2024-11-29|0.0|50.0|0.0\n");
}

TEST_F(MachineTables, AHeldTableLeavesTheOldOneButOthersMayEnterReadings)
{
    Table entering(data.path(), APT);
    const tables::RowLock lock = entering.lock(1);
    ASSERT_TRUE(make(december));
    {
        const Table held(data.path(), APS, tables::Access::Exclusive);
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

TEST_F(MachineTables, ASumThatDoesNotFitIsTold)
{
    add(APT, {{ROBS_, "00001"}, {DAT1_, "04.01.2025"}, {MIS_, "9999"}});
    boxes.expect(u"00001  MIS_"_s);
    EXPECT_TRUE(make({}));
}
