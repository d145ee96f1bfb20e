#include "shared/accounts/doubts/doubts.h"

#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/items_for_tests.h"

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

// The places of the readings that are named, and what is said of them.
QString found(std::span<const Row> account)
{
    QStringList all;
    for (const Doubt& doubt : doubtsOf(account, firstDay.addDays(30)))
        all += u"%1 %2"_s.arg(doubt.place + 1).arg(doubt.english);
    return all.join(u", ");
}

constexpr Reading start{1, u"ZERO", 5000, 2000, 0, 0}, first{5, u"Play", 6000, 2400}, next{9, u"Play", 6500, 2600};

} // namespace

TEST(Doubts, ASoundAccountSaysNothing)
{
    const std::vector<Reading> accounts[] = {
        {start, first, next},
        {start, first, {6, u"CMC", 0, 0, 0, 0}, {9, u"Play", 500, 200}},
        {start, first, {9, u"CMC", 6500, 2600}}, // it bills what was played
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
        {start, first, {5, u"ZERO", 6030, 2410, 0, 0}, {9, u"Play", 6500, 2600}}, // tried out where it stands now
        {start, {4, u"Play", 6000, 2400, 2}, {8, u"Play", 6500, 2600}, {31, u"Play", 6900, 2700}}, // read twice a month
        {start, first, next, {15, u"Play", 8500, 2900, 3, 20}}, // a good month, a new contract
        {start, {2, u"Play", 6000, 2400, 2}, {8, u"Play", 6500, 2600, 2}, {31, u"Play", 6900, 2700}},
    };
    for (const auto& account : accounts)
        EXPECT_EQ(found(accountOf(account)), QString()) << "account " << &account - accounts;

    std::vector<Row> withoutEarlyYears = accountOf({start, first, next});
    withoutEarlyYears.erase(withoutEarlyYears.begin());
    EXPECT_EQ(found(withoutEarlyYears), u"1 the account does not begin with the start counters"_s);
}

TEST(Doubts, EachSlipIsNamed)
{
    const struct {
        const char* doubts;
        std::vector<Reading> account;
    } cases[] = {
        {"1 the date is missing or after today", {{0, u"Play", 4000, 1000}, start, first}},
        {"3 the date is missing or after today", {start, first, {40, u"Play", 6500, 2600, 4}}},
        {"3 the counters are missing", {start, first, {9, u"Play"}}},
        {"1 the account does not begin with the start counters", {{1, u"Play", 5000, 2000}, first}},
        {"3 a counter is lower than before", {start, first, {9, u"Play", 5500, 2600}}},
        {"3 a counter is lower than before", {start, first, {9, u"Play", 6500, 0}}},
        {"3 a counter is lower than before", {start, first, {9, u"CMC", 300, 100}}},
        {"3 IN and OUT went on otherwise than usual", {start, first, {9, u"Play", 65000, 2600}}},
        {"3 IN and OUT went on otherwise than usual", {start, first, {9, u"Play", 6500, 6200}}},
        {"4 what was played before it is on no bill", {start, first, next, {15, u"ZERO", 7000, 2800}}},
        {"4 what was played before it is on no bill", {start, first, next, {15, u"TEST", 7000, 2800}}},
        {"3 what was played before it is on no bill", {start, first, {15, u"CMC", 0, 0}}},
        {"3 the billing month is missing", {start, first, {9, u"Play", 6500, 2600, 0}}},
        {"2 the billing month is missing", // only of the first one, where a firm bills without months
         {start, {5, u"GAME", 6000, 2400, 0}, {9, u"GAME", 6500, 2600, 0}, {15, u"Play", 6900, 2700}}},
        {"3 the billing month is unlike the date", {start, first, {9, u"Play", 6500, 2600, 9}}},
        {"3 the percentages are missing", {start, first, {9, u"Play", 6500, 2600, 3, 0}}},
        {"3 the percentages are unlike those before", {start, first, {9, u"Play", 6500, 2600, 3, 100}}},
        // One line a reading: the first of what is odd.
        {"3 a counter is lower than before", {start, first, {9, u"Play", 5500, 2600, 9, 0}}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(found(accountOf(each.account)).toStdString(), each.doubts);
}

TEST(Doubts, OfOldReadingsOnlyTheOldProfitIsNamed)
{
    std::vector<Reading> readings{start, first, {9, u"Play", 5500, 2600}};
    for (int day = 10; day < 14; ++day)
        readings.push_back({day, u"Play", 6500 + 100 * day, 2700});
    std::vector<Row> account = accountOf(readings);
    EXPECT_EQ(found(account), QString());
    EXPECT_TRUE(account[1].setWhole(ULAZ1_, 5600));
    EXPECT_EQ(found(account), u"2 the profit is old: press CALCULATION"_s);
    readings.push_back({4, u"Play", 5700, 2500}); // entered last: the next one counts from it
    EXPECT_EQ(found(accountOf(readings)), u"3 a counter is lower than before"_s);
}

// It stands before all others, so the next one would count the money behind it once more.
TEST(Doubts, AnOldReadingWithoutADateIsNamedAndNoProfitBehindIt)
{
    std::vector<Reading> readings{start, first};
    for (int day = 9; day < 15; ++day)
        readings.push_back({day, u"Play", 6000 + 100 * day, 2400});
    std::vector<Row> account = accountOf(readings);
    account[1].set(DAT1_, QDate());
    std::ranges::sort(account, {}, placeOf);
    EXPECT_EQ(found(account), u"1 the date is missing or after today"_s);
}

TEST(Doubts, NobodyIsToldToCalculateTheWholeLifeOfAMachine)
{
    std::vector<Row> account = accountOf({{5, u"ZERO", 5000, 2000, 0, 0}, first, next});
    account.erase(account.begin());
    EXPECT_EQ(found(account), u"1 the account does not begin with the start counters"_s);
}
