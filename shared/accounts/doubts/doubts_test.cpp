#include "shared/accounts/doubts/doubts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/items_for_tests.h"
#include "shared/accounts/steps/recalculation.h"
#include "testing/typed_reading.h"

#include <QRegularExpression>

using namespace accounts;
using namespace database;
using tables::Row;

namespace {

struct Reading {
    int day = 0; // of the first month; 0 = none
    QStringView operation = {};
    qint64 in = 0, out = 0;
    int month = 3;
    int percentage = 10;
    QStringView company = u"A";
    int left = 0; // the day of a transfer to the history
};

// BET and WIN count as much as IN and OUT.
void typeCounters(Row& row, qint64 in, qint64 out)
{
    EXPECT_TRUE(row.setWhole(ULAZ1_, in) && row.setWhole(IZLA1_, out) && row.setWhole(ULAZ3_, in)
                && row.setWhole(IZLA3_, out));
}

std::vector<Row> accountOf(const std::vector<Reading>& readings)
{
    const tables::Table table = tables::Table::inMemory(APT);
    std::vector<Row> rows;
    for (const Reading& of : readings) {
        Row row(table.blank().structure(), tables::RecordNumber(rows.size() + 1), table.blank().bytes());
        row.set(DAT1_, of.day ? firstDay.addDays(of.day - 1) : QDate());
        row.set(OPIS_, of.operation);
        row.set(VEZA_, of.company);
        row.set(DAT3_, of.left ? firstDay.addDays(of.left - 1) : QDate());
        typeCounters(row, of.in, of.out);
        EXPECT_TRUE(row.setWhole(MESEC_, of.month) && row.setWhole(PROC0_, of.percentage));
        rows.push_back(row);
    }
    std::ranges::sort(rows, {}, placeOf);
    calculateAll(rows);
    return rows;
}

QString nameOf(Doubt::Kind kind)
{
    switch (kind) {
    case Doubt::Date: return u"date"_s;
    case Doubt::Damaged: return u"damaged"_s;
    case Doubt::Life: return u"life"_s;
    case Doubt::Start: return u"start"_s;
    case Doubt::Lower: return u"lower"_s;
    case Doubt::Jump: return u"jump"_s;
    case Doubt::Company: return u"company"_s;
    case Doubt::NoCounters: return u"no counters"_s;
    case Doubt::Unbilled: return u"unbilled"_s;
    case Doubt::Month: return u"month"_s;
    case Doubt::Percentages: return u"percentages"_s;
    case Doubt::Profit: return u"profit"_s;
    }
    return {};
}

QString found(std::span<const Row> account, bool onlyRecent = true)
{
    QStringList all;
    for (const Doubt& doubt : doubtsOf(account, firstDay.addDays(30)))
        if (doubt.isRecent || !onlyRecent)
            all += u"%1 %2"_s.arg(doubt.place + 1).arg(nameOf(doubt.kind));
    return all.join(u", ");
}

constexpr Reading start{1, u"ZERO", 5000, 2000, 0, 0}, first{5, u"Play", 6000, 2400}, next{9, u"Play", 6500, 2600};

} // namespace

