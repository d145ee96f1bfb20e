#include "shared/accounts/write_back.h"

#include "platform/text/literals.h"
#include "shared/accounts/account_work_copy.h"
#include "shared/accounts/items_for_tests.h"
#include "shared/accounts/recalculation.h"
#include "shared/database/database.h"
#include "testing/firm.h"

using namespace accounts;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

void setCounter(AccountWorkCopy& account, tables::RecordNumber item, qint64 value)
{
    Row row = account.items().row(item);
    ASSERT_TRUE(row.setWhole(ULAZ1_, value));
    account.store(row);
}

QString codeCompanyAndCounter(const Row& row)
{
    return row.text(ROBS_) + u' ' + row.text(VEZA_) + u' ' + QString::number(row.whole(ULAZ1_));
}

} // namespace

TEST(WriteBack, ReadingOfAnotherCompanyIsNeverTakenForAnItemThatIsGone)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100, 0, "1"); // one morning, two companies, both readings without a time
    folder.add("00012", firstDay, 100, 0, "2");
    AccountWorkCopy account({.folder = folder.path(), .machine = "00012", .company = "2"});
    AccountWorkCopy other({.folder = folder.path(), .machine = "00012", .company = "2"});
    other.PONISTI_STAVKU(1);
    ASSERT_TRUE(other.VRATI_RACUN_U_ARHIVU());
    ASSERT_TRUE(rebuild(folder.path(), databaseTables[4]));

    setCounter(account, 1, 150);
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
    const Table archive = folder.open();
    ASSERT_EQ(archive.count(), 2);
    EXPECT_EQ(codeCompanyAndCounter(archive.row(1)), "00012 1 100");
    EXPECT_EQ(codeCompanyAndCounter(archive.row(2)), "00012 2 150");
}

TEST(WriteBack, ItemCancelledElsewhereComesBackInItsPlaceWhenItWasChangedHere)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    folder.add("00012", firstDay.addDays(1), 200);
    AccountWorkCopy account({.folder = folder.path(), .machine = "00012"});
    AccountWorkCopy other({.folder = folder.path(), .machine = "00012"});
    other.cancelAll();
    ASSERT_TRUE(other.VRATI_RACUN_U_ARHIVU());

    setCounter(account, 1, 150);
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
    const Table archive = folder.open();
    ASSERT_EQ(archive.count(), 2);
    EXPECT_EQ(codeCompanyAndCounter(archive.row(1)), "00012  150");
    EXPECT_TRUE(isDeadRow(archive.row(2)));
}

TEST(WriteBack, ReadingThatWasCorrectedOnTwoStationsStaysOne)
{
    enum Corrected { Date, DateAndCounter };
    const auto counters = [](int in) { return u"00012  %1"_s.arg(in); };
    for (const Corrected corrected : {Date, DateAndCounter}) {
        for (const bool isRebuilt : {false, true}) {
            const AccountFolder folder;
            folder.add("*****", firstDay, 0);
            folder.add("00012", firstDay, 100);
            folder.add("00012", firstDay.addDays(7), 200);
            AccountWorkCopy account({.folder = folder.path(), .machine = "00012"});
            AccountWorkCopy other({.folder = folder.path(), .machine = "00012"});
            Row row = other.items().row(1);
            row.set(DAT1_, firstDay.addDays(1));
            if (corrected == DateAndCounter)
                (void)row.setWhole(ULAZ1_, 120);
            other.store(row);
            ASSERT_TRUE(other.VRATI_RACUN_U_ARHIVU());
            ASSERT_TRUE(!isRebuilt || rebuild(folder.path(), databaseTables[4]));

            setCounter(account, 1, 150);
            ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
            const Table archive = folder.open();
            const tables::RecordNumber first = isRebuilt ? 1 : 2;
            ASSERT_EQ(archive.count(), first + 1);
            EXPECT_EQ(codeCompanyAndCounter(archive.row(first)), counters(150));
            EXPECT_EQ(archive.row(first).date(DAT1_), firstDay.addDays(1));
            EXPECT_EQ(codeCompanyAndCounter(archive.row(first + 1)), counters(200));
        }
    }
}

