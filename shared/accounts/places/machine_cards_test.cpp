#include "shared/accounts/places/machine_cards.h"

#include "testing/firm.h"

using namespace accounts;
using namespace database;

// At Bar 1 of the company 1 until 10 January, at its Bar 2 until the 20th, at the company 2 until 1 February, and then
// back at the company 1, in Bar 4.
TEST(MachineCards, AReadingBelongsToThePlaceWhereTheMachineStood)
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
        {"its company got another number since", {2027, 1, 4}, toBar2, u"77", u"Bar 1"},
        {"its card is gone, and the register is of its company", {2027, 1, 4}, {2027, 1, 5}, u"1", u"Bar 4"},
        {"its card is gone, and nobody knows", {2027, 1, 4}, {2027, 1, 5}, u"2", u""},
        {"entered late", {2027, 1, 4}, {}, u"1", u"Bar 1"},
        {"of the day of the move, but before the last one there", toBar2, {}, u"1", u"Bar 1"},
        {"the last one there", toBar2, toBar2, u"1", u"Bar 1"},
        {"read at Bar 2 on the same day", toBar2, {}, u"1", u"Bar 2"},
        {"the last one of Bar 2, deleted and entered anew", toBar3, {}, u"1", u"Bar 2"},
        {"read there on the day of the move", toBar3, {}, u"2", u"Bar 3"},
        {"entered late, when the machine had come back", {2027, 1, 22}, {}, u"1", u"Bar 2"},
        {"entered late, when the machine had left already", {2027, 2, 3}, {}, u"2", u"Bar 3"},
        {"of now", {2027, 2, 3}, {}, u"1", u"Bar 4"},
        {"without a date", {}, {}, u"1", u"Bar 4"},
        {"without a company", {2027, 1, 25}, {}, u"", u"Bar 3"},
        {"of a company that has no card", {2027, 1, 4}, {}, u"3", u""},
    };
    for (const auto& each : cases)
        firm.addReading(u"00007", each.day, {{DAT3_, each.marked}, {VEZA_, each.company}});

    const tables::Table machines = firm.open(APS), history = firm.open(APSI), items = firm.open(APT);
    const MachineCards cards(machines, history, items);
    MachineCards ofAll(machines, history, items); // must be the same
    ofAll.readAll();
    for (tables::RecordNumber record = 1; const auto& each : cases) {
        tables::Row shown(items.structure(), 1, items.row(record).bytes()); // in an account's window
        ASSERT_TRUE(shown.setWhole(MERVO_, record));
        const MachineCard* card = cards.of(items.row(record++));
        EXPECT_EQ(cards.ofShown(shown), card) << each.what;
        const MachineCard* same = ofAll.of(items.row(record - 1));
        EXPECT_EQ(same ? same->record : 0, card ? card->record : 0) << each.what;
        EXPECT_EQ(card ? cards.row(*card).text(OBJEKAT_) : QString(), each.venue) << each.what;
    }
    for (const auto& [day, venue] : {std::pair(toBar2, u"Bar 1"), {toBar2.addDays(1), u"Bar 2"}, {QDate(), u"Bar 4"}})
        EXPECT_EQ(cards.row(*cards.on(u"00007"_s, day)).text(OBJEKAT_), venue);
}

TEST(MachineCards, AfterTwoMovesOnOneDayTheNextDayIsThatOfTheLastPlace)
{
    const Firm firm({&APS, &APSI, &APT});
    const QDate day(2027, 1, 10), nextFree = day.addDays(1);
    firm.addFor(u"00007", APSI, {{OBJEKAT_, u"Bar 1"}, {JMBR_, u"1"}, {DATOTP_, day}});
    firm.addFor(u"00007", APSI, {{OBJEKAT_, u"Bar 2"}, {JMBR_, u"1"}, {DATOTP_, nextFree}});
    firm.addMachine(u"00007", u"Selica", {{OBJEKAT_, u"Bar 3"}, {JMBR_, u"1"}});
    firm.addReading(u"00007", day, {{DAT3_, day}, {VEZA_, u"1"}});
    firm.addReading(u"00007", day, {{DAT3_, nextFree}, {VEZA_, u"1"}});
    const tables::Row next = firm.addReading(u"00007", nextFree, {{VEZA_, u"1"}});

    const tables::Table machines = firm.open(APS), history = firm.open(APSI), items = firm.open(APT);
    const MachineCards cards(machines, history, items);
    EXPECT_EQ(cards.row(*cards.of(next)).text(OBJEKAT_), u"Bar 3");
}
