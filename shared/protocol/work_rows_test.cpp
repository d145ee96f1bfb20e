#include "shared/protocol/work_rows.h"

#include "testing/each_counter_pair.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

using namespace database;
using namespace protocol;
using settings::ReportOrder;

TEST(WorkRows, ComeInTheChosenOrderAndThenByCode)
{
    const Firm firm({&APS});
    const auto machine = [&](QStringView code, const QString& letters) {
        GivenValues values;
        for (qsizetype next = 0; const Field field : {TIP1_, TIP2_, TIP3_, OBJEKAT_, JMBR_, ROBK_, GRUP_})
            values.emplace_back(field, letters.mid(next++, 1));
        return workRow(firm.addFor(code, APS, values), {});
    };
    const std::vector<WorkRow> rows = {machine(u"3", "ABCABAA"), machine(u"1", "CABBCBB"), machine(u"2", "BCACACA")};
    const std::pair<ReportOrder, const char*> cases[] = {
        {ReportOrder::Cabinet, "321"}, {ReportOrder::Computer, "132"}, {ReportOrder::Software, "213"},
        {ReportOrder::Venue, "312"},   {ReportOrder::Company, "231"},  {ReportOrder::Manufacturer, "312"},
        {ReportOrder::Group, "231"},   {ReportOrder::Code, "123"},
    };
    for (const auto& [order, expected] : cases) {
        std::vector<WorkRow> ordered = rows;
        REPORT_PROTOCOL_INDEX(ordered, order);
        QString codes;
        for (const WorkRow& work : ordered)
            codes += work.row.text(ROBS_);
        EXPECT_EQ(codes, expected) << int(order);
    }
}

TEST(WorkRows, HaveTheProfitOfEachCounterPair)
{
    const Firm firm({&APS});
    const EachCounterPair counters({&accounts::CounterPair::profit});
    const std::vector<tables::Row> items = {counters.row(APT)};
    const WorkRow work = workRow(firm.addMachine(u"00012", u"Amulet"), accounts::ZBIROVI_ZA_RACUN_APARATA(items));
    for (const GivenValue& profit : counters.values)
        EXPECT_EQ(work.row.whole(profit.field), std::get<qint64>(profit.value)) << profit.field.name;
}

TEST(WorkRows, NumbersBeyondTheirFieldsLoseDecimalsOrAreNamed)
{
    const Firm firm({&APS});
    ScriptedBoxes boxes;
    accounts::AccountTotals totals;
    totals.proc0 = -150'25;
    totals.proc1 = -100'000'00;
    totals.zDAYS = 10'000;
    const WorkRow work = workRow(firm.addMachine(u"00012", u"Amulet"), totals);

    boxes.expect("00012  PROC1_");
    const tables::Row row = RADNADBF({&work, 1}).row(1);
    EXPECT_EQ(row.hundredths(PROC0_), -150'30);
    EXPECT_EQ(row.hundredths(PROC1_), 0);
    EXPECT_EQ(row.whole(DAYS_), 0);
}
