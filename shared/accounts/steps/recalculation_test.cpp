#include "shared/accounts/steps/recalculation.h"

#include "shared/accounts/reading/items_for_tests.h"
#include "shared/accounts/steps/open_account_for_tests.h"
#include "testing/typed_reading.h"

using namespace accounts;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

std::vector<qint64> profits(const Table& table, const tables::Order& order)
{
    std::vector<qint64> profits;
    table.forEach(order, [&](const Row& row) {
        profits.push_back(row.whole(ZARA1_));
        return true;
    });
    return profits;
}

using Profits = std::vector<qint64>;

} // namespace

TEST(Recalculation, ItemCountsFromTheReadingBeforeItAlsoWhenThatWasForAnotherCompany)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100'000, 0, "1");
    folder.add("00012", firstDay.addDays(30), 101'500, 0, "2");
    folder.add("00012", firstDay.addDays(60), 107'000, 0, "1");
    folder.add("00012", firstDay.addDays(90), 107'300, 0, "2");

    AccountWorkCopy account({.folder = folder.path(), .machine = "00012", .company = "2"});
    const Verdict verdict = OBRACUNAJ_SVE_STAVKE(account);
    EXPECT_TRUE(verdict.stored);
    EXPECT_EQ(profits(account.items(), account.order()), Profits({1500, 300}));
    EXPECT_EQ(verdict.sums[ElectronicInOut], 180000);
    EXPECT_EQ(account.items().row(1).date(DAT0_), firstDay);

    // A reading that is entered late takes its place between the others.
    ASSERT_TRUE(addReading(account, {.company = "2"}, [](Row& late) {
        late.set(DAT1_, firstDay.addDays(45));
        ASSERT_TRUE(late.setWhole(ULAZ1_, 102'000));
    }));
    EXPECT_EQ(account.items().row(account.current()).whole(ZARA1_), 500);

    folder.add("00012", firstDay, 100'000, 0, "", APTI);
    AccountWorkCopy history({.folder = folder.path(), .machine = "00012", .records = Records::History});
    EXPECT_TRUE(OBRACUNAJ_RACUN(history));
    EXPECT_EQ(folder.open(APTI).row(1).whole(ZARA1_), 0) << "the history was written";
}

TEST(Recalculation, VerdictComparesWholeAmounts)
{
    const struct {
        qint64 electronic, mechanical, ratio;
        bool agree;
    } cases[] = {{100000, 50000, 2, true}, {100090, 50000, 2, true}, {99950, 50000, 2, false},
                 {99960, 9999, 10, true},  {0, 0, 1, true},          {-100050, -100000, 1, true}};
    for (const auto& each : cases)
        EXPECT_EQ(sumsAgree(each.electronic, each.mechanical, each.ratio), each.agree) << each.electronic;

    const AccountFolder folder;
    AccountWorkCopy account({.folder = folder.path(), .machine = "00012"});
    const auto type = [](QStringView operation, qint64 in, qint64 out, qint64 mechanical) {
        return [=](Row& row) {
            row.set(OPIS_, operation);
            EXPECT_TRUE(row.setWhole(MESEC_, row.date(DAT1_).month()) && row.setWhole(ULAZ1_, in)
                        && row.setWhole(IZLA1_, out) && row.setWhole(ULAZ2_, mechanical));
        };
    };
    ASSERT_TRUE(addReading(account, {}, type(u"INIT", 1000, 500, 0)) // nobody's profit
                && addReading(account, {}, type(u"Play", 2000, 750, 75)));
    Verdict verdict = OBRACUNAJ_SVE_STAVKE(account, 10);
    EXPECT_TRUE(verdict.agrees);
    EXPECT_EQ(verdict.title, "OK");
    EXPECT_EQ(verdict.text, "Electronic counter suma IN-OUT for period = 750\r"
                            "Mechanic counter suma  IN-OUT for period = 75\r \r"
                            "ELECTRONIC AND MECHANICAL COUNTERS ARE IDENTICAL\r"
                            "Elektronski i mehanički brojač su isti/identični");

    ASSERT_TRUE(typeReading(account, 2, type(u"Play", 2000, 750, 0))); // also where nobody enters them
    verdict = OBRACUNAJ_SVE_STAVKE(account, 10);
    EXPECT_FALSE(verdict.agrees);
    EXPECT_EQ(verdict.title, "WARNING");
    EXPECT_EQ(verdict.text, "Electronic counter suma IN-OUT for period = 750\r"
                            "Mechanic counter suma  IN-OUT for period = 0\r \r"
                            "ELECTRONIC AND MECHANICAL COUNTERS ARE DIFFERENT\r"
                            "Elektronski i mehanički brojač su različiti");
}

// What it was counted from is no longer there.
TEST(Recalculation, WhatIsTypedInAReadingReachesItsMoneyAlsoAfterTheOneBeforeItWasDeleted)
{
    using Typed = std::function<void(Row&)>;
    const auto in = [](qint64 counter) { return [=](Row& row) { EXPECT_TRUE(row.setWhole(ULAZ1_, counter)); }; };
    const Typed percentages = [](Row& row) { EXPECT_TRUE(row.setWhole(PROC0_, 10) && row.setWhole(PROC1_, 50)); };
    const struct {
        std::vector<Typed> typed;
        Profits money; // profit, tax, rent
        std::vector<Typed> before = {};
    } cases[] = {{{}, {5000, 0, 0}},
                 {{percentages}, {5000, 500, 2250}},
                 {{[](Row& row) { row.set(OPIS_, u"ZERO"); }}, {0, 0, 0}},
                 {{in(61'000), in(62'000)}, {7000, 0, 0}},
                 {{in(6'100)}, {-5000, 0, 0}},
                 {{in(6'100), in(61'000)}, {6000, 0, 0}},
                 {{in(61'000)}, {-5000, 0, 0}, {in(6'100)}}}; // and not all that it has ever counted
    for (const auto& each : cases) {
        const AccountFolder folder;
        folder.add("00012", firstDay, 50'000, 30'000);
        folder.add("00012", firstDay.addDays(7), 60'000, 35'000);
        OpenAccount account(folder);
        ASSERT_TRUE(OBRACUNAJ_RACUN(account));
        for (const Typed& typed : each.before)
            ASSERT_TRUE(typeReading(account, 2, typed));
        ASSERT_TRUE(account.cancel(1));
        for (const Typed& typed : each.typed)
            ASSERT_TRUE(typeReading(account, 1, typed));
        for (int time = 0; time < 2; ++time) {
            const Row stored = folder.open().row(2);
            EXPECT_EQ(Profits({stored.whole(ZARA1_), stored.whole(PROV0_), stored.whole(PROV1_)}), each.money)
                << &each - cases;
            ASSERT_TRUE(OBRACUNAJ_RACUN(account));
        }
    }
}

TEST(Recalculation, NoMachineIsBilledForItsWholeLife)
{
    const AccountFolder folder;
    Table machines = folder.open(APS);
    Row machine = machines.blank();
    machine.set(ROBS_, u"00012");
    ASSERT_TRUE(machines.append(machine));
    for (const auto& [day, in] : {std::pair(0, 700'000), {10, 700'600}, {20, 0}, {21, 0}, {30, 701'000}})
        folder.add("00012", firstDay.addDays(day), in);
    Table items(folder.path(), APT, tables::Access::Exclusive);
    for (const tables::RecordNumber begun : {3, 4}) { // New, and nobody entered the counters
        Row row = items.row(begun);
        row.set(OPIS_, u"Play");
        ASSERT_TRUE(items.store(row));
    }
    ASSERT_TRUE(items.close() && OBRACUNAJ_RADNE_RACUNE(folder.path()));
    items = folder.open();
    EXPECT_EQ(profits(items, items.recordOrder()), Profits({700'000, 600, 0, 0, 400}));

    ASSERT_TRUE(items.close());
    // The early years go; at last the account begins with an unfilled reading.
    for (const Profits& left : {Profits({600, 0, 0, 400}), Profits({0, 0, 400})}) {
        items = Table(folder.path(), APT, tables::Access::Exclusive);
        const QDate before = items.row(1).date(DAT1_);
        ASSERT_TRUE(tables::pack(items, [](const Row& row) { return row.record() == 1; }) && items.close());
        ASSERT_TRUE(OBRACUNAJ_RADNE_RACUNE(folder.path()));
        items = folder.open();
        EXPECT_EQ(profits(items, items.recordOrder()), left);
        EXPECT_EQ(items.row(1).date(DAT0_), before);
        ASSERT_TRUE(items.close());
    }
}

TEST(Recalculation, AnUndatedStartOfOldDataStaysTheStart)
{
    const AccountFolder folder;
    Table machines = folder.open(APS);
    Row machine = machines.blank();
    machine.set(ROBS_, u"00012");
    ASSERT_TRUE(machines.append(machine));
    folder.add("00012", firstDay, 82'000);
    folder.add("00012", QDate(), 80'000);
    Table items = folder.open();
    Row start = items.row(2);
    start.set(OPIS_, u"ZERO");
    ASSERT_TRUE(items.store(start) && items.close());
    for (int time = 0; time < 2; ++time) {
        ASSERT_TRUE(OBRACUNAJ_RADNE_RACUNE(folder.path()));
        items = folder.open();
        EXPECT_EQ(profits(items, items.recordOrder()), Profits({2000, 0}));
        EXPECT_TRUE(items.close());
    }
}

TEST(Recalculation, AllAccountsAreCountedInTheOrderOfTheirReadings)
{
    const AccountFolder folder;
    Table machines = folder.open(APS);
    for (const char* code : {"00012", "00013"}) {
        Row machine = machines.blank();
        machine.set(ROBS_, QString::fromLatin1(code));
        ASSERT_TRUE(machines.append(machine));
    }
    folder.add("00012", firstDay.addDays(20), 700); // entered in any order
    folder.add("00013", firstDay, 5000);
    folder.add("*****", QDate(), 0);
    folder.add("00012", firstDay, 100);
    folder.add("00099", firstDay, 900); // not in the register
    folder.add("00012", firstDay.addDays(10), 300);
    folder.add("00013", firstDay.addDays(1), 5500);
    {
        const Table open = folder.open();
        const tables::Result answer = OBRACUNAJ_RADNE_RACUNE(folder.path());
        EXPECT_EQ(answer.outcome(), tables::Outcome::Held);
        EXPECT_EQ(answer.title(), "Radni računi aparata");
    }
    // A damaged counter keeps nobody else's account from being calculated.
    const auto setStored = [&](const char* counter) {
        Table open = folder.open();
        Row item = open.row(1);
        item.setStored(ULAZ1_, counter);
        ASSERT_TRUE(open.store(item));
    };
    for (const char* damaged : {"99999999999999999", "70a0", "*****"}) {
        setStored(damaged);
        ASSERT_TRUE(OBRACUNAJ_RADNE_RACUNE(folder.path()));
        const Table items = folder.open();
        EXPECT_EQ(profits(items, items.recordOrder()), Profits({0, 5000, 100, 0, 200, 500})) << damaged;
    }
    setStored("           700.00");
    ASSERT_TRUE(OBRACUNAJ_RADNE_RACUNE(folder.path()));
    const Table items = folder.open();
    EXPECT_EQ(profits(items, items.recordOrder()), Profits({400, 5000, 100, 0, 200, 500}));
    EXPECT_EQ(profits(items, items.orderBy(byCodeAndReading)), Profits({100, 200, 400, 5000, 500, 0}));
}

// Their bills have been signed: the machine's whole life must not get onto one of them, also where New was pressed
// twice on the first day.
TEST(Recalculation, ReadingsKeepTheirProfitWhenTheStartCountersGo)
{
    for (const bool isNextEmpty : {false, true}) {
        const AccountFolder folder;
        OpenAccount account(folder);
        ASSERT_TRUE(account.read(firstDay, 5000));
        ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(OPIS_, u"ZERO"); }));
        if (isNextEmpty)
            ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.time = firstDay.addDays(3).startOfDay()})));
        for (const int month : {1, 2, 3})
            ASSERT_TRUE(account.read(firstDay.addMonths(month), 5000 + 600 * month));
        ASSERT_TRUE(OBRACUNAJ_RACUN(account) && account.cancel(1) && OBRACUNAJ_RACUN(account));
        const QStringList kept{u"1.4. 5600 600"_s, u"1.5. 6200 600"_s, u"1.6. 6800 600"_s};
        EXPECT_EQ(shown(account).mid(isNextEmpty), kept);
        ASSERT_TRUE(account.cancel(1) && OBRACUNAJ_RACUN(account));
        EXPECT_EQ(stored(folder), isNextEmpty ? kept : kept.mid(1));
    }
}

TEST(Recalculation, TheNextCompanyPaysNothingOfAnEmptiedOne)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 1000, 0, "1");
    folder.add("00012", firstDay.addDays(2), 1500, 0, "1");
    folder.add("00012", firstDay.addDays(12), 1700, 0, "2");
    OpenAccount account(folder, u"1"_s);
    ASSERT_TRUE(OBRACUNAJ_RACUN(account) && account.VRATI_RACUN_U_ARHIVU(account.cancelAll()));
    ASSERT_TRUE(OBRACUNAJ_RACUN(account));
    EXPECT_EQ(stored(folder), QStringList("13.3. 1700 200"));
}

TEST(Recalculation, TheFirstReadingStaysTheFirstUnderALaterDate)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    ASSERT_TRUE(account.read(firstDay, 100));
    ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(DAT1_, firstDay.addDays(3)); }));
    EXPECT_EQ(folder.open().row(1).date(DAT0_), firstDay.addDays(3));
    ASSERT_TRUE(account.enter(1, 150));
    EXPECT_EQ(stored(folder), QStringList("4.3. 150 150"));
}

TEST(Recalculation, TheReadingBehindACorrectedOneWaitsForTheCalculation)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    for (const auto& [day, in] : {std::pair(0, 0), {10, 600}, {30, 1000}})
        ASSERT_TRUE(account.read(firstDay.addDays(day), in));
    const QByteArray before = folder.open().row(3).bytes();
    ASSERT_TRUE(typeReading(account, 2, [](Row& row) {
        row.set(DAT1_, firstDay.addDays(20));
        EXPECT_TRUE(row.setWhole(ULAZ1_, 700) && row.setWhole(ULAZ3_, 9));
    }));
    EXPECT_EQ(folder.open().row(3).bytes(), before);
    ASSERT_TRUE(OBRACUNAJ_RACUN(account));
    EXPECT_EQ(stored(folder).back(), u"31.3. 1000 300"_s);
    EXPECT_EQ(folder.open().row(3).whole(DAYS_), 10);
}
