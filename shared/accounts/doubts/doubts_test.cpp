#include "shared/accounts/doubts/doubts.h"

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
    constexpr QStringView names[] = {u"date",        u"damaged",  u"start", u"lower",       u"high again", u"company",
                                     u"no counters", u"unbilled", u"month", u"percentages", u"profit"};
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
        {"3 month", {start, first, {9, u"Play", 6500, 2600, 1}}},
        {"4 unbilled", {start, first, next, {15, u"ZERO", 7000, 2800}}},
        {"2 month, 2 percentages", {{1, u"ZERO", 5000, 2000}, {5, u"Play", 6000, 2400, 0, 0}}},
        {"4 percentages", {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 500, 200, 3, 0}}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(found(accountOf(each.account)).toStdString(), each.doubts);

    std::vector<Row> account = accountOf({start, first, next});
    EXPECT_TRUE(account[1].setWhole(ULAZ1_, 6300));
    EXPECT_EQ(found(account), u"2 profit, 3 profit"_s);
    account[0].set(OPIS_, u"PLAY"); // CALCULATION would bring the whole life
    EXPECT_EQ(found(account), u"1 start, 2 profit, 3 profit"_s);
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

// Does what a line of a doubt says: "... NEW, date 04.03.2014, Alt+A, ZERO, IN 70, OUT 30. Then ..."
void follow(AccountWorkCopy& account, tables::RecordNumber doubtful, const QString& line)
{
    static const QRegularExpression steps(u"(NEW|EDIT|DELETE)([^.]|[.](?=[0-9]))*"_s);
    const QDate today = firstDay.addDays(30);
    for (const QRegularExpressionMatch& step : steps.globalMatch(line)) {
        const QStringList words = step.captured().split(u", "_s);
        const auto type = [&](Row& row) {
            for (const QString& word : words.sliced(1)) {
                const QString last = word.section(u' ', -1);
                if (word.startsWith(u"date "))
                    row.set(DAT1_, QDate::fromString(last, u"dd.MM.yyyy"_s));
                else if (word.startsWith(u"IN "))
                    EXPECT_TRUE(row.setWhole(ULAZ1_, last.toInt())
                                && (!word.contains(u"and OUT") || row.setWhole(IZLA1_, 0)));
                else if (word.startsWith(u"OUT "))
                    EXPECT_TRUE(row.setWhole(IZLA1_, last.toInt()));
                else if (word != u"EDIT" && word != u"Alt+A")
                    row.set(OPIS_, word);
            }
        };
        if (words[0] == u"NEW") {
            EXPECT_TRUE(addReading(account, {.company = u"B"_s, .time = today.startOfDay()}, type));
        } else if (words[0] == u"EDIT") {
            EXPECT_TRUE(typeReading(account, doubtful + (line.contains(u"below it") ? 1 : 0), type));
        } else { // "DELETE the CMC above this reading"
            EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(doubtful - 1)));
        }
    }
}

} // namespace

// Whoever does what one of the lines says, and nothing else, has the right money, and no doubt is left.
TEST(Doubts, WhoFollowsTheAdviceHasTheRightMoney)
{
    constexpr auto reading = [](int day, QStringView operation, qint64 in, qint64 out, QStringView company = u"B") {
        return Reading{day, operation, in, out, 0, 0, company};
    };
    const Reading begin = reading(1, u"ZERO", 5000, 2000), before = reading(5, u"Play", 6000, 2400);
    const struct {
        const char* name;
        std::vector<Reading> account;
        Doubt::Kind kind;
        int line; // of the advice
        qint64 sum;
    } cases[] = {
        {"start counters", {reading(1, u"Play", 5000, 2000), before}, Doubt::Start, 1, 600},
        {"began at 0", {reading(5, u"Play", 900, 400)}, Doubt::Start, 2, 500},
        {"memory cleared",
         {begin, before, reading(9, u"Play", 300, 100), reading(10, u"Play", 500, 200)},
         Doubt::Lower,
         2,
         900},
        {"cleared before it, and entered behind it",
         {begin, before, reading(9, u"Play", 300, 100), reading(9, u"CMC", 0, 0), reading(10, u"Play", 500, 200)},
         Doubt::Lower,
         2,
         900},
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
        {"cleared, with what was played since", {begin, before, reading(9, u"CMC", 300, 100)}, Doubt::Lower, 1, 800},
        {"only one meter is new", {begin, before, reading(9, u"Play", 6500, 0)}, Doubt::Lower, 2, 1100},
        {"no clear memory at all",
         {begin, before, reading(6, u"CMC", 0, 0), reading(9, u"Play", 6500, 2600)},
         Doubt::HighAgain,
         3,
         900},
        {"the old meter's last state",
         {begin, before, reading(6, u"ZERO", 70, 30), reading(9, u"Play", 6500, 2600)},
         Doubt::HighAgain,
         2,
         900},
        {"a reading that got ZERO", {begin, before, reading(9, u"ZERO", 6500, 2600)}, Doubt::Unbilled, 1, 900},
        {"the new company pays",
         {reading(1, u"ZERO", 5000, 2000, u"A"), reading(5, u"Play", 6000, 2400, u"A"),
          reading(9, u"Play", 6500, 2600)},
         Doubt::Company,
         2,
         900},
        {"the same on one day",
         {reading(1, u"ZERO", 5000, 2000, u"A"), reading(9, u"Play", 6000, 2400, u"A"),
          reading(9, u"Play", 6500, 2600)},
         Doubt::Company,
         2,
         900},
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
        ASSERT_EQ(doubts().size(), 1U);
        EXPECT_EQ(doubts().front().kind, each.kind);
        for (int steps = 0; steps < 2 && !doubts().empty() && doubts().front().kind == each.kind; ++steps) {
            const Doubt doubt = doubts().front();
            follow(account, tables::RecordNumber(doubt.place + 1), doubt.english.section(u';', each.line, each.line));
        }
        for (const Doubt& left : doubts())
            EXPECT_EQ(left.kind, Doubt::Profit) << left.english.toStdString();
        EXPECT_TRUE(OBRACUNAJ_RACUN(account));
        for (const Doubt& left : doubts())
            ADD_FAILURE() << left.english.toStdString();
        EXPECT_EQ(ProfitSums::of(account).electronicInOut, each.sum * 100);
    }
}
