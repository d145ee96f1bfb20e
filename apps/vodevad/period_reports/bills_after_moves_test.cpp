// A month's bills stay as they are, wherever its machines go later.
#include "apps/vodevad/period_reports/machine_totals.h"
#include "apps/vodevad/register/history_transfer.h"
#include "platform/text/clock.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

using namespace database;
using namespace period_reports;

namespace {

//                      December, read on 4 January
//   Alfa  Bar 1, Niš    00001  640      00002  650      00005 not read
//         Bar 2, Niš    00003 1250
//   Beta  Klub, Bor     00004   90
class BillsAfterMoves : public testing::Test {
protected:
    BillsAfterMoves()
    {
        for (const auto& [machine, place, profit] : {std::tuple(u"00001", &bar1, 640),
                                                     {u"00002", &bar1, 650},
                                                     {u"00003", &bar2, 1250},
                                                     {u"00004", &klub, 90}}) {
            firm.addMachine(machine, machine, namesOf(*place));
            read(machine, {2027, 1, 4}, 12, profit, place->JMBR);
        }
        firm.addMachine(u"00005", u"Nobody read it", namesOf(bar1));
    }

    static GivenValues namesOf(const Place& place)
    {
        return {{JMBR_, place.JMBR}, {FIRMA_, place.FIRMA}, {MESTO_, place.MESTO}, {OBJEKAT_, place.OBJEKAT}};
    }

    tables::Row read(QStringView machine, QDate day, int month, int profit, const QString& company)
    {
        return firm.addReading(
            machine, day, {{VEZA_, company}, {OPIS_, u"Play"}, {MESEC_, month}, {ZARA1_, profit}, {ULAZ1_, profit}});
    }

    void remove(tables::RecordNumber reading)
    {
        tables::Table items = firm.open(APT);
        tables::Row row = items.row(reading);
        row.set(ROBS_, u"*****");
        ASSERT_TRUE(items.store(row));
    }

    void move(QStringView machine, const Place& to)
    {
        const tables::Row card = firm.rows(APS, machine).front();
        const auto answer = register_list::lookAtTransfer(firm.path(), card.text(ROBS_));
        ASSERT_EQ(register_list::transferMachine(firm.path(), card, answer.date).kind,
                  register_list::TransferAnswer::Done);
        tables::Table machines = firm.open(APS);
        tables::Row moved = machines.row(card.record());
        for (const GivenValue& name : namesOf(to))
            moved.set(name.field, std::get<QString>(name.value));
        ASSERT_TRUE(machines.store(moved));
    }

    std::string earnedIn(const Place& venue, const Period& period)
    {
        const MachineTotals totals = SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(firm.path(), period, venue);
        QStringList rows;
        for (const protocol::WorkRow& work : totals.value())
            if (work.row.hundredths(ZNETO_) != 0)
                rows += work.row.text(ROBS_) + u' ' + work.row.text(ZNETO_).trimmed();
        return rows.join(u'|').toStdString();
    }

    const text::TestClock clock{QDateTime({2027, 2, 2}, {9, 0})};
    Firm firm;
    ScriptedBoxes boxes;
    const Place bar1{.JMBR = u"1"_s, .FIRMA = u"Alfa"_s, .MESTO = u"Niš"_s, .OBJEKAT = u"Bar 1"_s},
        bar2{.JMBR = u"1"_s, .FIRMA = u"Alfa"_s, .MESTO = u"Niš"_s, .OBJEKAT = u"Bar 2"_s},
        klub{.JMBR = u"2"_s, .FIRMA = u"Beta"_s, .MESTO = u"Bor"_s, .OBJEKAT = u"Klub"_s};
    const Period december = settings::periodOfBill({12, 2026}), january = settings::periodOfBill({1, 2027});
};

} // namespace

TEST_F(BillsAfterMoves, AreThoseOfBefore)
{
    const auto bills = [&] {
        return earnedIn(bar1, december) + " - " + earnedIn(bar2, december) + " - " + earnedIn(klub, december);
    };
    const std::string before = bills();
    EXPECT_EQ(before, "00001 640.00|00002 650.00 - 00003 1250.00 - 00004 90.00");

    move(u"00002", bar2);
    EXPECT_EQ(bills(), before) << "within its company";
    move(u"00004", bar1);
    EXPECT_EQ(bills(), before) << "the last machine of its company";

    remove(2);
    read(u"00002", {2027, 1, 3}, 12, 650, bar2.JMBR);
    EXPECT_EQ(bills(), before) << "a reading that was entered late";

    read(u"00002", {2027, 1, 15}, 1, 30, bar2.JMBR);
    move(u"00002", klub);
    read(u"00002", {2027, 1, 20}, 1, 40, klub.JMBR);
    move(u"00002", bar1);
    read(u"00002", {2027, 1, 20}, 1, 5, bar1.JMBR);
    EXPECT_EQ(bills(), before) << "twice more within a month";

    // Each place pays what was earned there.
    EXPECT_EQ(earnedIn(bar1, january), "00002 5.00");
    EXPECT_EQ(earnedIn(bar2, january), "00002 30.00");
    EXPECT_EQ(earnedIn(klub, january), "00002 40.00");
    const MachineTotals all = SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(firm.path(), january);
    const tables::Row alfa = companyTotals(protocol::RADNADBF(all.value())).row(1);
    EXPECT_EQ(alfa.whole(ZARA1_), 35);
    EXPECT_EQ(alfa.whole(BROJAC_), 5) << "00002 is one machine, in two bars";
}

TEST_F(BillsAfterMoves, HoldWhatNoCardTellsThePlaceOfForTheCompanyAlone)
{
    const Place nameless{.JMBR = u"3"_s, .FIRMA = u"Gama"_s};
    firm.addMachine(u"00006", u"Its venue has no name", namesOf(nameless));
    read(u"00006", {2027, 1, 4}, 12, 70, nameless.JMBR);
    read(u"00001", {2027, 1, 3}, 12, 8, nameless.JMBR); // it has never stood there
    EXPECT_EQ(earnedIn(nameless, december), "00006 70.00");
    EXPECT_EQ(SVI_VODEVAD_U_FIRMI_ZA_PERIOD(firm.path(), december, nameless).value().size(), 2);

    const std::string before = earnedIn(bar1, december);
    move(u"00001", klub); // which marks that reading with the card of Bar 1
    EXPECT_EQ(earnedIn(bar1, december), before);
    EXPECT_EQ(earnedIn(nameless, december), "00006 70.00");
}

TEST_F(BillsAfterMoves, HoldWhatWasReadThereBeforeTheMoveWasRecorded)
{
    read(u"00004", {2027, 1, 20}, 1, 30, klub.JMBR);
    read(u"00004", {2027, 1, 20}, 1, 5, bar1.JMBR);
    read(u"00004", {2027, 1, 28}, 1, 6, bar1.JMBR);
    move(u"00004", bar1);
    EXPECT_EQ(earnedIn(klub, january), "00004 30.00");
    EXPECT_EQ(earnedIn(bar1, january), "00004 11.00");
}
