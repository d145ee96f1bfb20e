#include "shared/accounts/doubts.h"

#include "platform/text/literals.h"
#include "shared/accounts/account_rules.h"
#include "shared/accounts/items_for_tests.h"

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
        EXPECT_TRUE(row.setWhole(ULAZ1_, of.in) && row.setWhole(IZLA1_, of.out) && row.setWhole(MESEC_, of.month)
                    && row.setWhole(PROC0_, of.percentage));
        rows.push_back(row);
    }
    std::ranges::sort(rows, {}, placeOf);
    calculateAll(rows);
    return rows;
}

QString found(std::span<const Row> account, bool onlyRecent = true)
{
    constexpr QStringView names[] = {u"date",    u"no counters", u"start",       u"lower", u"high again",
                                     u"company", u"month",       u"percentages", u"profit"};
    QStringList all;
    for (const Doubt& doubt : doubtsOf(account, firstDay.addDays(30)))
        if (doubt.isRecent || !onlyRecent)
            all += u"%1 %2"_s.arg(doubt.place + 1).arg(names[doubt.kind]);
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
         {9, u"Play", 6500, 2600, 3, 0, u"B"}},
        {{1, u"ZERO", 0, 0, 0, 0}, {5, u"Play", 900, 400}}, // a new machine
        {{1, u"Play", 0, 0, 0, 0}, {5, u"Play", 900, 400}},
        {{1, u"ZERO", 0, 0, 0, 0}, {5, u"Play", 900, 400}, {5, u"CMC", 0, 0, 0, 0}, {9, u"Play", 950, 420}},
        {start, first, {6, u"PLAY", 0, 0}, {9, u"Play", 500, 200}},
        {{1, u"INIT", 5000, 2000, 0, 0}, {2, u"TEST", 5100, 2050, 0, 0}, {9, u"Play", 6000, 2400}},
        {start, {5, u"Play", 6000, 2400, 0}, {9, u"Play", 6500, 2600, 0}}, // a firm that bills without months
        {start, {5, u"GAME", 6000, 2400, 0}, {9, u"GAME", 6500, 2600, 0}, {15, u"Play", 6900, 2700}}, // and no longer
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
        {"3 date", {start, first, {40, u"Play", 6500, 2600}}},
        {"3 no counters", {start, first, {9, u"Play"}}},
        {"1 start", {{1, u"Play", 5000, 2000}, first}},
        {"2 start", {{1, u"Play", 0, 0}, {1, u"Play", 5000, 2000}, first}}, // New, and New again
        {"3 lower", {start, first, {9, u"Play", 5500, 2600}}},
        {"3 lower", {start, first, {9, u"Play", 6500, 0}}},
        {"3 lower", {start, first, {9, u"CMC", 300, 100}}},
        {"4 high again", {start, first, {6, u"CMC", 0, 0}, next}},
        {"5 high again", {start, first, {6, u"ZERO", 0, 0}, {6, u"TEST", 100, 30}, next}},
        {"3 company", {start, first, {9, u"Play", 6500, 2600, 3, 10, u"B"}}},
        {"3 month", {start, first, {9, u"Play", 6500, 2600, 0}}},
        {"2 month", {start, {5, u"Play", 6000, 2400, 0}, next}},
        {"4 percentages", {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 500, 200, 3, 0}}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(found(accountOf(each.account)).toStdString(), each.doubts);

    std::vector<Row> account = accountOf({start, first, next});
    EXPECT_TRUE(account[1].setWhole(ULAZ1_, 6300));
    EXPECT_EQ(found(account), u"2 profit, 3 profit"_s);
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
}
