// Every paper and file about the same month shows the sums that are worked out in firm_for_tests.h.
#include "apps/vodevad/account_print/account_print.h"
#include "apps/vodevad/control_tables/control_table.h"
#include "apps/vodevad/control_tables/row_values.h"
#include "apps/vodevad/period_reports/firm_for_tests.h"
#include "apps/vodevad/period_reports/place_reports.h"
#include "apps/vodevad/period_reports/source_reports.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "shared/settings/settings.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QXmlStreamReader>

using namespace database;
using namespace period_reports;

namespace {

class OneTruth : public testing::Test {
protected:
    const PrintedReport& page() const { return printed.last(); }

    DecemberFirm firm;
    ScriptedBoxes boxes;
    PrintedReports printed;
};

// Gross, INIT and TEST, net, tax % and tax, what it leaves, rent % and rent, what that leaves.
const QString ofMachine1 = u"2,240.40 240.50 1,999.90 10.00 199.99 1,799.91 50.00 899.96 899.95"_s;
const QString ofAlfa = u"2,890.15 240.50 2,649.65 10.00 264.96 2,384.69 45.47 1,084.35 1,300.34"_s;
const QString ofAll = u"6,790.15 240.50 6,549.65 10.00 654.96 5,894.69 48.17 2,839.35 3,055.34"_s;

} // namespace

TEST_F(OneTruth, AccountPrint)
{
    accounts::AccountWorkCopy account({.folder = firm.path(), .machine = u"00001"_s});
    WindowSteps steps{{.window = u"Stanje za:"_s, .keys = u"12{Enter}2023{Tab}"_s}};
    account_print::STAMPAJ4({.account = account, .machine = firm.rows(APS, u"00001").front(), .readAgain = [&] {
                                 return bool(account.readAgain());
                             }});
    EXPECT_TRUE(page().hasLine({"Zarada 2,240.40 200.00 40.50 1,999.90"}));
    EXPECT_TRUE(page().hasLine({"Provizija 2 1,008.19 90.00 18.23 899.96"}));
}

TEST_F(OneTruth, VenueCityAndCompany)
{
    REPORT_UNIT_IN_OBJECT(firm.path(), firm.december, firm.placeOf(u"00001"));
    EXPECT_TRUE(page().hasLine({"123-2229-23-12"}));
    EXPECT_TRUE(page().hasLine({"1 00001 Zlatna žetva", "30.11.2023 34", ofMachine1}));
    EXPECT_TRUE(page().hasLine({"2 00002 Amulet", "0 0.00 0.00 0.00"}));
    EXPECT_TRUE(page().hasLine({"Ukupno: 2", ofMachine1}));

    REPORT_UNIT_IN_CITY(firm.path(), firm.december, firm.placeOf(u"00001"));
    EXPECT_TRUE(page().hasLine({"3 00003 Čarobnjak Kod Žike", "600.00 0.00 600.00 10.00 60.00 540.00 30.00 162.00"}));
    EXPECT_TRUE(page().hasLine({"Ukupno: 4 3,140.40 240.50 2,899.90 10.00 289.99 2,609.91 45.86 1,196.96 1,412.95"}));

    REPORT_UNIT_IN_OBJECT(firm.path(), firm.december, firm.placeOf(u"00005"));
    EXPECT_TRUE(page().hasLine({"Ukupno: 1 4,000.00"})) << "what it earned for Alfa is not Beta's";

    REPORT_UNIT_IN_COMPANY(firm.path(), firm.december, firm.placeOf(u"00001"));
    EXPECT_TRUE(page().hasLine({"00001", ofMachine1}));
    EXPECT_TRUE(page().hasLine({"00005 Selica stara Hol, BOR", "300.00 0.00 300.00 10.00 30.00 270.00 50.00 135.00"}));
    EXPECT_TRUE(page().hasLine({"Ukupno: 5", ofAlfa}));

    ASSERT_TRUE(settings::printProtocolForms.set(true));
    REPORT_UNIT_IN_COMPANY(firm.path(), firm.december, firm.placeOf(u"00001"));
    EXPECT_TRUE(page().hasLine({"Ukupno: 5", ofAlfa.section(u' ', 2)}));
}

TEST_F(OneTruth, AllCompaniesAndTheirRanking)
{
    boxes.expect("Report for Bill period  ( 12 )  2023");
    REPORT_UNIT_IN_COMPANY_LIST(firm.path(), firm.december);
    EXPECT_TRUE(page().hasLine({"Ukupno: 5", ofAlfa}));
    EXPECT_TRUE(page().hasLine({"Ukupno: 7", ofAll}));

    boxes.expect("Rangiranje firmi po profitu");
    REPORT_COMPANY_RANGLIST(firm.path(), firm.december);
    EXPECT_TRUE(page().hasLine({"1 Beta 456 1 4,000.00", "1,800.00 1,800.00"}));
    EXPECT_TRUE(page().hasLine({"2 Alfa & Sin 123 5", ofAlfa}));
    EXPECT_TRUE(page().hasLine({"3 Gama 789 1 -100.00", "-45.00 -45.00"}));
    EXPECT_TRUE(page().hasLine({"Ukupno: 3 7", ofAll}));

    ASSERT_TRUE(settings::printProtocolForms.set(true));
    boxes.expect("Full list units");
    REPORT_UNIT_IN_COMPANY_LIST(firm.path(), firm.december);
    EXPECT_EQ(page().text().count("Units in company - Aparati u firmi"), 3) << "one letterhead for each company";
}

