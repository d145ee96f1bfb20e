// A month's bills stay as they are, on paper and in the files, wherever its machines go later.
#include "apps/vodevad/period_reports/earnings.h"
#include "apps/vodevad/period_reports/machine_totals.h"
#include "apps/vodevad/period_reports/place_reports.h"
#include "apps/vodevad/register/history_transfer.h"
#include "platform/text/clock.h"
#include "shared/settings/settings.h"
#include "testing/firm.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"

#include <QDir>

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
        EXPECT_TRUE(settings::writeProtocolXml.set(true));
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
        return {{JMBR_, place.JMBR},
                {FIRMA_, place.FIRMA},
                {MESTO_, place.MESTO},
                {OBJEKAT_, place.OBJEKAT},
                {OBJCODE_, u"of "_s + place.OBJEKAT}};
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

    // Every paper and file of the month.
    QStringList bills(const Period& period)
    {
        const size_t before = printed.all().size();
        for (const Place* venue : {&bar1, &bar2, &klub})
            REPORT_UNIT_IN_OBJECT(firm.path(), period, *venue);
        for (const Place* place : {&bar1, &klub}) {
            REPORT_UNIT_IN_CITY(firm.path(), period, *place);
            REPORT_UNIT_IN_COMPANY(firm.path(), period, *place);
        }
        boxes.expect("Full list units");
        REPORT_UNIT_IN_COMPANY_LIST(firm.path(), period);
        QStringList texts;
        for (size_t paper = before; paper < printed.all().size(); ++paper)
            texts += printed.all()[paper].text();
        for (const QString& file : QDir(firm / u"ZIP"_s).entryList(QDir::Files, QDir::Name))
            texts += QString::fromLatin1(firm.read(u"ZIP/"_s + file));
        return texts;
    }

    std::string earnedIn(const Place& venue, const Period& period)
    {
        const MachineTotals totals = SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(firm.path(), period, venue);
        QStringList rows;
        for (const protocol::WorkRow& work : totals.value())
            rows += work.row.text(ROBS_) + u' ' + work.row.text(ZNETO_).trimmed();
        return rows.join(u'|').toStdString();
    }

    const text::TestClock clock{QDateTime({2027, 2, 2}, {9, 0})};
    Firm firm;
    ScriptedBoxes boxes;
    PrintedReports printed;
    const Place bar1{.JMBR = u"1"_s, .FIRMA = u"Alfa"_s, .MESTO = u"Niš"_s, .OBJEKAT = u"Bar 1"_s},
        bar2{.JMBR = u"1"_s, .FIRMA = u"Alfa"_s, .MESTO = u"Niš"_s, .OBJEKAT = u"Bar 2"_s},
        klub{.JMBR = u"2"_s, .FIRMA = u"Beta"_s, .MESTO = u"Bor"_s, .OBJEKAT = u"Klub"_s};
    const Period december = settings::periodOfBill({12, 2026}), january = settings::periodOfBill({1, 2027});
};

} // namespace

TEST_F(BillsAfterMoves, AreThoseOfBefore)
{
    const QStringList before = bills(december);
    ASSERT_EQ(before.size(), 3 + 4 + 1 + 6);
    EXPECT_EQ(earnedIn(bar1, december), "00001 640.00|00002 650.00|00005 0.00");

    move(u"00002", bar2);
    EXPECT_EQ(bills(december), before) << "within its company";

    move(u"00004", bar1);
    EXPECT_EQ(bills(december), before) << "the last machine of its company";
    EXPECT_EQ(earnedIn(bar1, settings::fullPeriod()), "00001 640.00|00002 650.00|00004 0.00|00005 0.00");

    // Deleted and entered anew, after the transfer had marked it.
    remove(2);
    read(u"00002", {2027, 1, 4}, 12, 650, bar2.JMBR);
    EXPECT_EQ(bills(december), before) << "a reading that was entered anew";

    read(u"00002", {2027, 1, 15}, 1, 30, bar2.JMBR);
    move(u"00002", klub);
    read(u"00002", {2027, 1, 20}, 1, 40, klub.JMBR);
    move(u"00002", bar1);
    read(u"00002", {2027, 1, 20}, 1, 5, bar1.JMBR);
    EXPECT_EQ(bills(december), before) << "twice more within a month";

    // Each place pays what was earned there.
    EXPECT_EQ(earnedIn(bar1, january), "00001 0.00|00002 5.00|00004 0.00|00005 0.00");
    EXPECT_EQ(earnedIn(bar2, january), "00002 30.00|00003 0.00");
    EXPECT_EQ(earnedIn(klub, january), "00002 40.00");
    const MachineTotals all = SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(firm.path(), january);
    const tables::Row alfa = companyTotals(protocol::RADNADBF(all.value())).row(1);
    EXPECT_EQ(alfa.whole(ZARA1_), 35);
    EXPECT_EQ(alfa.whole(BROJAC_), 5) << "00002 is one machine, in two bars";
}

