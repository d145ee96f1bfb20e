#include "apps/vodevad/period_reports/machine_totals.h"

#include "apps/vodevad/period_reports/firm_for_tests.h"
#include "testing/scripted_boxes.h"

#include <QFile>

using namespace database;
using namespace period_reports;

namespace {

// The fields of every row, the rows parted by "|".
std::string listed(const MachineTotals& totals, std::initializer_list<Field> fields)
{
    QStringList rows;
    for (const protocol::WorkRow& work : totals.value()) {
        QStringList texts;
        for (const Field field : fields)
            texts += work.row.text(field).trimmed();
        rows += texts.join(u' ');
    }
    return rows.join(u'|').toStdString();
}

class MachineTotalsTest : public testing::Test {
protected:
    DecemberFirm firm;
    ScriptedBoxes boxes;
    const Period& december = firm.december;
    const Place alfa = firm.placeOf(u"00001");
};

} // namespace

TEST_F(MachineTotalsTest, CountTheDaysOfAMonthFromTheReadingBeforeIt)
{
    const auto ofFirst = [&](const Period& period) {
        MachineTotals totals = SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(firm.path(), period, alfa);
        totals.value().resize(1);
        return listed(totals, {DAT0_, DAT1_, DAYS_, ZNETO_});
    };
    EXPECT_EQ(ofFirst(december), "20231130 20240103 34 1999.90");
    EXPECT_EQ(ofFirst(settings::periodOfDates({2023, 12, 10}, {2023, 12, 20})), "20231210 20231220 10 1500.10");
    EXPECT_EQ(ofFirst(settings::periodOfDates({2024, 1, 3}, {2024, 1, 3})), "20231220 20240103 14 499.80");
    EXPECT_EQ(ofFirst({}), "20231130 20241220 386 3699.90");
}

TEST_F(MachineTotalsTest, MachinesThatLeftAreMarkedAndStayOnlyWhereTheyCount)
{
    const auto leavers = [&](const Period& period) {
        MachineTotals totals = SVI_VODEVAD_U_FIRMI_ZA_PERIOD(firm.path(), period, alfa);
        std::erase_if(totals.value(),
                      [](const auto& work) { return work.row.text(ADRESA_) != "= N O T  I N  C O M P A N Y ="; });
        return listed(totals, {ROBS_, ROBN_, JMBR_, ZNETO_});
    };
    firm.addReading(u"00008", {2023, 12, 9}, {{VEZA_, u"123"}, {OPIS_, u"CMF"}, {MESEC_, 12}});
    firm.addReading(u"00009", {2023, 12, 9}, {{VEZA_, u"123"}, {OPIS_, u"TEST"}, {MESEC_, 12}, {ZARA1_, 70}});
    const std::string tested = "|00009 * ERROR - UNIT IS NOT IN H-REGISTER * 123 0.00"; // 70 of the gross sum
    EXPECT_EQ(leavers(december), "00005 Selica stara 123 300.00" + tested);
    EXPECT_EQ(leavers(settings::periodOfBill({11, 2023})), "");
    const Place former{.JMBR = alfa.JMBR, .MESTO = u"BOR"_s, .OBJEKAT = u"Hol"_s, .ADRESA = u"Obala 2"_s};
    EXPECT_EQ(listed(SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(firm.path(), december, former), {ROBS_, ADRESA_}),
              "00005 Obala 2");
    EXPECT_EQ(leavers({}), "00005 Selica stara 123 300.00|00007 * ERROR - UNIT IS NOT IN H-REGISTER * 123 80.00|"
                           "00008 * ERROR - UNIT IS NOT IN H-REGISTER * 123 0.00"
                               + tested);

    ASSERT_TRUE(QFile::remove(firm / u"APSI.DBF"_s));
    EXPECT_EQ(leavers(december), "00005 * ERROR - UNIT IS NOT IN H-REGISTER * 123 300.00" + tested);
}

