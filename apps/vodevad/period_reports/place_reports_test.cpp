#include "apps/vodevad/period_reports/place_reports.h"

#include "apps/vodevad/period_reports/firm_for_tests.h"
#include "platform/files/paths.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/remake.h"
#include "platform/text/clock.h"
#include "shared/machine_tables/builders.h"
#include "shared/session/firms.h"
#include "shared/settings/settings.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"

#include <QFile>

using namespace database;
using namespace period_reports;

namespace {

class PlaceReports : public testing::Test {
protected:
    DecemberFirm firm;
    ScriptedBoxes boxes;
    PrintedReports printed;
    const protocol::Place alfa = firm.placeOf(u"00001");
};

} // namespace

TEST_F(PlaceReports, TheDatesOfTheProtocolAreOnlyNamed)
{
    const text::TestClock clock(QDateTime({2024, 3, 7}, {9, 41}));
    ASSERT_TRUE(settings::askProtocolPeriod.set(true) && settings::writeProtocolXml.set(true)
                && settings::reportSorting.set(4));

    boxes.expectPeriod("Protocol period", {2020, 1, 1}, {2020, 1, 2});
    REPORT_UNIT_IN_CITY(firm.path(), settings::periodOfDates({2023, 12, 20}, {2023, 12, 25}), alfa);
    EXPECT_TRUE(printed.last().hasLine({"240307-0941 ( period 01.01.2020 - 02.01.2020 )"}));
    EXPECT_TRUE(printed.last().hasLine({"1 00003", "Kod Žike"})) << "by venue";
    EXPECT_TRUE(printed.last().hasLine({"Ukupno: 3 2,100.10"}));
    EXPECT_FALSE(QFile::exists(firm / u"ZIP"_s)) << "only a venue has account files";
}

// The title becomes the name of the PDF file.
TEST_F(PlaceReports, NoTwoPapersOfVenuesHaveOneTitle)
{
    const text::TestClock clock(QDateTime({2023, 12, 31}, {9, 41}));
    for (const auto& [code, venue] : {std::pair(u"00010"_s, u"Klub 12"_s), {u"00011"_s, u"Klub 21"_s}})
        firm.addMachine(code, u"Voće", {{JMBR_, u"555"}, {MESTO_, u"Niš"}, {OBJEKAT_, venue}});
    std::set<QString> titles;
    for (const bool isSigned : {false, true}) {
        ASSERT_TRUE(settings::printProtocolForms.set(isSigned));
        for (const settings::Period& period :
             {firm.december, settings::periodOfDates({2023, 12, 1}, {2023, 12, 15}), settings::fullPeriod()})
            for (const char16_t* machine : {u"00010", u"00011"}) {
                REPORT_UNIT_IN_OBJECT(firm.path(), period, firm.placeOf(machine));
                titles.insert(printed.last().title.simplified());
            }
    }
    EXPECT_EQ(titles.size(), 12U) << QStringList(titles.begin(), titles.end()).join(u'\n').toStdString();
}

TEST_F(PlaceReports, AMachineHasThePercentageOfItsTotalAlsoAboveAThousand)
{
    firm.addMachine(u"00010", u"Ups and downs", {{JMBR_, u"555"}, {MESTO_, u"Niš"}, {OBJEKAT_, u"Klub"}});
    for (const auto& [profit, tax] : {std::pair(1000, 500), {-990, 0}})
        firm.addReading(u"00010", {2023, 12, 9}, {{VEZA_, u"555"}, {MESEC_, 12}, {ZARA1_, profit}, {PROV0_, tax}});
    REPORT_UNIT_IN_OBJECT(firm.path(), firm.december, firm.placeOf(u"00010"));
    EXPECT_EQ(printed.last().text().simplified().count(u"10.00 5,000.00 500.00"_s), 2);
}