TEST(Doubts, ASoundAccountSaysNothing)
{
    const std::vector<Reading> accounts[] = {
        {start, first, next},
        {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 500, 200}},
        {start, first, {5, u"CMF", 0, 0, 0, 0}, {5, u"TEST", 100, 30, 0, 0}, {9, u"Play", 500, 200}},
        {start, first, {6, u"ZERO", 70, 30, 0, 0}, {9, u"Play", 500, 200}}, // a replaced meter
        {start, {5, u"====", 6000, 2400, 3, 10, u"A", 5}, {9, u"Play", 6500, 2600, 3, 5, u"B"}},
        {start,
         {5, u"====", 6000, 2400, 3, 10, u"A", 5},
         {5, u"ZERO", 6000, 2400, 0, 0, u"B"},
         {9, u"Play", 6500, 2600, 3, 5, u"B"}},
        {start,
         {5, u"====", 6000, 2400, 3, 10, u"A", 5},
         {5, u"====", 6500, 2600, 3, 10, u"B", 6}}, // gone twice that day
        {start,                                     // it moves and gets another board there, and soon one more
         {5, u"====", 6000, 2400, 3, 10, u"A", 5},
         {5, u"ZERO", 71'000, 50'000, 0, 0, u"B"},
         {9, u"Play", 71'500, 50'250, 3, 5, u"B"},
         {9, u"ZERO", 6700, 2700, 0, 0, u"B"},
         {13, u"Play", 7200, 2900, 3, 5, u"B"}},
        {start, // another board on the day of its first reading there
         {5, u"====", 6000, 2400, 3, 10, u"A", 5},
         {9, u"Play", 6500, 2600, 3, 5, u"B"},
         {9, u"ZERO", 300, 100, 0, 0, u"B"}},
        {start, // a clear memory that was entered after the move
         {5, u"====", 6000, 2400, 3, 10, u"A", 15},
         {5, u"CMC", 0, 0, 0, 0},
         {14, u"====", 900, 350, 3, 10, u"A", 15},
         {20, u"Play", 1400, 550, 3, 5, u"B"}},
        {{1, u"ZERO", 0, 0, 0, 0}, {5, u"Play", 900, 400}},                           // a new machine
        {{1, u"ZERO", 0, 0, 0, 0}, {5, u"Play", 0, 0, 0, 0}, {5, u"Play", 900, 400}}, // New, and New again
        {{1, u"Play", 0, 0, 0, 0}, {5, u"Play", 900, 400}},
        {{1, u"ZERO", 0, 0, 0, 0}, {5, u"Play", 900, 400}, {5, u"CMC", 0, 0, 0, 0}, {9, u"Play", 950, 420}},
        {start, first, {6, u"PLAY", 0, 0}, {9, u"Play", 500, 200}},
        {{1, u"INIT", 5000, 2000, 0, 0}, {2, u"TEST", 5100, 2050, 0, 0}, {9, u"Play", 6000, 2400}},
        {start, {5, u"Play", 6000, 2400, 0}, {9, u"Play", 6500, 2600, 0}}, // a firm that bills without months
        {start, {5, u"GAME", 6000, 2400, 0}, {9, u"GAME", 6500, 2600, 0}, {15, u"Play", 6900, 2700}}, // and no longer
        {start, first, {5, u"ZERO", 6030, 2410, 0, 0}, {9, u"Play", 6500, 2600}}, // tried out where it stands now
        {start, {4, u"Play", 6000, 2400, 2}, {8, u"Play", 6500, 2600}, {31, u"Play", 6900, 2700}}, // read twice a month
        {start, first, next, {15, u"Play", 8500, 2900, 3, 20}}, // a good month, a new contract
        {start, {2, u"Play", 6000, 2400, 2}, {8, u"Play", 6500, 2600, 2}, {31, u"Play", 6900, 2700}},
    };
    for (const auto& account : accounts)
        EXPECT_EQ(found(accountOf(account), false), QString()) << "account " << &account - accounts;

    std::vector<Row> withoutEarlyYears = accountOf({start, first, next});
    withoutEarlyYears.erase(withoutEarlyYears.begin());
    EXPECT_EQ(found(withoutEarlyYears, false), QString());
}