TEST_F(OneTruth, AccountFiles)
{
    ASSERT_TRUE(settings::writeProtocolXml.set(true));
    REPORT_UNIT_IN_OBJECT(firm.path(), firm.december, firm.placeOf(u"00001"));

    std::map<QString, QStringList> values; // of the two machines, by element
    QXmlStreamReader xml(firm.read(u"ZIP/(Alfa & Sin) (SALA 1) 123-2229-23-12___.XML"_s));
    while (!xml.atEnd()) {
        if (xml.readNext() != QXmlStreamReader::StartElement || xml.name().contains(u'_'))
            continue;
        QStringList& ofElement = values[xml.name().toString()];
        ofElement += xml.readElementText();
    }
    EXPECT_FALSE(xml.hasError()) << xml.errorString().toStdString();
    EXPECT_EQ(values["BillDateStartPeriod"] + values["BillDateEndPeriod"],
              QStringList(2, text::dateText(text::today())));
    const QString tagged = text::decode(firm.read(u"ZIP/(Alfa & Sin) (SALA 1) 123-2229-23-12___.TXT"_s));

    const struct {
        QString element, tag, first, second;
    } items[] = {
        {"UnitName", "[022  Unit Name]", "Zlatna žetva", "Amulet"},
        {"UnitAddressObject", "[027  Unit Address object]", "Trg <1>", "Trg <1>"},
        {"UnitProfit", "[051  Unit Profit]", "1999.90", "0.00"},
        {"UnitTaxPercent", "[052  Unit Tax %]", "10.00", "0.00"},
        {"UnitTax", "[053  Unit Tax  ]", "199.99", "0.00"},
        {"UnitProfitTax", "[054  Unit Profit-Tax]", "1799.91", "0.00"},
        {"UnitRentPercent", "[055  Unit Rent %]", "50.00", "0.00"},
        {"UnitRent", "[056  Unit Rent  ]", "899.96", "0.00"},
        {"UnitProfitRent", "[057  Unit Profit-Rent]", "899.95", "0.00"},
        {"UnitCountersMonthRead", "[060  Unit Counters month read]", "12", "0"},
        {"UnitCountersDaysRead", "[061  Unit Counters days read]", "34", "0"},
        {"UnitCountersLastRead", "[062  Unit Counters last read]", "30.11.2023", ""},
        {"UnitCountersBillRead", "[063  Unit Counters bill read]", "03.01.2024", ""},
    };
    for (const auto& [element, tag, first, second] : items) {
        EXPECT_EQ(values[element], QStringList({first, second})) << element.toStdString();
        EXPECT_TRUE(tagged.contains("\r\n" + tag.leftJustified(34) + first)) << tag.toStdString();
    }
}

// These take a machine with all its items, under the company that runs it now: 00005 stands under Beta alone.
TEST_F(OneTruth, DataSourceAndControlTable)
{
    WindowSteps steps{{.window = u"Stanje za:"_s, .keys = u"12{Enter}2023{Tab}"_s}};
    boxes.expect("Data source for period is create for ");
    ALL_UNIT__BILL(firm.path());

    const QString sumsOfAlfa = u"8,450.60 5,860.45 69.35 2,590.15 259.00 259.01"_s;
    const QString sumsOfAll = u"15,260.60 8,470.45 55.51 6,790.15 679.00 679.01"_s;
    ALL_UNIT(GroupKey::Company);
    EXPECT_TRUE(page().hasLine({"Bill period 12 - 2023"}));
    EXPECT_TRUE(page().hasLine({"00001", "34.00 7,350.60 5,110.20 69.52 2,240.40 224.00 224.04 216.19 65.89"}));
    EXPECT_TRUE(page().hasLine({"1,008.19 150.30 6.59"}));
    EXPECT_TRUE(page().hasLine({"00005", "30.00 6,800.00 2,500.00 36.76 4,300.00"}));
    EXPECT_TRUE(page().hasLine({"Ukupno: 3", sumsOfAlfa, "269.52 87.55"}));
    EXPECT_TRUE(page().hasLine({"Ukupno: 5", sumsOfAll}));

    ALL_UNITGROUP(GroupKey::Company);
    EXPECT_TRUE(page().hasLine({"1 Alfa & Sin 3 29.58", sumsOfAlfa, "2,817 863.38 90 29.18"}));
    EXPECT_TRUE(page().hasLine({"123 1,057.58 1,953 61"}));

    // How many groups each key makes; the whole is always the same.
    const std::pair<GroupKey, int> keys[] = {{GroupKey::Venue, 5},        {GroupKey::Cabinet, 2},
                                             {GroupKey::Game, 3},         {GroupKey::Computer, 2},
                                             {GroupKey::Manufacturer, 2}, {GroupKey::Group, 2}};
    for (const auto& [key, groups] : keys) {
        ALL_UNIT(key);
        EXPECT_TRUE(page().hasLine({"Ukupno: 5", sumsOfAll}));
        EXPECT_EQ(page().text().count("Ukupno:"), groups + 1) << page().title.toStdString();
        ALL_UNITGROUP(key);
        EXPECT_TRUE(page().hasLine({u"Ukupno: %1 5"_s.arg(groups), sumsOfAll}));
    }

    ASSERT_TRUE(control_tables::RADNI__SPISAK_SVIH_APARATA(firm.path(), firm.december));
    qint64 gross = 0, net = 0, tax = 0, rent = 0;
    control_tables::START_VODEVAD_DBF(control_tables::Kind::BillingMonth).forEach([&](const tables::Row& row) {
        gross += row.hundredths(ZARA1_);
        net += control_tables::netProfit(row);
        tax += control_tables::netStateCommission(row);
        rent += control_tables::netCompanyCommission(row);
        return true;
    });
    EXPECT_EQ(std::vector({gross, net, tax, rent}), std::vector<qint64>({6'790'15, 6'549'65, 654'96, 2'839'35}));
}
