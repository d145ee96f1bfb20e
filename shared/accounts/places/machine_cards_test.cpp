#include "shared/accounts/places/machine_cards.h"

#include "testing/firm.h"

using namespace accounts;
using namespace database;

// At Bar 1 of the company 1 until 10 January, at its Bar 2 until the 20th, at the company 2 until 1 February, and then
// back at the company 1, in Bar 4.
TEST(MachineCards, AReadingBelongsToThePlaceWhereTheMachineStood)
{
    const Firm firm({&APS, &APSI, &APT, &APTI});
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

    const tables::Table machines = firm.open(APS), history = firm.open(APSI), items = firm.open(APT),
                        historyItems = firm.open(APTI);
    const MachineCards cards(machines, history, items, historyItems);
    for (tables::RecordNumber record = 1; const auto& each : cases) {
        tables::Row shown(items.structure(), 1, items.row(record).bytes()); // in an account's window
        ASSERT_TRUE(shown.setWhole(MERVO_, record));
        const MachineCard* card = cards.of(items.row(record++));
        EXPECT_EQ(cards.ofShown(shown), card) << each.what;
        EXPECT_EQ(card ? cards.row(*card).text(OBJEKAT_) : QString(), each.venue) << each.what;
    }
    for (const auto& [day, venue] : {std::pair(toBar2, u"Bar 1"), {toBar2.addDays(1), u"Bar 2"}, {QDate(), u"Bar 4"}})
        EXPECT_EQ(cards.row(*cards.on(u"00007"_s, day)).text(OBJEKAT_), venue);
}

// Of all readings, as the tables have them; whoever asks about all machines must be told the same.
std::string placesOfReadings(const Firm& firm)
{
    const tables::Table machines = firm.open(APS), history = firm.open(APSI), items = firm.open(APT),
                        historyItems = firm.open(APTI);
    MachineCards cards(machines, history, items, historyItems), ofAll(machines, history, items, historyItems);
    ofAll.readAll();
    QStringList places;
    for (const tables::Row& reading : firm.rows(APT)) {
        places += cards.row(*cards.of(reading)).text(OBJEKAT_).trimmed();
        EXPECT_EQ(ofAll.row(*ofAll.of(reading)).text(OBJEKAT_).trimmed(), places.back());
    }
    return places.join(u' ').toStdString();
}

// The transfer took place on the day of the last reading, so a wrong date there ends the stay on a wrong day.
TEST(MachineCards, AStayEndsWithItsLastReadingAlsoWhenTheDateOfThatWasWrong)
{
    const QDate lastDay(2027, 1, 19);
    for (const QDate typed : {QDate(2027, 1, 3), QDate(2027, 1, 29)}) {
        const Firm firm({&APS, &APSI, &APT, &APTI});
        firm.addFor(u"00007", APSI, {{OBJEKAT_, u"Bar 1"}, {JMBR_, u"1"}, {DATOTP_, typed}});
        firm.addMachine(u"00007", u"Selica", {{OBJEKAT_, u"Bar 2"}, {JMBR_, u"1"}});
        const auto read = [&](const TableLayout& layout, QDate day, QDate marked, qint64 in,
                              QStringView operation = u"Play") {
            firm.addFor(u"00007", layout,
                        {{DAT1_, day}, {DAT3_, marked}, {VEZA_, u"1"}, {ULAZ1_, in}, {OPIS_, operation}});
        };
        for (const TableLayout* items : {&APT, &APTI})
            read(*items, {2027, 1, 2}, typed, 5000);
        read(APTI, typed, typed, 6000); // deleted from the account
        read(APT, {2027, 1, 24}, {}, 6000, u"ZERO");
        read(APT, typed, {}, 6010); // entered anew with other counters, with the wrong date as before
        const QStringView next = typed < lastDay ? u"Bar 2" : u"Bar 1"; // as long as that date stands
        EXPECT_EQ(placesOfReadings(firm), u"Bar 1 %1 Bar 1"_s.arg(next).toStdString());
        tables::Table items = firm.open(APT);
        tables::Row last = items.row(3);
        last.set(DAT1_, lastDay);
        (void)last.setWhole(ULAZ1_, 6000);
        ASSERT_TRUE(items.store(last));
        EXPECT_EQ(placesOfReadings(firm), "Bar 1 Bar 2 Bar 1");
    }
}