TEST_F(BillsAfterMoves, HoldWhatWasReadThereBeforeTheMoveWasRecorded)
{
    read(u"00004", {2027, 1, 20}, 1, 30, klub.JMBR);
    read(u"00004", {2027, 1, 20}, 1, 5, bar1.JMBR);
    read(u"00004", {2027, 1, 28}, 1, 6, bar1.JMBR);
    move(u"00004", bar1);
    EXPECT_EQ(earnedIn(klub, january), "00004 30.00");
    EXPECT_EQ(earnedIn(bar1, january), "00001 0.00|00002 0.00|00004 11.00|00005 0.00");
}

// So the tree offers its bill: in the month, and in the full period.
TEST_F(BillsAfterMoves, LeaveNoPlaceOutThatHasEarned)
{
    const auto former = [&](const Period& period) {
        Earnings earnings(period);
        EXPECT_TRUE(earnings.open(firm.path()));
        QStringList venues;
        for (const tables::Row& card : earnings.formerPlaces())
            venues += card.text(OBJEKAT_);
        return venues.join(u'|').toStdString();
    };
    const tables::Row last = read(u"00004", {2027, 1, 6}, 1, 0, klub.JMBR);
    move(u"00004", bar1);
    remove(last.record());
    read(u"00004", {2027, 1, 7}, 1, 7, bar1.JMBR);
    move(u"00004", {.JMBR = u"3"_s, .FIRMA = u"Gama"_s, .MESTO = u"Bor"_s, .OBJEKAT = u"Kafe"_s});
    read(u"00004", {2027, 1, 8}, 1, 8, u"3"_s);
    move(u"00004", bar2);
    EXPECT_EQ(former(settings::fullPeriod()), "Klub|Kafe");
    EXPECT_EQ(former(january), "Kafe");
}

// The history keeps the names and numbers of its time.
TEST_F(BillsAfterMoves, FollowAVenueAndACompanyThatAreRenamed)
{
    move(u"00002", bar2);
    const auto rename = [&](const TableLayout& layout, Field field, QStringView from, QStringView to) {
        tables::Table table = firm.open(layout);
        for (tables::Row& row : firm.rows(layout))
            if (row.text(field) == from) {
                row.set(field, to);
                ASSERT_TRUE(table.store(row));
            }
    };
    rename(APS, OBJEKAT_, u"Bar 1", u"Bar Jedan"); // the code stays
    rename(APS, JMBR_, u"1", u"77");
    rename(APT, VEZA_, u"1", u"77");
    firm.addMachine(
        u"00006", u"In a venue of the former name",
        {{JMBR_, u"77"}, {FIRMA_, u"Alfa"}, {MESTO_, u"Niš"}, {OBJEKAT_, u"Bar 1"}, {OBJCODE_, u"of another"}});
    EXPECT_EQ(earnedIn({.JMBR = u"77"_s, .MESTO = u"Niš"_s, .OBJEKAT = u"Bar Jedan"_s}, december),
              "00001 640.00|00002 650.00|00005 0.00");
    EXPECT_EQ(earnedIn({.JMBR = u"77"_s, .MESTO = u"Niš"_s, .OBJEKAT = u"Bar 2"_s}, december), "00003 1250.00");
    EXPECT_EQ(earnedIn({.JMBR = u"77"_s, .MESTO = u"Niš"_s, .OBJEKAT = u"Bar 1"_s}, december), "00006 0.00");

    // Only the list of venues knows one that is empty by now.
    move(u"00004", bar2);
    for (const QStringView name : {u"Stari klub", u"STARI KLUB"}) // old data have it twice
        firm.add(APOBJ, {{FMBR_, klub.JMBR}, {FPIB_, u"of Klub"}, {FNAME_, name}, {FCITY_, klub.MESTO}});
    firm.addMachine(u"00007", u"In the new one",
                    {{JMBR_, klub.JMBR}, {FIRMA_, klub.FIRMA}, {MESTO_, klub.MESTO}, {OBJEKAT_, klub.OBJEKAT}});
    EXPECT_EQ(earnedIn({.JMBR = klub.JMBR, .MESTO = klub.MESTO, .OBJEKAT = u"Stari klub"_s}, december), "00004 90.00");
    EXPECT_EQ(earnedIn(klub, december), "00007 0.00");
    Earnings earnings(december);
    ASSERT_TRUE(earnings.open(firm.path()));
    const std::vector<tables::Row> former = earnings.formerPlaces();
    ASSERT_EQ(former.size(), 1U);
    EXPECT_EQ(former.front().text(OBJEKAT_), u"Stari klub");
    firm.add(APOBJ, {{FMBR_, klub.JMBR}, {FPIB_, u"of Klub"}, {FNAME_, u"Another of this code"}, {FCITY_, klub.MESTO}});
    EXPECT_EQ(earnedIn(klub, december), "00004 90.00|00007 0.00");
}
