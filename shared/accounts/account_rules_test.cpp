#include "shared/accounts/account_rules.h"

#include "platform/text/literals.h"
#include "shared/accounts/items_for_tests.h"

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
    EXPECT_FALSE(isCountedFromRemoved(rows.front()));
    rows.erase(rows.begin());
    const QByteArray before = rows.front().bytes();
    EXPECT_TRUE(isCountedFromRemoved(rows.front()));
    calculateAll(rows);
    EXPECT_EQ(rows.front().bytes(), before);
    EXPECT_EQ(rows.front().whole(ZARA1_), 600);

    // A corrected counter is still counted from the reading that is gone.
    const ItemValues gone = countedFrom(rows, 0);
    EXPECT_TRUE(rows.front().setWhole(ULAZ1_, 432'000));
    OBRACUNAJ_JEDNU_STAVKU(gone, rows.front());
    EXPECT_EQ(rows.front().whole(ZARA1_), 700);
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
    EXPECT_EQ(countedFrom(rows, 1).counters[ElectronicInOut].in, 431'000'00);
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