// What was locked is deleted and entered anew. The machine moved from Bar 1 to Bar 2 on the 10th, or so it seemed.
TEST(MachineCards, AReadingThatWasCorrectedAfterTheMoveTakesNoneOfTheNextPlaceAlong)
{
    const auto january = [](int day) { return day == 0 ? QDate() : QDate(2027, 1, day); };
    struct Item {
        int day;
        QStringView kind;
        int in, out;
        int marked = 0; // with which day
        QStringView company = u"1";
    };
    struct Case {
        const char* what;
        std::vector<int> moves;
        std::vector<Item> history, account;
        std::string places;
        int ofCompany2 = 0; // which of the bars
    };
    const std::vector<Case> cases{
        {"entered twice, once with the day of the entry; that one is gone",
         {30},
         {{10, u"Play", 6000, 2400, 30}, {30, u"====", 6000, 2400, 30}},
         {{10, u"Play", 6000, 2400, 30}, {25, u"Play", 6500, 2600}},
         "Bar 1 Bar 2"},
        {"the same counters as before by mistake, then the right ones",
         {10},
         {{3, u"Play", 5000, 2000, 10}, {10, u"====", 5000, 2000, 10}},
         {{3, u"Play", 5000, 2000, 10}, {10, u"Play", 6000, 2400}},
         "Bar 1 Bar 1"},
        {"entered twice on one day, and the second one then with the right counters",
         {10},
         {{10, u"Play", 5000, 2000, 10}, {10, u"====", 5000, 2000, 10}},
         {{10, u"Play", 5000, 2000, 10}, {10, u"Play", 6000, 2000}},
         "Bar 1 Bar 1"},
        {"other counters, and read at both places on that day",
         {10},
         {{10, u"====", 6100, 2500, 10}},
         {{10, u"Play", 6000, 2400}, {10, u"Play", 6050, 2420}},
         "Bar 1 Bar 2"},
        {"the same, and entered on the day before, since another one stood on its own",
         {10},
         {{10, u"====", 6100, 2500, 10}},
         {{10, u"Play", 6050, 2420}, {9, u"Play", 6000, 2400}},
         "Bar 2 Bar 1"},
        {"the counters of the next month by mistake",
         {10},
         {{10, u"====", 6500, 2600, 10}},
         {{10, u"Play", 6000, 2400}, {25, u"Play", 6500, 2600}},
         "Bar 1 Bar 2"},
        {"another date and another OUT",
         {5},
         {{5, u"====", 6000, 3000, 5}},
         {{15, u"Play", 6000, 2400}, {25, u"Play", 6500, 2600}},
         "Bar 1 Bar 2"},
        {"a ZERO by mistake, and one like it where the machine came to",
         {10},
         {{10, u"ZERO", 6000, 2400, 10}},
         {{10, u"Play", 6000, 2400}, {10, u"ZERO", 6000, 2400}, {25, u"Play", 6500, 2600}},
         "Bar 1 Bar 2 Bar 2"},
        {"the same, with the day of the entry",
         {30},
         {{30, u"ZERO", 6000, 2400, 30}},
         {{10, u"Play", 6000, 2400}, {10, u"ZERO", 6000, 2400}, {25, u"Play", 6500, 2600}},
         "Bar 1 Bar 2 Bar 2"},
        {"a cleared memory with the day of the entry", // it brings no money itself
         {30},
         {{10, u"Play", 6000, 2400, 30}, {30, u"CMC", 0, 0, 30}},
         {{10, u"Play", 6000, 2400, 30}, {10, u"CMC", 0, 0}, {25, u"Play", 500, 200}},
         "Bar 1 Bar 2 Bar 2"},
        {"the first of the month in place of the day of the move, on which the memory was cleared too",
         {10},
         {{1, u"Play", 6000, 2400, 10}, {10, u"CMC", 0, 0, 10}},
         {{10, u"CMC", 0, 0, 10}, {10, u"Play", 6000, 2400}},
         "Bar 1 Bar 1"},
        {"read at Bar 2, but dated a month earlier, and so locked with those of Bar 1",
         {10, 28},
         {{10, u"====", 5000, 2000, 10}, {5, u"Play", 6000, 2400, 10}, {28, u"====", 6500, 2600, 28}},
         {{10, u"====", 5000, 2000, 10}, {25, u"Play", 6000, 2400}, {28, u"====", 6500, 2600, 28}},
         "Bar 1 Bar 2 Bar 2"},
        {"read at Bar 3, but for the company of Bar 2, and so locked with those of that one",
         {5, 10, 28},
         {{5, u"====", 4000, 1600, 5},
          {10, u"====", 5000, 2000, 10, u"2"},
          {20, u"Play", 6000, 2400, 10, u"2"},
          {28, u"====", 6500, 2600, 28}},
         {{5, u"====", 4000, 1600, 5},
          {10, u"====", 5000, 2000, 10, u"2"},
          {20, u"Play", 6000, 2400},
          {28, u"====", 6500, 2600, 28}},
         "Bar 1 Bar 2 Bar 3 Bar 3",
         2},
    };
    for (const Case& each : cases) {
        const Firm firm({&APS, &APSI, &APT, &APTI});
        int venue = 1;
        for (const int moved : each.moves) {
            firm.addFor(u"00007", APSI,
                        {{OBJEKAT_, u"Bar %1"_s.arg(venue)},
                         {JMBR_, venue == each.ofCompany2 ? u"2" : u"1"},
                         {DATOTP_, january(moved)}});
            ++venue;
        }
        firm.addMachine(u"00007", u"Selica", {{OBJEKAT_, u"Bar %1"_s.arg(venue)}, {JMBR_, u"1"}});
        for (const auto& [layout, items] : {std::pair{&APTI, &each.history}, {&APT, &each.account}})
            for (const Item& item : *items)
                firm.addFor(u"00007", *layout,
                            {{DAT1_, january(item.day)},
                             {DAT3_, january(item.marked)},
                             {VEZA_, item.company},
                             {OPIS_, item.kind},
                             {ULAZ1_, item.in},
                             {IZLA1_, item.out}});
        EXPECT_EQ(placesOfReadings(firm), each.places) << each.what;
    }
}

