#include "shared/accounts/account_work_copy.h"

#include "platform/text/literals.h"
#include "shared/accounts/items_for_tests.h"
#include "shared/accounts/recalculation.h"

using namespace accounts;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

QStringList shown(const Table& table, const tables::Order& order)
{
    QStringList rows;
    table.forEach(order, [&](const Row& row) {
        rows +=
            row.text(ROBS_) + u' ' + row.date(DAT1_).toString(u"d.M."_s) + u' ' + QString::number(row.whole(ULAZ1_));
        return true;
    });
    return rows;
}

} // namespace

TEST(AccountWorkCopy, TakesTheItemsOfOneMachineAndCompany)
{
    const AccountFolder folder;
    folder.add("00012", firstDay.addDays(20), 300, 0, "12");
    folder.add("00012", firstDay, 100, 0, "123");
    folder.add("00012", firstDay.addDays(10), 200, 0, "  12");
    folder.add("00012", firstDay.addDays(15), 250, 0, "");
    folder.add("00012", firstDay.addDays(17), 270, 0, "1234567890123");
    folder.add("00013", firstDay, 900, 0, "12");

    const auto taken = [&](const char* company) {
        AccountWorkCopy copy({.folder = folder.path(), .machine = "00012", .company = company});
        EXPECT_TRUE(copy.answer());
        return shown(copy.items(), copy.order());
    };
    EXPECT_EQ(taken("*").size(), 5);
    EXPECT_EQ(taken("12 "), QStringList({"00012 11.3. 200", "00012 21.3. 300"}));
    EXPECT_EQ(taken("1234567890123456"), QStringList("00012 18.3. 270"));
    EXPECT_EQ(taken(""), QStringList("00012 16.3. 250"));
    EXPECT_EQ(taken("**"), QStringList());
}

TEST(AccountWorkCopy, StoresWhatWasChangedAddedAndCancelled)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    folder.add("00013", firstDay, 900);
    folder.add("00012", firstDay.addDays(5), 200);

    AccountWorkCopy copy({.folder = folder.path(), .machine = "00012"});
    Row second = copy.items().row(2);
    EXPECT_EQ(second.whole(MERVO_), 3);
    ASSERT_TRUE(second.setWhole(ULAZ1_, 250));
    ASSERT_TRUE(copy.items().store(second));
    copy.add(
        {.group = "07", .company = "1234567890123456", .reader = 7, .time = {firstDay.addDays(9), QTime(9, 5, 59)}});
    copy.PONISTI_STAVKU(1);
    EXPECT_EQ(shown(copy.items(), copy.order()), QStringList({"*****  0", "00012 6.3. 250", "00012 10.3. 0"}));
    EXPECT_EQ(shown(folder.open(), folder.open().recordOrder()).size(), 3) << "written before the end";

    ASSERT_TRUE(copy.VRATI_RACUN_U_ARHIVU());
    ASSERT_TRUE(copy.VRATI_RACUN_U_ARHIVU()) << "a second call stores nothing twice";
    const Table archive = folder.open();
    EXPECT_EQ(shown(archive, archive.recordOrder()),
              QStringList({"*****  0", "00013 1.3. 900", "00012 6.3. 250", "00012 10.3. 0"}));
    const Row added = archive.row(4);
    EXPECT_EQ(added.text(VEZA_), "1234567890123");
    EXPECT_EQ(added.text(LICE_) + added.text(SAT1_) + added.text(OPIS_) + added.text(GRUP_), "0709:05Play07");
    EXPECT_EQ(archive.row(1).text(OPIS_), "* PONISTENO *");
    EXPECT_EQ(archive.row(1).whole(MERVO_), 1);
}

TEST(AccountWorkCopy, KnowsNewReadingsWithoutCountersAlsoBehindThoseOfAnotherCompany)
{
    const AccountFolder folder;
    AccountWorkCopy first({.folder = folder.path(), .machine = "00012"});
    first.add({.time = {firstDay, QTime(9, 0)}});
    EXPECT_TRUE(first.unfilledDates().empty()); // the machine begins at 0

    folder.add("00012", firstDay, 100, 0, "123");
    folder.add("00012", firstDay.addDays(9), 300, 0, "123");
    AccountWorkCopy copy({.folder = folder.path(), .machine = "00012", .company = u"12"_s});
    copy.add({.time = {firstDay.addDays(5), QTime(9, 0)}});
    EXPECT_EQ(copy.unfilledDates(), std::vector{firstDay.addDays(5)});

    // At the next closings they are told only when something has been counted from them.
    ASSERT_TRUE(copy.VRATI_RACUN_U_ARHIVU());
    EXPECT_TRUE(copy.unfilledDates().empty());
    copy.add({.time = {firstDay.addDays(6), QTime(9, 0)}});
    const tables::RecordNumber filled = copy.add({.time = {firstDay.addDays(7), QTime(9, 0)}});
    Row row = copy.items().row(filled);
    ASSERT_TRUE(row.setWhole(ULAZ1_, 200));
    copy.store(row);
    EXPECT_EQ(copy.unfilledDates(), (std::vector{firstDay.addDays(5), firstDay.addDays(6)}));
    ASSERT_TRUE(copy.VRATI_RACUN_U_ARHIVU());

    AccountWorkCopy looking({.folder = folder.path(), .machine = "00012"});
    EXPECT_TRUE(looking.unfilledDates().empty());
    OBRACUNAJ_RACUN(looking);
    EXPECT_EQ(looking.unfilledDates().size(), 2u);
}

TEST(AccountWorkCopy, BusyTableLosesNothing)
{
    const AccountFolder folder;
    AccountWorkCopy copy({.folder = folder.path(), .machine = "00012"});
    copy.add({.time = {firstDay, QTime(9, 0)}});
    {
        const Table maintenance(folder.path(), APT, tables::Access::Exclusive);
        const tables::Result answer = copy.VRATI_RACUN_U_ARHIVU();
        EXPECT_EQ(answer.outcome(), tables::Outcome::Held);
        EXPECT_FALSE(AccountWorkCopy::isRowBusy(answer));
        EXPECT_EQ(answer.title(), "2. Registar-Račun : Pokušajte kasnije");
        EXPECT_EQ(AccountWorkCopy({.folder = folder.path(), .machine = "00012"}).answer().outcome(),
                  tables::Outcome::Held);
    }
    EXPECT_TRUE(copy.VRATI_RACUN_U_ARHIVU());
    EXPECT_EQ(folder.open().count(), 1);
}