TEST(WriteBack, DamagedNumberKeepsNoAccountFromBeingStored)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    Table archive = folder.open();
    Row damaged = archive.row(1);
    damaged.setStored(ULAZ1_, "99999999999999999");
    ASSERT_TRUE(archive.store(damaged));
    AccountWorkCopy account({.folder = folder.path(), .machine = "00012"});
    setCounter(account, 1, 150);
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
    EXPECT_EQ(codeCompanyAndCounter(archive.row(1)), "00012  150");
}

TEST(WriteBack, CounterCorrectedHereAndKindThereBothHold)
{
    const struct {
        QStringView before, meanwhile;
        qint64 profit;
    } cases[] = {{u"PLAY", u"ZERO", 0}, {u"ZERO", u"PLAY", 150}, {u"PLAY", u"====", 150}};
    for (const auto& each : cases) {
        const AccountFolder folder;
        folder.add("00012", firstDay, 100);
        folder.add("00012", firstDay.addDays(7), 200);
        const auto setKind = [&](QStringView kind) {
            AccountWorkCopy other({.folder = folder.path(), .machine = "00012"});
            Row row = other.items().row(2);
            row.set(OPIS_, kind);
            other.store(row);
            (void)OBRACUNAJ_RACUN(other);
            EXPECT_TRUE(other.VRATI_RACUN_U_ARHIVU());
        };
        setKind(each.before);
        AccountWorkCopy account({.folder = folder.path(), .machine = "00012"});
        setKind(each.meanwhile);
        setCounter(account, 2, 250);
        OBRACUNAJ_JEDNU_STAVKU1(account, 2);
        for (int closings = 0; closings < 2; ++closings) { // the second one has nothing to take back
            EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU());
            const Row stored = folder.open().row(2);
            EXPECT_EQ(stored.text(OPIS_), each.meanwhile);
            EXPECT_EQ(stored.whole(ULAZ1_), 250);
            EXPECT_EQ(stored.whole(ZARA1_), each.profit);
        }
    }
}

TEST(WriteBack, ReadingsAddedOnTwoStationsCountOnce)
{
    for (const int laterCloserAhead : {-1, 0, 1}) { // days
        const AccountFolder folder;
        folder.add("00012", firstDay, 1000);
        AccountWorkCopy first({.folder = folder.path(), .machine = "00012"});
        AccountWorkCopy second({.folder = folder.path(), .machine = "00012"});
        const auto read = [](AccountWorkCopy& account, int day, qint64 in) {
            const tables::RecordNumber item = account.add({.time = firstDay.addDays(day).startOfDay()});
            setCounter(account, item, in);
            OBRACUNAJ_JEDNU_STAVKU1(account, item);
            EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU());
        };
        read(first, 5, 1500);
        read(second, 5 + laterCloserAhead, laterCloserAhead < 0 ? 1200 : 1700);
        EXPECT_TRUE(second.VRATI_RACUN_U_ARHIVU());

        const Table archive = folder.open();
        ASSERT_EQ(archive.count(), 3);
        EXPECT_EQ(archive.row(2).whole(ZARA1_), laterCloserAhead < 0 ? 300 : 500);
        EXPECT_EQ(archive.row(3).whole(ZARA1_), 200);
    }
}

TEST(WriteBack, CounterCorrectedHereCountsFromTheReadingThatCameMeanwhile)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 1000);
    folder.add("00012", firstDay.addDays(7), 1700);
    AccountWorkCopy account({.folder = folder.path(), .machine = "00012"});
    folder.add("00012", firstDay.addDays(5), 1500);
    setCounter(account, 2, 1800);
    OBRACUNAJ_JEDNU_STAVKU1(account, 2);
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
    EXPECT_EQ(folder.open().row(2).whole(ZARA1_), 300);
}

TEST(WriteBack, NewReadingFollowsANumberThatWasChangedMeanwhile)
{
    const Firm firm;
    firm.addMachine(u"00012", u"Amulet", {{JMBR_, u"22"}}); // 11 has passed to it
    firm.add(APFIR, {{FMBR_, u"22"}});
    firm.add(APFIR, {{FMBR_, u"33"}});
    AccountWorkCopy account({.folder = firm.path(), .machine = "00012"});
    account.add({.company = "11"});
    account.add({.company = "33"});
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
    EXPECT_EQ(firm.column(APT, VEZA_), QStringList({"22", "33"}));
}
