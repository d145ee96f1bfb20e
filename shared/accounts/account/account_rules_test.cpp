#include "shared/accounts/account/account_rules.h"

#include "platform/text/literals.h"
#include "shared/accounts/reading/items_for_tests.h"

#include <numeric>

using namespace accounts;
using namespace database;

namespace {

struct Reading {
    int day; // of the first month
    QStringView operation;
    qint64 in, out;
    qint64 profit = 0; // after the calculation
    int countedFrom = 0;
};

void set(tables::Row& row, const Reading& reading)
{
    row.set(ROBS_, u"00001");
    row.set(DAT1_, firstDay.addDays(reading.day));
    row.set(OPIS_, reading.operation);
    EXPECT_TRUE(row.setWhole(ULAZ1_, reading.in) && row.setWhole(IZLA1_, reading.out));
}

} // namespace

TEST(AccountRules, EachReadingIsCountedFromTheNearestThatHasItsCounters)
{
    const std::vector<Reading> accounts[] = {
        {{1, u"Play", 5000, 2000, 3000, 1}, {2, u"Play", 6000, 2400, 600, 1}, {2, u"Play", 6500, 2600, 300, 2}},
        // Nobody has entered the counters of the second and third.
        {{1, u"INIT", 5000, 2000, 3000, 1},
         {2, u"Play", 0, 0, 0, 1},
         {3, u"Play", 0, 0, 0, 1},
         {4, u"Play", 6000, 2400, 600, 1}},
        // Somebody means these zeros.
        {{1, u"ZERO", 5000, 2000, 0, 1}, {2, u"PLAY", 0, 0, 0, 1}, {3, u"Play", 70, 20, 50, 2}},
        {{1, u"ZERO", 5000, 2000, 0, 1},
         {2, u"CMC", 0, 0, 0, 1},
         {3, u"Play", 0, 0, 0, 2},
         {4, u"Play", 70, 20, 50, 3}},
        // A machine that begins at 0, and a counter that fell.
        {{1, u"Play", 0, 0, 0, 1}, {2, u"Play", 900, 400, 500, 1}, {3, u"Play", 90, 450, -50, 2}},
    };
    for (const auto& account : accounts) {
        SCOPED_TRACE(&account - accounts);
        const tables::Table table = tables::Table::inMemory(APT);
        std::vector<tables::Row> rows;
        for (const Reading& reading : account)
            set(rows.emplace_back(table.blank()), reading);
        calculateAll(rows);
        for (size_t place = 0; place < rows.size(); ++place) {
            EXPECT_EQ(rows[place].whole(ZARA1_), account[place].profit) << place;
            EXPECT_EQ(rows[place].date(DAT0_), firstDay.addDays(account[place].countedFrom)) << place;
        }
    }
}

TEST(AccountRules, AFirstReadingKeepsItsFiguresWhereEarlyYearsWereRemoved)
{
    const tables::Table table = tables::Table::inMemory(APT);
    std::vector<tables::Row> rows;
    for (const Reading& reading :
         {Reading{1, u"Play", 431'000, 200'000}, {2, u"Play", 431'900, 200'300}, {3, u"Play", 432'000, 200'400}})
        set(rows.emplace_back(table.blank()), reading);
    EXPECT_TRUE(rows[1].setWhole(GAME_, 10) && rows[1].setWhole(PROC0_, 10));
    calculateAll(rows);
    rows.erase(rows.begin());
    const QByteArray before = rows.front().bytes();
    calculateAll(rows);
    EXPECT_EQ(rows.front().bytes(), before);
    EXPECT_EQ(rows.front().whole(ZARA1_), 600);
}

// Somebody pressed New and nobody entered the counters; then all that was before it was removed.
TEST(AccountRules, AnUnfilledFirstReadingBringsNoWholeLife)
{
    const tables::Table table = tables::Table::inMemory(APT);
    std::vector<tables::Row> rows;
    for (const Reading& reading :
         {Reading{1, u"Play", 431'000, 200'000}, {2, u"Play", 0, 0}, {3, u"Play", 431'900, 200'300}})
        set(rows.emplace_back(table.blank()), reading);
    calculateAll(rows);
    rows.erase(rows.begin());
    calculateAll(rows);
    EXPECT_EQ(rows.back().whole(ZARA1_), 600);

    CountedFrom<ItemValues> from;
    EXPECT_FALSE(from.pass(ItemValues::of(rows[0])));
    EXPECT_EQ(from.of(rows[1]).counters[ElectronicInOut].in, 431'000'00);
}