TEST_F(PlaceReports, NothingIsPreviewedWithoutTemplateMachinesOrConsent)
{
    boxes.expect("No Unit in Object");
    REPORT_UNIT_IN_OBJECT(firm.path(), firm.december, {.JMBR = alfa.JMBR, .MESTO = alfa.MESTO, .OBJEKAT = u"SALA"_s});
    boxes.expect("No Unit in City");
    REPORT_UNIT_IN_CITY(firm.path(), firm.december, {.JMBR = alfa.JMBR, .MESTO = u"Pirot"_s});
    boxes.expect("Full list units", 2);
    REPORT_UNIT_IN_COMPANY_LIST(firm.path(), firm.december);

    for (const char* box : {"Ranking companies by profit", "No Company", "Unit List does not exist"})
        boxes.expect(box);
    {
        tables::Table machines(firm.path(), APS, tables::Access::Exclusive);
        tables::Table items(firm.path(), APT, tables::Access::Exclusive);
        ASSERT_TRUE(emptyTable(machines) && emptyTable(items));
    }
    REPORT_COMPANY_RANGLIST(firm.path(), firm.december);

    ASSERT_TRUE(settings::askProtocolNumber.set(true));
    ASSERT_TRUE(QFile::remove(firm / u"REPORT/ORIGINAL/Report_Unit_in_company.FR3"_s));
    boxes.expect("Nema report fajla:"); // before the question for the number
    REPORT_UNIT_IN_COMPANY(firm.path(), firm.december, alfa);
    EXPECT_TRUE(printed.all().empty());
}

// December's last readings come in January, when the next year has begun.
TEST_F(PlaceReports, AMonthThatTheNextYearKnowsBetterIsNotTakenForTheWholeOne)
{
    const QString year = firm / u"FIRME/FIRMA-01/2023"_s;
    ASSERT_TRUE(files::makeFolder(year));
    for (const DatabaseTable& table : databaseTables)
        ASSERT_TRUE(QFile::copy(firm / QString::fromLatin1(table.layout.file),
                                year + u'/' + QString::fromLatin1(table.layout.file)));
    const session::Created next = session::newYear({.folder = year, .firm = u"01"_s, .year = u"2023"_s}, 2024);
    ASSERT_TRUE(next.result);
    {
        tables::Table moved(next.data.folder, APT, tables::Access::Exclusive);
        ASSERT_TRUE(tables::rewrite(moved, [](tables::Row& row) {
            row.set(DAT3_, QDate(2024, 1, 3));
            return true;
        }));
    }
    REPORT_UNIT_IN_COMPANY(year, firm.december, alfa); // still the same money in both

    appendGiven(next.data.folder, APT,
                {{ROBS_, u"00003"}, {VEZA_, u"123"}, {DAT1_, QDate(2024, 1, 4)}, {MESEC_, 12}, {ZARA1_, 700}});
    EXPECT_FALSE(printed.last().text().contains(u"INCOMPLETE"_s));
    REPORT_UNIT_IN_COMPANY(year, firm.december, alfa);
    EXPECT_TRUE(printed.last().text().contains(u"INCOMPLETE: SEE 2024"_s)) << printed.last().text().toStdString();
    ASSERT_TRUE(machine_tables::makeTotalsTable(year, firm.december, {UNITS_B, {}}));
    EXPECT_TRUE(tables::labelOf(machine_tables::tablesFolder(), UNITS_B).contains(u"INCOMPLETE: SEE 2024)"_s));

    REPORT_UNIT_IN_COMPANY(next.data.folder, firm.december, alfa);
    EXPECT_FALSE(printed.last().text().contains(u"INCOMPLETE"_s));
    REPORT_UNIT_IN_COMPANY(year, settings::periodOfBill({11, 2023}), alfa);
    REPORT_UNIT_IN_COMPANY(year, settings::periodOfDates({2023, 12, 1}, {2023, 12, 31}), alfa);
    REPORT_UNIT_IN_COMPANY(year, {}, alfa); // the full period of a year ends with it
    EXPECT_EQ(printed.all().size(), 6U);
    REPORT_UNIT_IN_COMPANY(year, settings::periodOfDates({2023, 12, 1}, {2024, 1, 10}), alfa);
    EXPECT_TRUE(printed.last().text().contains(u"INCOMPLETE: SEE 2024"_s)) << printed.last().text().toStdString();
}
