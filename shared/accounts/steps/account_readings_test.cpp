// What the other readings of an account are worth after one of them was deleted or corrected.
#include "shared/accounts/steps/edited_reading.h"
#include "shared/accounts/steps/open_account_for_tests.h"
#include "shared/accounts/steps/recalculation.h"

using namespace accounts;
using namespace database;
using tables::Row;
using tables::Table;

// Their bills have been signed: the machine's whole life must not get onto one of them, also where New was pressed
// twice on the first day.
TEST(AccountReadings, ReadingsKeepTheirProfitWhenTheStartCountersGo)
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

TEST(AccountReadings, TheNextCompanyPaysNothingOfAnEmptiedOne)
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

TEST(AccountReadings, TheFirstReadingStaysTheFirstUnderALaterDate)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    ASSERT_TRUE(account.read(firstDay, 100));
    ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(DAT1_, firstDay.addDays(3)); }));
    EXPECT_EQ(folder.open().row(1).date(DAT0_), firstDay.addDays(3));
    ASSERT_TRUE(account.enter(1, 150));
    EXPECT_EQ(stored(folder), QStringList("4.3. 150 150"));
}

TEST(AccountReadings, TheReadingBehindACorrectedOneWaitsForTheCalculation)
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
