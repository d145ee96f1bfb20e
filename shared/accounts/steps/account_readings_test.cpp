// How an account begins: what its first reading is counted from when those before it go.
#include "shared/accounts/doubts/doubts.h"
#include "shared/accounts/steps/edited_reading.h"
#include "shared/accounts/steps/open_account_for_tests.h"
#include "shared/accounts/steps/recalculation.h"

using namespace accounts;
using namespace database;
using tables::Row;
using tables::Table;

// What was counted from a wrong first line does not pass for the rest of an account whose early years were removed.
TEST(AccountReadings, TheNextReadingBeginsTheAccountWhereTheFirstOneGoes)
{
    for (const bool isDeleted : {true, false}) {
        const AccountFolder folder;
        OpenAccount account(folder);
        ASSERT_TRUE(account.read(firstDay, 5000) && account.read(firstDay.addDays(2), 700));
        EXPECT_EQ(stored(folder), QStringList({"1.3. 5000 5000", "3.3. 700 0"}));
        ASSERT_TRUE(isDeleted ? account.cancel(1)
                              : typeReading(account, 1, [](Row& row) { row.set(DAT1_, firstDay.addDays(4)); }));
        EXPECT_EQ(shown(account).front(), u"3.3. 700 700"_s);
        EXPECT_FALSE(EditedReading(account, 1).isCountedFromRemoved());
    }
}

// Their bills have been signed: the machine's whole life must not get onto one of them unsaid, also where New was
// pressed twice on the first day.
TEST(AccountReadings, ReadingsKeepTheirProfitWhenTheStartCountersGo)
{
    for (const bool isNextEmpty : {false, true}) {
        const AccountFolder folder;
        OpenAccount account(folder);
        ASSERT_TRUE(account.read(firstDay, 5000));
        ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(OPIS_, u"ZERO"); }));
        if (isNextEmpty)
            ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.time = firstDay.startOfDay()})));
        for (const int month : {1, 2, 3, 4})
            ASSERT_TRUE(account.read(firstDay.addMonths(month), 5000 + 600 * month));
        ASSERT_TRUE(account.cancel(1));
        EXPECT_EQ(shown(account).at(isNextEmpty), u"1.4. 5600 600"_s);
        const std::vector<Doubt> doubts = doubtsOf(account.account().readings, firstDay.addMonths(5));
        ASSERT_FALSE(doubts.empty());
        EXPECT_EQ(doubts.front().kind, Doubt::Start);
        ASSERT_TRUE(account.cancel(isNextEmpty ? 2 : 1)); // he goes on with the next old one
        EXPECT_EQ(shown(account).at(isNextEmpty), u"1.5. 6200 1200"_s);
    }
}

TEST(AccountReadings, WhoDeletesStartCountersWithADigitTooManyIsToldThatTheyAreMissing)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    ASSERT_TRUE(account.read(firstDay, 50000));
    ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(OPIS_, u"ZERO"); }));
    ASSERT_TRUE(account.read(firstDay.addMonths(1), 5600) && account.cancel(1));
    const std::vector<Doubt> doubts = doubtsOf(account.account().readings, firstDay.addMonths(2));
    ASSERT_FALSE(doubts.empty());
    EXPECT_EQ(doubts.front().kind, Doubt::Start);
}

