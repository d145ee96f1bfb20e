#include "shared/accounts/places/machine_cards.h"

#include "testing/firm.h"

using namespace accounts;
using namespace database;

// At Bar 1 of the company 1 until 10 January, at its Bar 2 until the 20th, at the company 2 until 1 February, and then
// back at the company 1, in Bar 4.
TEST(MachineCards, AReadingBelongsToTheStayThatHadNotEnded)
{
    const Firm firm({&APS, &APSI, &APT});
    const QDate toBar2(2027, 1, 10), toBar3(2027, 1, 20), toBar4(2027, 2, 1);
    for (const auto& [venue, company, last] :
         {std::tuple(u"Bar 2", u"1", toBar3), {u"Bar 1", u"1", toBar2}, {u"Bar 3", u"2", toBar4}})
        firm.addFor(u"00007", APSI, {{OBJEKAT_, venue}, {JMBR_, company}, {DATOTP_, last}});
    firm.addMachine(u"00007", u"Selica", {{OBJEKAT_, u"Bar 4"}, {JMBR_, u"1"}});

    const struct {
        const char* what;
        QDate day, marked;
        QStringView company, venue;
    } cases[] = {
        {"the transfer marked it", {2027, 1, 4}, toBar2, u"1", u"Bar 1"},
        {"marked, whatever its company", {2027, 1, 4}, toBar2, u"77", u"Bar 1"},
        {"marked on the day of the move", toBar2, toBar2, u"1", u"Bar 1"},
        {"read at Bar 2 on the same day", toBar2, {}, u"1", u"Bar 2"},
        {"entered late", {2027, 1, 4}, {}, u"1", u"Bar 1"},
        {"entered late, when the machine had left already", {2027, 2, 3}, {}, u"2", u"Bar 3"},
        {"of now", {2027, 2, 3}, {}, u"1", u"Bar 4"},
        {"without a date", {}, {}, u"1", u"Bar 4"},
        {"without a company", {2027, 1, 25}, {}, u"", u"Bar 3"},
        {"of a company that has no card", {2027, 1, 4}, {}, u"3", u""},
        {"marked, and its card is gone", {2027, 1, 4}, {2027, 1, 5}, u"1", u"Bar 4"},
        {"marked for a former company, and its card is gone", {2027, 1, 4}, {2027, 1, 5}, u"2", u""},
    };
    const tables::Table machines = firm.open(APS), history = firm.open(APSI);
    const MachineCards cards(machines, history);
    for (const auto& each : cases) {
        const MachineCard* card =
            cards.of(firm.addReading(u"00007", each.day, {{DAT3_, each.marked}, {VEZA_, each.company}}));
        EXPECT_EQ(card ? cards.row(*card).text(OBJEKAT_) : QString(), each.venue) << each.what;
    }
}