// In old data a reading lacks its date, or a counter is damaged: what such a reading brought stays, and so does what
// was counted from it.
TEST(AccountRules, WhatNobodyCanCalculateKeepsItsFigures)
{
    struct Old {
        int day; // 0 = no date
        QStringView operation;
        const char* in;
        qint64 profit, calculated;
    };
    const std::vector<Old> accounts[] = {
        {{0, u"Play", "414000", 0, 0}, {2, u"Play", "422000", 1, 8000}, {3, u"Play", "423000", 1, 1000}},
        {{0, u"Play", "422000", 8000, 8000}, {1, u"INIT", "414000", 7, 7}, {3, u"Play", "414500", 1, 500}},
        {{0, u"ZERO", "80000", 0, 0}, {1, u"Play", "82000", 1, 2000}},
        {{1, u"ZERO", "5000", 0, 0},
         {2, u"Play", "50a000", 3, 3},
         {3, u"Play", "7000", 4, 4},
         {4, u"Play", "7100", 1, 100}},
        {{1, u"ZERO", "5000", 0, 0}, {2, u"Play", "*****", 3, 3}, {3, u"Play", "7000", 4, 4}},
    };
    for (const auto& account : accounts) {
        SCOPED_TRACE(&account - accounts);
        const tables::Table table = tables::Table::inMemory(APT);
        std::vector<tables::Row> rows;
        for (const Old& reading : account) {
            tables::Row& row = rows.emplace_back(table.blank());
            if (reading.day != 0)
                row.set(DAT1_, firstDay.addDays(reading.day));
            row.set(OPIS_, reading.operation);
            row.setStored(ULAZ1_, reading.in);
            EXPECT_TRUE(row.setWhole(ZARA1_, reading.profit));
        }
        for (int time = 0; time < 2; ++time) {
            calculateAll(rows);
            for (size_t place = 0; place < rows.size(); ++place)
                EXPECT_EQ(rows[place].whole(ZARA1_), account[place].calculated) << place;
        }
    }
}

// The next one counts all of its days and changes.
TEST(AccountRules, AnUnfilledReadingHasNoDaysAndChangesOfItsOwn)
{
    const tables::Table table = tables::Table::inMemory(APT);
    std::vector<tables::Row> rows;
    for (const auto& [day, game] : {std::pair(1, 2000), {11, 0}, {31, 5000}, {41, 0}}) {
        set(rows.emplace_back(table.blank()), {day, u"Play", 10 * game, 0});
        EXPECT_TRUE(rows.back().setWhole(GAME_, game) && rows.back().setWhole(MISTERY1_, 2 * game));
    }
    calculateAll(rows);
    const auto sum = [&](Field field) {
        return std::accumulate(rows.begin() + 1, rows.end(), qint64(0),
                               [&](qint64 before, const tables::Row& row) { return before + row.whole(field); });
    };
    EXPECT_EQ(sum(DAYS_), 30);
    EXPECT_EQ(sum(GAMED_), 3000);
    EXPECT_EQ(sum(MIS1D_), 6000);
}

TEST(AccountRules, ReadingsOfADayStandAsInTheTable)
{
    AccountFolder folder;
    const auto second = folder.add("00001", firstDay.addDays(2), 3), first = folder.add("00001", firstDay, 1),
               other = folder.add("00002", firstDay, 9), third = folder.add("00001", firstDay.addDays(2), 4);
    const tables::Table table = folder.open();
    std::vector<tables::RecordNumber> records;
    for (const tables::Row& row : readingsOf(table, u"00001"_s))
        records.push_back(row.record());
    EXPECT_EQ(records, (std::vector{first, second, third}));
    tables::Row added = table.blank();
    added.set(DAT1_, firstDay.addDays(2));
    EXPECT_LT(placeOf(table.row(third)), placeOf(added));
    EXPECT_LT(placeOf(table.row(first)), placeOf(table.row(other)));
}

TEST(AccountRules, UnfilledAreNewReadingsWithoutCountersBehindOneThatHasThem)
{
    struct Reading {
        QStringView kind;
        Field counter = {};
        qint64 value = 0;
    };
    const struct {
        std::vector<Reading> readings;
        std::vector<size_t> unfilled;
    } accounts[] = {
        {{{u"INIT", ULAZ1_, 5000}, {u"Play"}, {u"Play"}, {u"Play", ULAZ1_, 6000}, {u"Play"}}, {1, 2, 4}},
        {{{u"Play", ULAZ1_, 5000}, {u"PLAY"}, {u"Play"}}, {}}, // a picked kind means its zeros
        {{{u"Play", ULAZ1_, 5000}, {u"CMC "}, {u"Play"}, {u"Play", ULAZ1_, 10}, {u"Play"}}, {4}},
        {{{u"Play"}, {u"Play"}, {u"Play", IZLA1_, 1}, {u""}, {u"play"}, {u"Play 2"}}, {}}, // a machine that begins at 0
        {{{u"Play", IZLA4_, 5}, {u"Play", MISTERY1_, 1}, {u"Play"}}, {2}}, // one counter of any group is enough
    };
    for (const auto& account : accounts) {
        tables::Table table = tables::Table::inMemory(APT);
        std::vector<tables::Row> rows;
        for (const Reading& reading : account.readings) {
            tables::Row& row = rows.emplace_back(table.blank());
            row.set(OPIS_, reading.kind);
            if (reading.value != 0) {
                EXPECT_TRUE(row.setWhole(reading.counter, reading.value));
            }
            EXPECT_TRUE(table.append(row));
            const auto last = std::ranges::find(account.unfilled, rows.size() - 1);
            EXPECT_EQ(lastCounted(table, table.recordOrder()) != rows.size(), last != account.unfilled.end())
                << rows.size();
        }
        EXPECT_EQ(unfilledReadings(rows), account.unfilled) << &account - accounts;
    }
}