// Whatever happens to the readings that are left, also to one that nobody has filled in.
TEST(AccountReadings, WhereEarlyYearsWereRemovedNobodyPaysForTheLifeOfTheMachine)
{
    const auto anotherMeter = [](QDate day) {
        return [day](Row& row) {
            row.set(OPIS_, u"ZERO");
            row.set(DAT1_, day);
            EXPECT_TRUE(row.setWhole(ULAZ1_, 500));
        };
    };
    const struct {
        const char* name;
        std::function<tables::Result(OpenAccount&)> step;
        QStringList readings; // after CALCULATION
        bool areYearsRemoved = true;
    } cases[] = {
        {"it is deleted",
         [](OpenAccount& account) { return account.cancel(1); },
         {"21.3. 101000 1000", "31.3. 101200 200"}},
        {"it is filled in",
         [](OpenAccount& account) { return account.enter(1, 100300); },
         {"11.3. 100300 300", "21.3. 101000 700", "31.3. 101200 200"}},
        {"the next one is deleted",
         [](OpenAccount& account) { return account.cancel(2); },
         {"1.3. 100000 0", "11.3. 0 0", "31.3. 101200 1200"}},
        {"the next one lacks a digit for a while",
         [](OpenAccount& account) {
             EXPECT_TRUE(account.enter(2, 10100));
             return account.enter(account.current(), 101000);
         },
         {"1.3. 100000 0", "11.3. 0 0", "21.3. 101000 1000", "31.3. 101200 200"}},
        {"all are deleted, and the last one is entered again",
         [](OpenAccount& account) {
             EXPECT_TRUE(account.cancel(3) && account.cancel(2) && account.cancel(2));
             return account.read(firstDay.addDays(30), 101200);
         },
         {"1.3. 100000 0", "31.3. 101200 1200"}},
        {"a new one gets last year's date, which is then corrected",
         [](OpenAccount& account) {
             EXPECT_TRUE(account.read(firstDay.addYears(-1), 101500));
             EditedReading reading(account, 1);
             typeInto(reading, [](Row& row) { row.set(DAT1_, firstDay.addDays(40)); });
             EXPECT_FALSE(reading.isCountedFromRemoved());
             return reading.store();
         },
         {"11.3. 0 0", "21.3. 101000 1000", "31.3. 101200 200", "10.4. 101500 300"}},
        {"another meter's ZERO gets last year's date, which is corrected behind a CALCULATION",
         [&](OpenAccount& account) {
             EXPECT_TRUE(addReading(account, {}, anotherMeter(firstDay.addYears(-1))) && OBRACUNAJ_RACUN(account));
             return typeReading(account, 1, anotherMeter(firstDay.addDays(40)));
         },
         {"1.3. 100000 0", "11.3. 0 0", "21.3. 101000 1000", "31.3. 101200 200", "10.4. 500 0"}},
        {"so does the ZERO of the next company",
         [&](OpenAccount& account) {
             EXPECT_TRUE(addReading(account, {.company = u"2"_s}, anotherMeter(firstDay.addYears(-1))));
             return typeReading(account, 1, anotherMeter(firstDay.addDays(40)));
         },
         {"1.3. 100000 0", "11.3. 0 0", "21.3. 101000 1000", "31.3. 101200 200", "10.4. 500 0"}},
        {"it is entered again where the next one is a ZERO",
         [&](OpenAccount& account) {
             EXPECT_TRUE(typeReading(account, 3, anotherMeter(firstDay.addDays(30))) && account.cancel(2));
             return account.read(firstDay.addDays(20), 101000);
         },
         {"1.3. 100000 0", "11.3. 0 0", "21.3. 101000 1000", "31.3. 500 0"}},
        {"the first one that is filled in gets a date behind an empty one of its day",
         [](OpenAccount& account) {
             EXPECT_TRUE(account.cancel(1) && account.VRATI_RACUN_U_ARHIVU(account.add({})));
             const auto date = [&](tables::RecordNumber item, int day) {
                 return typeReading(account, item, [&](Row& row) { row.set(DAT1_, firstDay.addDays(day)); });
             };
             EXPECT_TRUE(date(account.current(), 20));
             return date(1, 25);
         },
         {"1.3. 100000 0", "21.3. 0 0", "26.3. 101000 1000", "31.3. 101200 200"}},
        {"a later one has lost its date, which is typed again",
         [](OpenAccount& account) {
             Table table(account.choice().folder, APT);
             Row row = table.row(3);
             row.set(DAT1_, QDate());
             EXPECT_TRUE(table.store(row) && account.readAgain());
             return typeReading(account, 1, [](Row& undated) { undated.set(DAT1_, firstDay.addDays(30)); });
         },
         {"11.3. 0 0", "21.3. 101000 1000", "31.3. 101200 200"}},
        {"it has lost its date, which is typed again behind a CALCULATION",
         [](OpenAccount& account) {
             Table table(account.choice().folder, APT);
             Row row = table.row(1);
             row.set(DAT1_, QDate());
             EXPECT_TRUE(table.store(row) && account.readAgain() && OBRACUNAJ_RACUN(account));
             return typeReading(account, 1, [](Row& undated) { undated.set(DAT1_, firstDay.addDays(10)); });
         },
         {"11.3. 0 0", "21.3. 101000 1000", "31.3. 101200 200"}},
        {"nothing was removed, but a collector's clock was a year behind",
         [](OpenAccount& account) {
             Table table(account.choice().folder, APT);
             const Row last = table.row(table.count());
             Row sent = table.blank();
             EXPECT_TRUE(sent.copyFrom(last) && sent.setWhole(ULAZ1_, 101500));
             OBRACUNAJ_JEDNU_STAVKU(CountedValues::of(last), sent);
             sent.set(DAT1_, firstDay.addYears(-1));
             EXPECT_TRUE(table.append(sent) && account.readAgain());
             return typeReading(account, 1, [](Row& row) { row.set(DAT1_, firstDay.addDays(40)); });
         },
         {"1.3. 100000 100000", "11.3. 0 0", "21.3. 101000 1000", "31.3. 101200 200", "10.4. 101500 300"},
         false},
        {"the machine began before it, and that reading is deleted",
         [](OpenAccount& account) { return account.cancel(1); },
         {"11.3. 0 0", "21.3. 101000 101000", "31.3. 101200 200"},
         false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const AccountFolder folder;
        {
            OpenAccount account(folder);
            ASSERT_TRUE(account.read(firstDay, 100000));
            ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.time = firstDay.addDays(10).startOfDay()})));
            ASSERT_TRUE(account.read(firstDay.addDays(20), 101000) && account.read(firstDay.addDays(30), 101200)
                        && OBRACUNAJ_RACUN(account));
        }
        if (each.areYearsRemoved) {
            Table table(folder.path(), APT, tables::Access::Exclusive);
            ASSERT_TRUE(tables::pack(table, [](const Row& row) { return row.date(DAT1_) == firstDay; }));
        }
        OpenAccount account(folder);
        ASSERT_TRUE(each.step(account) && OBRACUNAJ_RACUN(account));
        EXPECT_EQ(stored(folder), each.readings);
    }
}