// A second transfer on one day gets the next free day, though the machine has left before that one began.
TEST(MachineCards, AMachineThatMovedTwiceInADayIsReadAtItsLastPlace)
{
    const Firm firm({&APS, &APSI, &APT, &APTI});
    const QDate day(2027, 1, 10);
    firm.addFor(u"00007", APSI, {{OBJEKAT_, u"Bar 1"}, {JMBR_, u"1"}, {DATOTP_, day}});
    firm.addFor(u"00007", APSI, {{OBJEKAT_, u"Bar 2"}, {JMBR_, u"1"}, {DATOTP_, day.addDays(1)}});
    firm.addMachine(u"00007", u"Selica", {{OBJEKAT_, u"Bar 3"}, {JMBR_, u"1"}});
    const auto placeOfNew = [&](QDate date) {
        const tables::Row reading = firm.addReading(u"00007", date, {{VEZA_, u"1"}});
        const tables::Table machines = firm.open(APS), history = firm.open(APSI), items = firm.open(APT),
                            historyItems = firm.open(APTI);
        const MachineCards cards(machines, history, items, historyItems);
        return cards.row(*cards.of(reading)).text(OBJEKAT_).toStdString();
    };
    EXPECT_EQ(placeOfNew(day), "Bar 1") << "the last one there, deleted and entered anew";
    firm.addReading(u"00007", day, {{VEZA_, u"1"}, {DAT3_, day}});
    EXPECT_EQ(placeOfNew(day), "Bar 3");
    EXPECT_EQ(placeOfNew(day.addDays(1)), "Bar 3");
    firm.addReading(u"00007", day, {{VEZA_, u"1"}, {DAT3_, day.addDays(1)}}); // read at Bar 2 too
    EXPECT_EQ(placeOfNew(day.addDays(1)), "Bar 3");
}
