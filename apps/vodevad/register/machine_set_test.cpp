#include "apps/vodevad/register/machine_set.h"

#include "platform/text/literals.h"
#include "testing/firm.h"

#include <set>
#include <thread>

using namespace database;
using namespace register_list;
using tables::Outcome;
using tables::Row;
using tables::Table;

namespace {

Row ratio(Firm& firm, QStringView code, qint64 value)
{
    return firm.addFor(code, APC, {{ODNOS_, value}});
}

} // namespace

TEST(MachineSet, AddsAMachineWithBothCardsUnderAFreeCode)
{
    Firm firm;
    ratio(firm, u"00013", 100); // left by an earlier machine
    Table machines(firm.path(), APS);
    EXPECT_TRUE(addMachine(machines, codeText(12)).refusedCards.empty());
    EXPECT_TRUE(addMachine(machines, codeText(13)));
    EXPECT_EQ(addMachine(machines, codeText(12)).result, Outcome::Changed);

    ASSERT_EQ(firm.rows(APS).size(), 2u);
    EXPECT_EQ(firm.rows(APS)[0].text(ROBS_), u"00012");
    ASSERT_EQ(firm.rows(APC, u"00012").size(), 1u);
    EXPECT_EQ(firm.rows(APC, u"00012")[0].whole(ODNOS_), 1);
    ASSERT_EQ(firm.rows(APC, u"00013").size(), 1u);
    EXPECT_EQ(firm.rows(APC, u"00013")[0].whole(ODNOS_), 100);
    EXPECT_EQ(firm.rows(APR).size(), 2u);

    const Table held(firm.path(), APC, tables::Access::Exclusive);
    const MachineChange added = addMachine(machines, codeText(14));
    EXPECT_TRUE(added);
    ASSERT_EQ(added.refusedCards.size(), 1u);
    EXPECT_EQ(added.refusedCards[0].title(), u"REGISTAR-ŠIFARNIK-C");
    EXPECT_EQ(firm.rows(APR, u"00014").size(), 1u);
}

TEST(MachineSet, DuplicatesUnderTheCodeAfterTheHighest)
{
    Firm firm;
    Table machines(firm.path(), APS);
    QString code;
    ASSERT_TRUE(duplicateMachine(machines, {}, code)); // of nothing, in an empty register
    EXPECT_EQ(code, u"00001");

    const Row model = firm.addMachine(u"00007", u"Žuti Žabac", {{FIRMA_, u"Čačak Igre"_s}});
    firm.addMachine(u"00417", u"Amulet");
    firm.addMachine(u"ZZZZZ", u"no number");
    ratio(firm, u"00007", 10);
    ratio(firm, u"00418", 1); // left by an earlier machine
    ASSERT_TRUE(duplicateMachine(machines, model, code));
    EXPECT_EQ(code, u"00418");
    const Row copy = firm.rows(APS, code).at(0);
    EXPECT_EQ(copy.text(ROBN_), u"Žuti Žabac");
    EXPECT_EQ(copy.text(FIRMA_), u"Čačak Igre");
    EXPECT_EQ(copy.text(ZNAK_), u"D");
    ASSERT_EQ(firm.rows(APC, code).size(), 1u);
    EXPECT_EQ(firm.rows(APC, code)[0].whole(ODNOS_), 10);
    EXPECT_EQ(firm.rows(APR, code).size(), 1u);

    ASSERT_TRUE(duplicateMachine(machines, firm.addMachine(u"00001", u"without cards"), code));
    EXPECT_EQ(code, u"00419");
    EXPECT_EQ(firm.rows(APC, code).at(0).whole(ODNOS_), 1);

    firm.addMachine(u"99999", u"the last one");
    EXPECT_EQ(duplicateMachine(machines, model, code).result, Outcome::Missing);
    EXPECT_EQ(firm.rows(APS).size(), 8u);
}

TEST(MachineSet, StationsThatAddTogetherNeverShareACode)
{
    Firm firm;
    const Row model = firm.addMachine(u"00001", u"Amulet");
    const auto station = [&](bool duplicates) {
        Table machines(firm.path(), APS);
        for (int i = 2; i < 22; ++i) {
            QString code;
            if (duplicates)
                EXPECT_TRUE(duplicateMachine(machines, model, code));
            else
                (void)addMachine(machines, codeText(i)); // the other one may have taken it
        }
    };
    std::thread first(station, true), second(station, false), third(station, true);
    first.join();
    second.join();
    third.join();
    std::set<QString> codes;
    for (const Row& machine : firm.rows(APS))
        EXPECT_TRUE(codes.insert(machine.text(ROBS_)).second) << machine.text(ROBS_).toStdString();
    EXPECT_GE(codes.size(), 41u);
}

TEST(MachineSet, RemovesAMachineWithItsCards)
{
    Firm firm;
    const Row first = firm.addMachine(u"00001", u"Amulet"), second = firm.addMachine(u"00002", u"Šampion");
    for (const QStringView code : {u"00001", u"00002"}) {
        ratio(firm, code, 10);
        firm.addFor(code, APR);
    }
    {
        const Table shown(firm.path(), APS); // the list of another station
        EXPECT_EQ(removeMachine(firm.path(), first, Records::Live).result, Outcome::Held);
        EXPECT_EQ(firm.rows(APC).size(), 2u);
    }
    EXPECT_TRUE(removeMachine(firm.path(), first, Records::Live).refusedCards.empty());
    EXPECT_EQ(removeMachine(firm.path(), first, Records::Live).result, Outcome::Missing); // not the one in its place
    Row renamed = second;
    renamed.set(ROBN_, u"Amulet");
    EXPECT_EQ(removeMachine(firm.path(), renamed, Records::Live).result, Outcome::Missing); // not what was asked about
    // The second machine has moved up since its row was read.
    EXPECT_EQ(firm.rows(APS).size(), 1u);
    EXPECT_TRUE(removeMachine(firm.path(), second, Records::Live));
    EXPECT_TRUE(firm.rows(APS).empty() && firm.rows(APC).empty() && firm.rows(APR).empty());
}

TEST(MachineSet, RemovesOnePeriodFromTheHistory)
{
    Firm firm;
    const QDate march(2024, 3, 15), april(2024, 4, 20);
    Row period;
    for (const QDate date : {march, april}) {
        period = firm.addFor(u"00001", APSI, {{DATOTP_, date}});
        firm.addFor(u"00001", APCI, {{DAT3_, date}});
    }
    firm.addFor(u"00001", APTI, {{DAT3_, march}});
    const Table items(firm.path(), APTI);
    EXPECT_FALSE(hasReadings(items, period, Records::History)); // an earlier period does not count
    EXPECT_TRUE(hasReadings(items, firm.rows(APSI)[0], Records::History));
    EXPECT_TRUE(removeMachine(firm.path(), period, Records::History));
    ASSERT_EQ(firm.rows(APCI).size(), 1u);
    EXPECT_EQ(firm.rows(APCI)[0].date(DAT3_), march);
    EXPECT_EQ(firm.rows(APSI).size(), 1u);
}