// Of the next reading's counters, that is: it may be another machine's.
TEST(AccountReadings, WhoCorrectsWhatTheAccountDoubtsIsNotAskedWhetherItIsTheRightReading)
{
    const auto counters = [](qint64 in, qint64 out) {
        return [=](Row& row) { EXPECT_TRUE(row.setWhole(ULAZ1_, in) && row.setWhole(IZLA1_, out)); };
    };
    for (const bool isExchanged : {true, false}) {
        const AccountFolder folder;
        OpenAccount account(folder);
        ASSERT_TRUE(account.read(firstDay, 5000));
        ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(OPIS_, u"ZERO"); }));
        ASSERT_TRUE(account.read(firstDay.addDays(4), 0) && account.read(firstDay.addDays(5), 5500));
        ASSERT_TRUE(typeReading(account, 2, isExchanged ? counters(400, 6000) : counters(5300, 200)));
        EditedReading reading(account, 2);
        typeInto(reading, counters(6000, 400));
        EXPECT_EQ(reading.mayBeWrongOne(), !isExchanged);
    }
    const AccountFolder folder; // another board's start counters, typed into the row above them
    OpenAccount account(folder);
    ASSERT_TRUE(account.read(firstDay, 600) && account.read(firstDay, 9000));
    ASSERT_TRUE(typeReading(account, 2, [](Row& row) { row.set(OPIS_, u"ZERO"); }));
    EditedReading reading(account, 1);
    typeInto(reading, counters(9000, 0));
    EXPECT_TRUE(reading.mayBeWrongOne());

    const AccountFolder cleared; // he has pressed New, and types into last month's reading
    OpenAccount month(cleared);
    ASSERT_TRUE(month.read(firstDay, 600) && month.read(firstDay.addDays(1), 0));
    ASSERT_TRUE(typeReading(month, 2, [](Row& row) { row.set(OPIS_, u"CMC"); }));
    for (const bool isNewThere : {false, true}) {
        if (isNewThere)
            ASSERT_TRUE(month.VRATI_RACUN_U_ARHIVU(month.add({.time = firstDay.addDays(30).startOfDay()})));
        EditedReading last(month, 1);
        typeInto(last, counters(600, 300));
        EXPECT_EQ(last.mayBeWrongOne(), isNewThere);
    }
}

// A first reading with a corrected date is still counted from nothing before it.
TEST(AccountReadings, TheFirstReadingStaysTheFirstUnderALaterDate)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    ASSERT_TRUE(account.read(firstDay, 100));
    ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(DAT1_, firstDay.addDays(3)); }));
    EXPECT_EQ(folder.open().row(1).date(DAT0_), firstDay.addDays(3));
    EXPECT_FALSE(EditedReading(account, 1).isCountedFromRemoved());
    ASSERT_TRUE(account.read(firstDay.addDays(5), 300)); // and one that a mistyped year puts before it
    EditedReading reading(account, 2);
    typeInto(reading, [](Row& row) { row.set(DAT1_, firstDay.addYears(-1)); });
    EXPECT_FALSE(reading.isCountedFromRemoved());
}

TEST(AccountReadings, WhoReadsOnTheDayOfTheMoveIsToldOfTheFormerCompany)
{
    const struct {
        int day;
        const char* company;
        bool isLate; // the next company has been read already
        QString other;
    } cases[] = {{5, "B", false, u"A"_s}, {6, "B", false, {}}, {6, "A", true, u"B"_s}};
    for (const auto& [day, company, isLate, other] : cases) {
        const AccountFolder folder;
        Table table = folder.open();
        Row last = table.row(folder.add("00012", firstDay.addDays(5), 500, 0, "A"));
        last.set(DAT3_, firstDay.addDays(5));
        ASSERT_TRUE(table.store(last));
        folder.add("00012", firstDay.addDays(day), 600, 0, company);
        if (isLate)
            folder.add("00012", firstDay.addDays(8), 700, 0, "B");
        OpenAccount account(folder);
        EXPECT_EQ(EditedReading(account, 2).otherCompany(), other) << day << company;
    }
}