TEST_F(MachineTotalsTest, NoOddityOfTheRegisterDoublesOrLosesAnAmount)
{
    firm.addMachine(u"00008", u"Blanks before the number", {{JMBR_, u"  789"}});
    firm.addMachine(u"00006", u"The same code again", {{JMBR_, u"789"}});
    firm.addMachine(u"00009", u"Long number", {{JMBR_, u"9000000000000001"}});
    firm.addMachine(u"00010", u"Long number with the same beginning", {{JMBR_, u"9000000000000002"}});
    firm.addMachine(u"*****", u"Its company has no other", {{JMBR_, u"5"}, {FIRMA_, u"Prazna"}});
    firm.addReading(u"00008", {2023, 12, 9}, {{VEZA_, u"789"}, {MESEC_, 12}, {ZARA1_, 8}});
    firm.addReading(u"00009", {2023, 12, 9}, {{VEZA_, u"9000000000000"}, {MESEC_, 12}, {ZARA1_, 9}});
    firm.addReading(u"00011", {2023, 12, 9}, {{VEZA_, u"9000000000000"}, {MESEC_, 12}, {ZARA1_, 10}}); // has left one

    boxes.expect("5  -  Prazna");
    EXPECT_EQ(listed(SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(firm.path(), december), {JMBR_, ROBS_, ZNETO_}),
              "123 00004 -250.25|123 00005 300.00|123 00003 600.00|123 00001 1999.90|123 00002 0.00|456 00005 4000.00|"
              "789 00006 0.00|789 00008 8.00|789 00006 -100.00|9000000000000001 00009 9.00|"
              "9000000000000001 00011 10.00|9000000000000002 00010 0.00");
    EXPECT_EQ(listed(SVI_VODEVAD_U_MESTU_ZA_PERIOD(firm.path(), december, firm.placeOf(u"00009")), {ZNETO_}), "9.00");
}

TEST_F(MachineTotalsTest, AMonthKeepsItsSumsWhateverLeavesLater)
{
    firm.addReading(u"00002", {2023, 12, 9}, {{MESEC_, 12}, {ZARA1_, 7}}); // before its card named the company
    firm.addReading(u"00008", {2023, 12, 9}, {{VEZA_, u"5"}, {MESEC_, 12}, {ZARA1_, 8}, {DAT3_, QDate(2024, 1, 5)}});
    firm.add(APSI,
             {{ROBS_, u"00008"}, {ROBN_, u"Stari"}, {DATOTP_, QDate(2024, 1, 5)}, {JMBR_, u"5"}, {FIRMA_, u"Bivša"}});
    firm.addReading(u"00008", {2023, 11, 9}, {{VEZA_, u"6"}, {MESEC_, 11}, {ZARA1_, 9}});
    {
        tables::Table machines = firm.open(APS);
        tables::Row machine = firm.rows(APS, u"00006").front(); // the only one of Gama, which made a loss
        machine.set(JMBR_, u"456");
        ASSERT_TRUE(machines.store(machine));
    }
    const auto fields = {JMBR_, FIRMA_, ROBS_, ROBN_, ZNETO_};
    EXPECT_EQ(
        listed(SVI_VODEVAD_U_FIRMI_ZA_PERIOD(firm.path(), december, {.JMBR = u"789"_s, .FIRMA = u"Gama"_s}), fields),
        "789 Gama 00006 * ERROR - UNIT IS NOT IN H-REGISTER * -100.00");
    EXPECT_EQ(listed(SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(firm.path(), december), fields),
              "123 Alfa & Sin 00004 Delfin -250.25|123 Alfa & Sin 00005 Selica stara 300.00|"
              "123 Alfa & Sin 00003 Čarobnjak 600.00|123 Alfa & Sin 00001 Zlatna žetva 1999.90|"
              "123 Alfa & Sin 00002 Amulet 7.00|"
              "456 Beta 00006 Gubitnik 0.00|456 Beta 00005 Selica 4000.00|5 Bivša 00008 Stari 8.00|"
              "789  00006 * ERROR - UNIT IS NOT IN H-REGISTER * -100.00");
}

TEST_F(MachineTotalsTest, AreReadWhileOthersWorkButNotFromAHeldTable)
{
    {
        tables::Table items = firm.open(APT);
        const tables::RowLock lock = items.lock(2);
        EXPECT_TRUE(SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(firm.path(), december, alfa));
        EXPECT_TRUE(SVI_VODEVAD_U_FIRMI_ZA_PERIOD(firm.path(), december, alfa));
    }
    const std::tuple<const TableLayout&, const char*, decltype(&SVI_VODEVAD_U_FIRMI_ZA_PERIOD)> cases[] = {
        {APS, "Unit Register", SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD},
        {APT, "List of unit account", SVI_VODEVAD_U_MESTU_ZA_PERIOD},
        {APS, "Unit Register", SVI_VODEVAD_U_FIRMI_ZA_PERIOD},
        {APSI, "Unit History Register", SVI_VODEVAD_U_FIRMI_ZA_PERIOD},
        {APT, "List of unit account", SVI_VODEVAD_U_FIRMI_ZA_PERIOD},
    };
    for (const auto& [layout, title, totalsOf] : cases) {
        const tables::Table held(firm.path(), layout, tables::Access::Exclusive);
        boxes.expect(title);
        EXPECT_FALSE(totalsOf(firm.path(), december, alfa));
    }
    EXPECT_EQ(boxes.openWaitWindows(), 0);
}
