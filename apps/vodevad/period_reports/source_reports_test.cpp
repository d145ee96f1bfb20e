#include "apps/vodevad/period_reports/source_reports.h"

#include "apps/vodevad/period_reports/firm_for_tests.h"
#include "shared/machine_tables/builders.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

using namespace database;
using namespace period_reports;

namespace {

class SourceReports : public testing::Test {
protected:
    void makeSource()
    {
        WindowSteps steps{{.window = u"Stanje za:"_s, .keys = u"12{Enter}2023{Tab}"_s}};
        boxes.expect("DATA SOURCE");
        ALL_UNIT__BILL(firm.path());
    }

    DecemberFirm firm;
    ScriptedBoxes boxes;
    PrintedReports printed;
    QString zadaj = u"Cabinet type"_s;
};

} // namespace

TEST_F(SourceReports, NeedTheDataSource)
{
    {
        WindowSteps steps{{.window = u"Stanje za:"_s, .keys = u"{Esc}"_s}};
        ALL_UNIT__BILL(firm.path());
    }
    boxes.expect("Data source does not exist");
    ALL_UNIT_1(GroupKey::Game, zadaj);

    makeSource();
    const tables::Table held(machine_tables::tablesFolder(), UNITS_B, tables::Access::Exclusive);
    boxes.expect("DATA SOURCE FOR UNITS");
    ALL_UNITGROUP(GroupKey::Game);
    EXPECT_TRUE(printed.all().empty());
}

TEST_F(SourceReports, OfOneCabinetTypeRememberItAndLeaveTheFileAlone)
{
    makeSource();
    const QByteArray before = firm.read(u"DBF/UNITS_B.DBF"_s);
    boxes.expectPrompt("Cabinet type:", {"Visoki"});
    ALL_UNIT_1(GroupKey::Game, zadaj);
    EXPECT_TRUE(printed.last().hasLine({"8.2. ALL GAMES IN UNIT WITH TYPE CABINET :: Visoki"}));
    EXPECT_TRUE(printed.last().hasLine({"Ukupno: 3", "7,140.40"}));

    boxes.expectPrompt("Cabinet type:", {});
    ALL_UNITGROUP_1(GroupKey::Game, zadaj);
    EXPECT_TRUE(printed.last().hasLine({"1 Poker 1 20.00", "600.00"}));
    EXPECT_TRUE(printed.last().hasLine({"2 Voće 2", "6,540.40"}));

    boxes.expectPrompt("Cabinet type:", {"visoki"});
    ALL_UNIT_1(GroupKey::Cabinet, zadaj);
    EXPECT_TRUE(printed.last().hasLine({"Ukupno: 0"}));
    boxes.expectPrompt("Cabinet type:", {"visoki"});
    ALL_UNITGROUP_1(GroupKey::Cabinet, zadaj);
    EXPECT_TRUE(printed.last().hasLine({"Ukupno: 0"}));
    boxes.cancelPrompt("Cabinet type:");
    ALL_UNIT_1(GroupKey::Cabinet, zadaj);
    EXPECT_EQ(printed.all().size(), 4u);
    EXPECT_EQ(firm.read(u"DBF/UNITS_B.DBF"_s), before);

    ALL_UNIT(GroupKey::Cabinet);
    EXPECT_EQ(columnOf(machine_tables::tablesFolder(), UNITS_B, INITC0_).join(u' ').simplified(),
              "65.89 30.00 -8.34 143.33 -3.33");
}

TEST_F(SourceReports, TakeWideRowsAndSumsBeyondTheFieldsOfOneMachine)
{
    for (int i = 0; i < 40; ++i) {
        const QString code = QString::number(10000 + i);
        firm.addMachine(code, u"Čarobnjakova šuma Đurđevdanski izazov XL",
                        {{JMBR_, QString::number(100'000'000 + i % 25)},
                         {FIRMA_, u"Šumadijska zabavna mreža d.o.o"},
                         {MESTO_, u"Petrovac na Mlavi"},
                         {OBJEKAT_, u"Kafić Kod ćoška i slot klub Đ1"},
                         {ROBK_, u"Međunarodna fabrika zabavnih uređaja a.d"}});
        firm.addReading(
            code, {2023, 12, 9}, // without days
            {{MESEC_, 12}, {MIS_, 9000}, {ULAZ1d_, 12'345'678}, {IZLA1d_, 23'456'789}, {ZARA1_, -11'111'111}});
    }
    makeSource();
    ALL_UNIT(GroupKey::Company);
    EXPECT_GT(printed.last().pages.size(), 1);
    ALL_UNITGROUP(GroupKey::Company);
    EXPECT_GT(printed.last().pages.size(), 1);
    ALL_UNITGROUP(GroupKey::Manufacturer);
    EXPECT_TRUE(printed.last().hasLine({"40 0.00 493,827,120.00 938,271,560.00 190.00 -444,444,440.00"}));
}