// Nor does an account begin at 0 there, also where the machine was first read on the day of the move, or early years of
// the emptied one were removed before.
TEST(AccountReadings, TheNextCompanyPaysNothingOfAnEmptiedOne)
{
    for (const auto& [daysLater, areYearsRemoved] : {std::pair(0, false), {10, false}, {10, true}}) {
        const AccountFolder folder;
        folder.add("00012", firstDay, 1000, 0, "1");
        folder.add("00012", firstDay.addDays(2), 1500, 0, "1");
        {
            OpenAccount account(folder); // begun there on that day, and never filled in
            ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.company = u"2"_s, .time = firstDay.startOfDay()})));
            folder.add("00012", firstDay.addDays(2 + daysLater), 1700, 0, "2");
            ASSERT_TRUE(OBRACUNAJ_RACUN(account));
        }
        if (areYearsRemoved) {
            Table table(folder.path(), APT, tables::Access::Exclusive);
            ASSERT_TRUE(tables::pack(table, [](const Row& row) { return row.date(DAT1_) == firstDay; }));
        }
        OpenAccount account(folder, u"1"_s);
        ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.cancelAll()));
        EXPECT_TRUE(stored(folder).back().endsWith(u" 1700 200"_s));
        ASSERT_TRUE(OBRACUNAJ_RACUN(account));
        EXPECT_TRUE(stored(folder).back().endsWith(u" 1700 200"_s));
    }
}

// Nobody would be told of its days and its other counters, and papers show both.
TEST(AccountReadings, TheNextReadingFollowsACorrectedOneUnlessItsProfitChanges)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    ASSERT_TRUE(account.read(firstDay, 0) && account.read(firstDay.addDays(28), 600));
    ASSERT_TRUE(typeReading(account, 2, [](Row& row) { EXPECT_TRUE(row.setWhole(ULAZ3_, 90)); }));
    ASSERT_TRUE(account.read(firstDay.addDays(30), 1000));
    ASSERT_TRUE(typeReading(account, 3, [](Row& row) { EXPECT_TRUE(row.setWhole(ULAZ3_, 50)); }));
    const auto next = [&] {
        const Row row = folder.open().row(3);
        return u"%1 days, %2, %3"_s.arg(row.whole(DAYS_)).arg(row.whole(ZARA1_)).arg(row.whole(ULAZ3d_));
    };
    EXPECT_EQ(next(), u"2 days, 400, 0"_s);
    ASSERT_TRUE(typeReading(account, 2, [](Row& row) {
        row.set(DAT1_, firstDay.addDays(10));
        EXPECT_TRUE(row.setWhole(ULAZ3_, 9));
    }));
    EXPECT_EQ(next(), u"20 days, 400, 41"_s);
    ASSERT_TRUE(account.enter(2, 700));
    EXPECT_EQ(next(), u"20 days, 400, 41"_s);
    const std::vector<Doubt> doubts = doubtsOf(account.account().readings, firstDay.addDays(30));
    EXPECT_NE(std::ranges::find(doubts, Doubt::Profit, &Doubt::kind), doubts.end());

    // Data of another program can hold a commission that its percentage does not give.
    ASSERT_TRUE(account.enter(2, 600));
    {
        Table table(folder.path(), APT);
        Row signedFor = table.row(3);
        ASSERT_TRUE(signedFor.setWhole(PROV1_, 70) && table.store(signedFor) && account.readAgain());
    }
    ASSERT_TRUE(typeReading(account, 2, [](Row& row) { row.set(DAT1_, firstDay.addDays(20)); }));
    EXPECT_EQ(folder.open().row(3).whole(PROV1_), 70);
}

// Another board's ZERO stood before it for a while, with last year's date.
TEST(AccountReadings, StartCountersThatAreTheFirstAgainCountFromNothing)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    const auto startCounters = [](QDate day, qint64 mystery) {
        return [=](Row& row) {
            row.set(OPIS_, u"ZERO");
            row.set(DAT1_, day);
            EXPECT_TRUE(row.setWhole(MISTERY_, mystery));
        };
    };
    ASSERT_TRUE(addReading(account, {}, startCounters(firstDay, 6)));
    ASSERT_TRUE(addReading(account, {}, startCounters(firstDay.addYears(-1), 12)));
    EXPECT_EQ(folder.open().row(1).whole(MISD_), -6);
    ASSERT_TRUE(typeReading(account, 1, startCounters(firstDay.addDays(30), 12)));
    EXPECT_EQ(folder.open().row(1).whole(MISD_), 6);
    EXPECT_EQ(folder.open().row(2).whole(MISD_), 6);
}