TEST(Doubts, EachSlipIsNamed)
{
    const struct {
        const char* doubts;
        std::vector<Reading> account;
    } cases[] = {
        {"1 date", {{0, u"Play", 4000, 1000}, start, first}},
        {"3 date", {start, first, {40, u"Play", 6500, 2600, 4}}},
        {"2 date",
         {{-390, u"ZERO", 0, 0, 0, 0}, {-380, u"Play", 900, 400, 2}, {9, u"Play", 1800, 800}}}, // last year typed
        {"3 date, 3 lower, 4 unbilled", // or on one that has got another board since
         {{-700, u"ZERO", 0, 0, 0, 0},
          {-390, u"Play", 9000, 4000, 1},
          {-200, u"ZERO", 0, 0, 0, 0},
          {-3, u"Play", 900, 400, 2},
          {-385, u"Play", 1500, 700, 1}}},
        {"4 date", // the same on a machine that is cleared each month
         {{-700, u"ZERO", 0, 0, 0, 0},
          {-395, u"Play", 900, 400, 1},
          {-395, u"CMC", 0, 0, 0, 0},
          {-3, u"Play", 850, 400, 2},
          {-3, u"CMC", 0, 0, 0, 0},
          {-391, u"Play", 800, 350, 1},
          {-391, u"CMC", 0, 0, 0, 0}}},
        {"3 no counters", {start, first, {9, u"Play"}}},
        {"5 lower, 4 no counters",
         {start, first, {5, u"CMC", 0, 0, 0, 0}, {9, u"Play", 0, 0, 0, 0}, {9, u"CMC", 0, 0, 0, 0}}},
        {"1 start", {{1, u"Play", 5000, 2000}, first}},
        {"2 start", {{1, u"Play", 0, 0}, {1, u"Play", 5000, 2000}, first}}, // New, and New again
        {"3 lower", {start, first, {9, u"Play", 5500, 2600}}},
        {"3 lower", {start, first, {9, u"Play", 6500, 0}}},
        {"3 lower", {start, first, {9, u"CMC", 300, 100}}},
        {"3 lower", {start, first, {9, u"CMH", 90000, 70000}}},                                    // another board
        {"4 lower", {start, first, {5, u"CMC", 0, 0}, {6, u"CMC", 0, 0}, {9, u"Play", 300, 200}}}, // a wrong date
        {"5 lower", {start, first, {5, u"CMC", 0, 0}, {5, u"ZERO", 0, 0}, {12, u"CMC", 0, 0}}},    // never read between
        {"4 lower", {start, first, {5, u"CMC", 0, 0}, {12, u"ZERO", 0, 0}}},
        {"1 lower", {{1, u"CMC", 0, 0, 0}, {9, u"ZERO", 5000, 2000, 0}, {15, u"Play", 6000, 2400}}}, // of another year
        {"3 lower", // it left with more
         {start, {5, u"====", 6000, 2400, 3, 10, u"A", 5}, {5, u"ZERO", 5600, 2400, 0, 0, u"B"}}},
        {"3 lower", // or with less
         {start, {5, u"====", 6000, 2400, 3, 10, u"A", 5}, {5, u"ZERO", 6900, 2400, 0, 0, u"B"}}},
        {"4 lower", // and began there before its first reading
         {start, {5, u"====", 6000, 2400, 3, 10, u"A", 5}, {9, u"Play", 6500, 2600}, {12, u"ZERO", 6000, 2400, 0, 0}}},
        {"3 jump", {start, first, {9, u"Play", 65000, 2600}}},
        {"2 jump, 3 unbilled",
         {start, {5, u"Play", 6000, 4400}, {9, u"ZERO", 90'000, 60'000, 0, 0}}}, // and another board behind it
        {"4 jump",                                                               // the last month's counters again
         {{1, u"ZERO", 0, 0, 0, 0}, {5, u"Play", 900, 400}, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 900, 400}}},
        {"11 jump", // its memory is cleared each time
         {{1, u"ZERO", 0, 0, 0, 0},
          {3, u"Play", 900, 400, 2},
          {3, u"CMC", 0, 0, 0, 0},
          {6, u"Play", 800, 300, 2},
          {6, u"CMC", 0, 0, 0, 0},
          {9, u"Play", 850, 400, 2},
          {9, u"CMC", 0, 0, 0, 0},
          {12, u"Play", 800, 350, 2},
          {12, u"CMC", 0, 0, 0, 0},
          {15, u"Play", 820, 400, 2},
          {18, u"Play", 900, 420}}},
        {"5 jump", // never cleared, and start counters of the next company behind that
         {start, first, {5, u"CMC", 0, 0, 0, 0}, {5, u"ZERO", 0, 0, 0, 0}, {9, u"Play", 6500, 2600}}},
        {"4 jump", {start, first, {6, u"CMC", 0, 0}, next}},
        {"5 jump", {start, first, {6, u"CMC", 0, 0}, {6, u"PLAY", 0, 0, 0}, next}}, // and New once too often
        {"7 jump", // another board, and nobody has entered its ZERO
         {start,
          first,
          next,
          {13, u"Play", 7000, 2800},
          {17, u"Play", 7500, 3000},
          {21, u"Play", 8000, 3200},
          {25, u"Play", 17'000, 6900},
          {29, u"Play", 17'500, 7100}}},
        {"4 jump", {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 2000, 0}}}, // OUT left out
        {"4 jump", {start, first, {6, u"CMC", 0, 0, 0, 0}, {10, u"Play", 0, 900}, {12, u"Play", 4000, 1700}}},
        {"4 no counters", // left with Esc, and then the month's clear memory
         {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 0, 0, 3, 0}, {9, u"CMC", 0, 0, 0, 0}}},
        {"4 jump", {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 700, 700}}}, // one of the two typed as both
        {"3 no counters", {start, first, {6, u"TEST", 0, 0, 0, 0}, {6, u"CMC", 0, 0, 0, 0}}},
        {"4 jump", {start, first, {6, u"ZERO", 0, 0, 0, 0}, {9, u"Play", 2500, 1000}}}, // another board's, left empty
        {"5 jump", // another machine's memory was cleared, and this one is young
         {{1, u"ZERO", 0, 0, 0, 0},
          {5, u"Play", 900, 400},
          {9, u"Play", 1800, 800},
          {9, u"CMC", 0, 0},
          {12, u"Play", 2700, 1200}}},
        {"3 company", {start, first, {9, u"Play", 6500, 2600, 3, 10, u"B"}}},
        {"3 company", // read before the next company's start counters
         {start,
          {5, u"====", 6000, 2400, 3, 10, u"A", 5},
          {9, u"Play", 6500, 2600, 3, 10, u"B"},
          {9, u"ZERO", 300, 100, 0, 0, u"B"}}},
        {"3 month", {start, first, {9, u"Play", 6500, 2600, 0}}},
        {"2 month", {start, {5, u"Play", 6000, 2400, 0}, next}},
        {"2 month", {start, {15, u"Play", 6000, 2400, 2}, {31, u"Play", 6500, 2600}}}, // began after that month
        {"3 month, 4 month", {start, first, {9, u"Play", 6500, 2600, 0}, {15, u"Play", 6900, 2700, 0}}},
        {"3 month", {start, first, {9, u"Play", 6500, 2600, 33}}},
        {"4 month", {start, first, next, {15, u"Play", 6900, 2700, 2}}},
        // Billed by its dates, and read a month later than this one says.
        {"3 month", {start, {15, u"Play", 6000, 2400, 0}, {16, u"Play", 7000, 2800, 0}}},
        // Read before it moves, for a month that has its bill.
        {"3 month", {start, {2, u"Play", 6000, 2400, 2}, {16, u"Play", 6500, 2600, 2}, {31, u"Play", 6900, 2700}}},
        {"4 unbilled", {start, first, next, {15, u"ZERO", 7000, 2800}}},
        {"4 unbilled", {start, first, next, {15, u"TEST", 7000, 2800}}},
        {"4 unbilled", {start, first, next, {15, u"TEST", 12'500, 5000}}}, // the first full month
        {"5 jump",                                                         // another machine's ZERO
         {start, first, next, {9, u"ZERO", 5600, 2250}, {13, u"Play", 7100, 2850}}},
        {"3 unbilled", {start, first, {9, u"ZERO", 0, 0, 0, 0}}}, // another board, and the old one was not read
        {"3 unbilled",                                            // the same, and the next place has its last one too
         {start,
          {5, u"Play", 6000, 2400, 3, 10, u"A", 9},
          {9, u"Play", 6500, 2600, 3, 10, u"A", 19},
          {9, u"Play", 6500, 2600},
          {19, u"Play", 7000, 2800, 3, 10, u"A", 19}}},
        {"3 unbilled", // the last one of its place, entered anew behind the next place's start
         {start, {7, u"Play", 6000, 2400, 3, 10, u"A", 9}, {9, u"ZERO", 6500, 2600, 0, 0}, {9, u"Play", 6500, 2600}}},
        {"3 unbilled", // the reading of the day when it left was deleted
         {start, {5, u"====", 6000, 2400, 3, 10, u"A", 9}, {9, u"ZERO", 70, 30, 0, 0}}},
        {"1 lower", {{1, u"ZERO", 0, 2000, 0, 0}}},                         // nothing is paid out of nothing
        {"4 lower", {start, first, next, {9, u"ZERO", 933, 87'000, 0, 0}}}, // and hardly more than was played
        {"6 jump", // a digit was left out of another board's ZERO
         {start,
          first,
          next,
          {13, u"Play", 7100, 2850},
          {13, u"ZERO", 90'000, 40'000, 0, 0},
          {17, u"Play", 90'600, 41'240}}},
        {"2 percentages", {start, {5, u"Play", 6000, 2400, 3, 0}, next}},
        {"3 percentages", {start, {5, u"====", 6000, 2400, 3, 10, u"A", 5}, {9, u"Play", 6500, 2600, 3, 0, u"B"}}},
        {"3 percentages", // the former company's last reading, or its percentages
         {start,
          {5, u"====", 6000, 2400, 3, 10, u"A", 5},
          {9, u"Play", 6500, 2600, 3, 10, u"B"},
          {13, u"Play", 6900, 2700, 3, 5, u"B"}}},
        {"4 percentages", // also behind a clear memory
         {start,
          {5, u"====", 6000, 2400, 3, 10, u"A", 5},
          {5, u"CMC", 0, 0, 0, 0, u"A", 5},
          {9, u"Play", 500, 200, 3, 10, u"B"},
          {13, u"Play", 900, 350, 3, 5, u"B"}}},
        {"2 percentages", {{1, u"ZERO", 5000, 2000, 0}, {5, u"Play", 6000, 2400, 3, 0}}}, // the contract stands there
        {"4 percentages", {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 500, 200, 3, 0}}},
        {"3 percentages", {start, first, {9, u"Play", 6500, 2600, 3, 1}}},
        {"3 percentages", {start, first, {9, u"Play", 6500, 2600, 3, 100}}},
        {"3 percentages", {start, first, {9, u"Play", 6500, 2600, 3, 0}, {15, u"Play", 6900, 2700, 3, 0}}},
        {"3 percentages", {start, first, {9, u"Play", 6500, 2600, 3, 30}, {15, u"Play", 6900, 2700}}}, // for once
    };
    QString named;
    for (const auto& each : cases) {
        const QString doubts = found(accountOf(each.account));
        EXPECT_EQ(doubts.toStdString(), each.doubts);
        named += doubts + u", "_s;
    }

    std::vector<Row> account = accountOf({start, first, next});
    account[1].setStored(ULAZ1_, "60o0");
    EXPECT_EQ(found(account), u"2 damaged"_s);
    named += found(account) + u", "_s;
    account[1].setStored(ULAZ1_, "92000000000000000"); // more digits than a meter has
    EXPECT_TRUE(found(account).contains(u"3 lower"_s)) << found(account).toStdString();
    EXPECT_TRUE(account[1].setWhole(ULAZ1_, 6300));
    EXPECT_EQ(found(account), u"2 profit, 3 profit"_s);
    // Of the third one nothing is wrong but what it is counted from.
    EXPECT_TRUE(doubtsOf(account, firstDay.addDays(30)).back().english.contains(u"IN 6300, OUT 2400 of "_s));
    named += found(account);
    // A month that was agreed otherwise stands for long: it must not hide that money is on two bills.
    EXPECT_TRUE(account[2].setWhole(MESEC_, 9));
    EXPECT_EQ(found(account), u"2 profit, 3 profit, 3 month"_s);
    EXPECT_TRUE(account[2].setWhole(MESEC_, 3));
    // Who mistypes a reading and corrects the one above it: following its own line would hide that for good.
    std::vector<Row> corrected = accountOf({start, first, next, {15, u"Play", 690, 2700}});
    EXPECT_TRUE(corrected[1].setWhole(ULAZ1_, 6300));
    EXPECT_EQ(found(corrected), u"2 profit, 3 profit, 4 lower"_s);
    // Who mistypes a reading and deletes the one above it: a correction would hide that for good.
    for (const bool isCleared : {false, true}) {
        std::vector<Row> lacking = isCleared
                                       ? accountOf({start, first, {5, u"CMC", 0, 0}, {9, u"Play", 6400, 260}})
                                       : accountOf({start, first, {6, u"Play", 6200, 2500}, {9, u"Play", 6500, 260}});
        lacking.erase(lacking.begin() + 2);
        EXPECT_EQ(found(lacking), u"3 profit, 3 lower"_s);
        EXPECT_EQ(doubtsOf(lacking, firstDay.addDays(30)).front().english.contains(u"CMC"_s), isCleared);
        named += found(lacking);
    }
    // A clear memory that got a date before what was read until then.
    std::vector<Row> cleared = accountOf({start, first, next, {15, u"Play", 6900, 2700}});
    cleared.insert(cleared.begin() + 2, accountOf({start, first, {6, u"CMC", 0, 0, 0, 0}}).back());
    EXPECT_EQ(found(cleared), u"4 profit, 4 jump"_s);
    EXPECT_TRUE(doubtsOf(cleared, firstDay.addDays(30)).front().english.contains(u"CMC was on "_s));
    account[0].set(OPIS_, u"PLAY"); // CALCULATION would bring the whole life
    EXPECT_EQ(found(account), u"1 life, 2 profit, 3 profit"_s);
    named += found(account);
    for (int kind = 0; kind <= Doubt::Percentages; ++kind)
        EXPECT_TRUE(named.contains(nameOf(Doubt::Kind(kind))))
            << "no slip here is " << nameOf(Doubt::Kind(kind)).toStdString();
}

TEST(Doubts, WhatNobodyCorrectsAnyMoreIsShownOnlyToWhoAsks)
{
    std::vector<Reading> readings{
        start, first, {9, u"Play", 5500, 2600}, {15, u"Play", 7000, 2700}, {16, u"Play", 7100, 2700}};
    EXPECT_EQ(found(accountOf(readings)), u"3 lower"_s);
    readings.push_back({17, u"Play", 7200, 2700});
    readings.push_back({18, u"Play", 7300, 2700});
    EXPECT_EQ(found(accountOf(readings)), QString());
    EXPECT_EQ(found(accountOf(readings), false), u"3 lower"_s);
    // Entered last, with a date of long ago.
    readings.push_back({4, u"Play", 7400, 2700});
    EXPECT_EQ(found(accountOf(readings)), u"3 lower"_s);
    // CALCULATION would bring its profit again in the next reading.
    EXPECT_EQ(
        found(accountOf({start, {0, u"Play", 6000, 2400}, next, {15, u"Play", 7000, 2700}, {16, u"Play", 7100, 2700}})),
        u"1 date"_s);
}

namespace {

// Does what a line of a doubt says: "... NEW, EDIT, date 04.03.2014, Alt+A, ZERO, and the counters that it began with."
void follow(AccountWorkCopy& account, tables::RecordNumber doubtful, const QString& line, qint64 began)
{
    static const QRegularExpression steps(u"(NEW|EDIT|DELETE)((?!, then )[^.]|[.](?=[0-9]))*"_s);
    const QDate today = firstDay.addDays(30);
    for (const QRegularExpressionMatch& step : steps.globalMatch(line)) {
        const QStringList words = step.captured().split(u", "_s);
        const auto type = [&](Row& row) {
            for (const QString& word : words.sliced(1)) {
                const QString last = word.section(u' ', -1);
                if (word.startsWith(u"date "))
                    row.set(DAT1_, QDate::fromString(last, u"dd.MM.yyyy"_s));
                else if (word.startsWith(u"IN "))
                    EXPECT_TRUE(row.setWhole(ULAZ1_, last.toInt()));
                else if (word.startsWith(u"OUT "))
                    EXPECT_TRUE(row.setWhole(IZLA1_, last.toInt()));
                else if (word.endsWith(u"began with") || word == u"and its counters")
                    typeCounters(row, began, began);
                else if (word == u"and its other counters")
                    typeCounters(row, row.whole(ULAZ1_), row.whole(IZLA1_));
                else if (word.startsWith(u"choose ") || word.startsWith(u"company "))
                    row.set(VEZA_, last);
                else if (word != u"EDIT" && !word.startsWith(u"Alt+") && word != u"or 0")
                    row.set(OPIS_, word);
            }
        };
        if (words[0] == u"NEW") {
            EXPECT_TRUE(addReading(account, {.company = u"B"_s, .time = today.startOfDay()}, type));
        } else if (words[0] == u"EDIT") {
            tables::RecordNumber edited = doubtful;
            while (line.contains(u"below it")
                   && !line.contains(account.items().row(edited).text(OPIS_).trimmed() + u" below it"_s))
                ++edited;
            EXPECT_TRUE(typeReading(account, edited, type));
        } else if (words[0].endsWith(u"anew: NEW")) {
            const Row was = account.account().readings[size_t(doubtful - 1)];
            EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(doubtful)));
            EXPECT_TRUE(addReading(account, {.company = u"B"_s, .time = today.startOfDay()}, [&](Row& row) {
                typeCounters(row, was.whole(ULAZ1_), was.whole(IZLA1_));
                type(row);
            }));
        } else { // "DELETE the CMC above" or "... of 05.03.2014"
            const std::vector<Row> readings = account.account().readings;
            const auto named = std::ranges::find_if(readings, [&](const Row& row) {
                const QString operation = row.text(OPIS_).trimmed(), day = text::dateText(row.date(DAT1_));
                return words[0].endsWith(operation + u" of "_s + day) || line.contains(operation + u" not on "_s + day);
            });
            const bool isAbove = words[0].endsWith(u" above"_s) || line.contains(u" not before"_s);
            const auto deleted = named == readings.end() ? doubtful - (isAbove ? 1 : 0)
                                                         : tables::RecordNumber(named - readings.begin() + 1);
            EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(deleted)));
        }
    }
}

} // namespace

// Whoever does what one of the lines says, and nothing else, has the right money, and no doubt is left.
TEST(Doubts, WhoFollowsTheAdviceHasTheRightMoney)
{
    constexpr auto reading = [](int day, QStringView operation, qint64 in, qint64 out, QStringView company = u"B") {
        return Reading{day, operation, in, out, 3, 0, company};
    };
    const Reading begin = reading(1, u"ZERO", 5000, 2000), before = reading(5, u"Play", 6000, 2400),
                  locked{9, u"ZERO", 6500, 2600, 3, 0, u"B", 9};
    const struct {
        const char* name;
        std::vector<Reading> account;
        Doubt::Kind kind;
        int line; // of the advice
        qint64 sum;
        qint64 began = 0;
        tables::RecordNumber deleted = 0; // by mistake
    } cases[] = {
        {"start counters", {reading(1, u"Play", 5000, 2000), before}, Doubt::Start, 2, 600},
        {"began at 0", {reading(5, u"Play", 900, 400)}, Doubt::Start, 3, 500},
        {"memory cleared",
         {begin, before, reading(9, u"Play", 300, 100), reading(10, u"Play", 500, 200)},
         Doubt::Lower,
         2,
         900},
        {"another meter", {begin, before, reading(9, u"Play", 300, 100)}, Doubt::Lower, 2, 800, 50},
        {"cleared before it, and entered behind it",
         {begin, before, reading(9, u"Play", 300, 100), reading(10, u"CMC", 0, 0), reading(15, u"Play", 500, 200)},
         Doubt::Lower,
         4,
         900},
        {"the ZERO of another board behind its first reading",
         {begin, before, reading(7, u"Play", 6300, 2500), reading(12, u"Play", 12'000, 5000),
          reading(15, u"Play", 12'300, 5100), reading(16, u"ZERO", 11'000, 4500)},
         Doubt::Jump,
         4,
         1500},
        {"the same on one day",
         {begin, before, reading(5, u"Play", 300, 100), reading(10, u"Play", 500, 200)},
         Doubt::Lower,
         2,
         900},
        {"and it was read once more",
         {begin, before, reading(5, u"Play", 300, 100), reading(5, u"Play", 500, 200)},
         Doubt::Lower,
         2,
         900},
        {"the old board, read behind the ZERO of the new one",
         {begin, before, reading(8, u"ZERO", 90'000, 64'000), reading(8, u"Play", 6500, 2600)},
         Doubt::Lower,
         2,
         900},
        {"the last reading before a clear memory that had another date",
         {begin, before, reading(5, u"CMC", 0, 0), reading(29, u"Play", 6500, 2600), reading(30, u"Play", 500, 200)},
         Doubt::Lower,
         2,
         1200},
        {"another board", {begin, before, reading(8, u"CMH", 300, 100)}, Doubt::Lower, 2, 600},
        {"no clear memory at all",
         {begin, before, reading(6, u"CMC", 0, 0), reading(9, u"Play", 6500, 2600)},
         Doubt::Jump,
         2,
         900},
        {"the old state behind the clear memory of its day",
         {reading(1, u"ZERO", 0, 0), reading(5, u"Play", 600, 200), reading(8, u"CMC", 0, 0),
          reading(8, u"Play", 900, 300)},
         Doubt::Jump,
         2,
         600},
        {"over the last digit",
         {reading(1, u"ZERO", 9'998'000, 5000), reading(5, u"Play", 9'999'000, 5400), reading(9, u"Play", 500, 5500)},
         Doubt::Lower,
         2,
         2000},
        {"a short meter",
         {reading(1, u"ZERO", 70'000, 40'000), reading(5, u"Play", 74'000, 42'000),
          reading(9, u"Play", 26'000, 80'000)},
         Doubt::Lower,
         2,
         16000},
        {"a reading that got ZERO", {begin, before, reading(9, u"ZERO", 6500, 2600)}, Doubt::Unbilled, 1, 900},
        {"and was locked", {begin, before, locked}, Doubt::Unbilled, 1, 900},
        {"what the former company owes, whatever board stands here now",
         {reading(1, u"ZERO", 5000, 5000, u"A"), reading(5, u"Play", 6000, 5900, u"A"),
          reading(10, u"ZERO", 6700, 6650)},
         Doubt::Unbilled,
         1,
         0,
         6500},
        {"what the new company owes",
         {reading(1, u"ZERO", 5000, 2000, u"A"),
          {5, u"====", 6000, 2400, 3, 0, u"A", 5},
          reading(10, u"ZERO", 6500, 2600)},
         Doubt::Unbilled,
         2,
         900},
        {"the new company pays",
         {reading(1, u"ZERO", 5000, 2000, u"A"), reading(5, u"Play", 6000, 2400, u"A"),
          reading(9, u"Play", 6500, 2600)},
         Doubt::Company,
         3,
         900},
        {"the same on one day",
         {reading(1, u"ZERO", 5000, 2000, u"A"), reading(9, u"Play", 6000, 2400, u"A"),
          reading(9, u"Play", 6500, 2600)},
         Doubt::Company,
         3,
         900},
        {"the same on the day of its move",
         {reading(1, u"ZERO", 5000, 2000, u"A"),
          {5, u"====", 6000, 2400, 3, 0, u"A", 5},
          reading(5, u"Play", 6500, 2600)},
         Doubt::Company,
         3,
         600},
        {"the last reading before it left was deleted",
         {reading(1, u"ZERO", 5000, 5000), {5, u"====", 6000, 6000, 3, 0, u"B", 9}, reading(9, u"ZERO", 70, 30)},
         Doubt::Unbilled,
         1,
         0,
         6500},
        {"the next company's start counters before the last reading",
         {reading(1, u"ZERO", 5000, 2000, u"A"), reading(5, u"Play", 6000, 2400, u"A"), reading(7, u"ZERO", 6500, 2600),
          reading(7, u"Play", 6500, 2600, u"A")},
         Doubt::Company,
         2,
         900},
        {"entered there by mistake, and the machine never moved",
         {reading(1, u"ZERO", 5000, 2000, u"A"), reading(5, u"Play", 6000, 2400, u"A"), reading(7, u"ZERO", 6000, 2400),
          reading(9, u"Play", 6500, 2600, u"A")},
         Doubt::Company,
         2,
         900},
        {"the clear memory of a day before its reading",
         {reading(1, u"ZERO", 0, 0), reading(5, u"Play", 600, 200), reading(5, u"CMC", 0, 0), reading(9, u"CMC", 0, 0),
          reading(9, u"Play", 500, 150), reading(15, u"Play", 550, 200)},
         Doubt::Lower,
         2,
         1100},
        {"one clear memory forgotten of many",
         {reading(1, u"ZERO", 0, 0), reading(5, u"Play", 600, 200), reading(5, u"CMC", 0, 0),
          reading(9, u"Play", 700, 250), reading(9, u"CMC", 0, 0), reading(13, u"Play", 800, 300),
          reading(17, u"Play", 500, 150)},
         Doubt::Lower,
         2,
         1700},
        {"a clear memory without its last reading",
         {reading(1, u"ZERO", 5000, 5000), reading(5, u"Play", 6000, 6000), reading(10, u"CMC", 0, 0),
          reading(15, u"Play", 500, 400)},
         Doubt::Unbilled,
         2,
         100,
         7000},
        {"a reading entered as a clear memory",
         {reading(1, u"ZERO", 5000, 5000), reading(5, u"Play", 6000, 5900), reading(10, u"CMC", 0, 0)},
         Doubt::Unbilled,
         1,
         0,
         7000},
        {"another board's ZERO deleted by mistake",
         {begin, before, reading(5, u"ZERO", 9000, 3800), reading(9, u"Play", 9500, 4000)},
         Doubt::Profit,
         1,
         900,
         0,
         3},
        {"a clear memory of the day itself",
         {begin, before, reading(9, u"CMC", 0, 0), reading(9, u"Play", 9500, 4000)},
         Doubt::Profit,
         1,
         6100,
         0,
         3},
        {"the same behind a clear memory",
         {begin, before, reading(5, u"CMC", 0, 0), reading(5, u"ZERO", 9000, 3800), reading(9, u"Play", 9500, 4000)},
         Doubt::Profit,
         1,
         900,
         0,
         4},
        {"the wrong reading deleted",
         {reading(1, u"ZERO", 5000, 5100), reading(5, u"Play", 6000, 6000), reading(9, u"Play", 7000, 6500)},
         Doubt::Profit,
         1,
         600,
         6000,
         2},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const AccountFolder folder;
        tables::Table items = folder.open();
        for (Row row : accountOf(each.account)) {
            row.set(ROBS_, u"00012");
            Row added = items.blank();
            added.copyFrom(row);
            ASSERT_TRUE(items.append(added));
        }
        ASSERT_TRUE(items.close());
        AccountWorkCopy account({.folder = folder.path(), .machine = u"00012"_s});
        const auto doubts = [&] { return doubtsOf(account.account().readings, firstDay.addDays(30)); };
        if (each.deleted != 0)
            ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(each.deleted)));
        ASSERT_EQ(doubts().size(), 1U);
        EXPECT_EQ(doubts().front().kind, each.kind);
        for (int steps = 0; steps < 2 && !doubts().empty() && doubts().front().kind == each.kind; ++steps) {
            const Doubt doubt = doubts().front();
            follow(account, tables::RecordNumber(doubt.place + 1), doubt.english.section(u';', each.line, each.line),
                   each.began);
        }
        for (const Doubt& left : doubts()) // the month of what was entered anew
            EXPECT_TRUE(left.kind == Doubt::Profit || left.kind == Doubt::Month) << left.english.toStdString();
        EXPECT_TRUE(OBRACUNAJ_RACUN(account));
        for (const Doubt& left : doubts())
            EXPECT_EQ(left.kind, Doubt::Month) << left.english.toStdString();
        EXPECT_EQ(profitSumsOf(account)[ElectronicInOut], each.sum * 100);
        EXPECT_EQ(profitSumsOf(account)[ElectronicBetWin], each.sum * 100);
    }
}
