#include "shared/accounts/steps/account_work_copy.h"

#include "platform/text/literals.h"
#include "shared/accounts/steps/open_account_for_tests.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/database.h"
#include "testing/typed_reading.h"

#include <QFile>

#include <filesystem>

using namespace accounts;
using namespace database;
using tables::Outcome;
using tables::Row;
using tables::Table;

namespace {

void pack(const AccountFolder& folder)
{
    Table table(folder.path(), APT, tables::Access::Exclusive);
    EXPECT_TRUE(tables::pack(table, isDeadRow));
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

    EXPECT_EQ(shown(OpenAccount(folder)).size(), 5);
    EXPECT_EQ(shown(OpenAccount(folder, u"12 "_s)), QStringList({"11.3. 200 0", "21.3. 300 0"}));
    EXPECT_EQ(shown(OpenAccount(folder, u"1234567890123456"_s)), QStringList("18.3. 270 0"));
    EXPECT_EQ(shown(OpenAccount(folder, u""_s)), QStringList("16.3. 250 0"));
    EXPECT_EQ(shown(OpenAccount(folder, u"**"_s)), QStringList());
}

TEST(AccountWorkCopy, AStayInTheHistoryShowsItsOwnReadingsAlone)
{
    const AccountFolder folder;
    Table history = folder.open(APTI);
    for (const int day : {5, 9, 12}) {
        Row row = history.row(folder.add("00012", firstDay.addDays(day), 100 * day, 0, "12", APTI));
        row.set(DAT3_, firstDay.addDays(day));
        ASSERT_TRUE(history.store(row));
    }
    const AccountWorkCopy stay({.folder = folder.path(),
                                .machine = u"00012"_s,
                                .records = Records::History,
                                .historyDate = firstDay.addDays(9)});
    EXPECT_EQ(shown(stay), QStringList("10.3. 900 0"));
}

TEST(AccountWorkCopy, EachStepIsStoredAtOnceAndCountsFromWhatOthersStored)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    OpenAccount account(folder), other(folder);

    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add(
        {.group = "07", .company = "1234567890123456", .reader = 7, .time = {firstDay.addDays(9), QTime(9, 5, 59)}})));
    const Row added = folder.open().row(2);
    EXPECT_EQ(added.text(VEZA_), "1234567890123");
    EXPECT_EQ(added.text(LICE_) + added.text(SAT1_) + added.text(OPIS_) + added.text(GRUP_), "0709:05Play07");

    ASSERT_TRUE(other.read(firstDay.addDays(5), 150));
    EXPECT_EQ(shown(other), QStringList({"1.3. 100 0", "6.3. 150 50", "10.3. 0 0"}));
    ASSERT_TRUE(account.enter(account.current(), 170));
    EXPECT_EQ(shown(account), QStringList({"1.3. 100 0", "6.3. 150 50", "10.3. 170 20"}));
    ASSERT_TRUE(account.cancel(2));
    EXPECT_EQ(shown(account), QStringList({"1.3. 100 0", "10.3. 170 20"})); // the next one waits for CALCULATION
    EXPECT_EQ(shown(account), stored(folder));
    EXPECT_EQ(folder.open().row(3).text(OPIS_), "* PONISTENO *");
    ASSERT_TRUE(OBRACUNAJ_RACUN(account));
    EXPECT_EQ(stored(folder), QStringList({"1.3. 100 100", "10.3. 170 70"}));
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.cancelAll()));
    EXPECT_EQ(stored(folder), QStringList());
}

TEST(AccountWorkCopy, WhatSomebodyElseCalculatedMeanwhileStays)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    folder.add("00012", firstDay.addDays(1), 250);
    OpenAccount account(folder);
    EditedReading reading(account, 2);
    ASSERT_TRUE(OBRACUNAJ_RACUN(*std::make_unique<OpenAccount>(folder)));
    Row typed = reading.row();
    ASSERT_TRUE(typed.setWhole(MESEC_, 3) && reading.table().store(typed) && reading.store());
    EXPECT_EQ(stored(folder), QStringList({"1.3. 100 100", "2.3. 250 150"}));
}

TEST(AccountWorkCopy, WhoTypesOnInAnAccountThatSomebodyElseEmptiesIsOnlyRefused)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    OpenAccount account(folder), other(folder);
    EditedReading reading(account, 1);
    ASSERT_TRUE(other.cancel(1));
    Row typed = reading.row();
    ASSERT_TRUE(typed.setWhole(ULAZ1_, 150) && reading.table().store(typed));
    reading.OBRACUNAJ_JEDNU_STAVKU1();
    EXPECT_EQ(reading.store().outcome(), Outcome::Changed);
    EXPECT_EQ(stored(folder), QStringList());
}

TEST(AccountWorkCopy, AReadingIsFoundWhereverItStandsButNotWhenSomebodyChangedIt)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    folder.add("00012", firstDay, 100); // the same again
    folder.add("00012", firstDay.addDays(1), 200);
    OpenAccount account(folder), other(folder);
    ASSERT_TRUE(OBRACUNAJ_RACUN(other) && other.cancel(1));
    pack(folder);

    EXPECT_EQ(account.enter(3, 250), Outcome()); // stands two places further up
    const QStringList after{"1.3. 100 0", "2.3. 250 150"};
    EXPECT_EQ(stored(folder), after);

    const std::pair<const char*, std::function<tables::Result(OpenAccount&)>> steps[] = {
        {"correct it", [](OpenAccount& stale) { return stale.enter(2, 260); }},
        {"delete it", [](OpenAccount& stale) { return stale.cancel(2); }},
        {"empty the account", [](OpenAccount& stale) { return stale.VRATI_RACUN_U_ARHIVU(stale.cancelAll()); }}};
    for (const auto& [name, step] : steps) {
        OpenAccount stale(folder);
        const Row before = other.account().readings.back();
        ASSERT_TRUE(OpenAccount(folder).enter(2, 300));
        EXPECT_EQ(step(stale).outcome(), Outcome::Changed) << name;
        EXPECT_EQ(shown(stale), stored(folder)) << name;
        EXPECT_EQ(stored(folder).back(), "2.3. 300 200") << name;
        ASSERT_TRUE(OpenAccount(folder).enter(2, 250));
    }
    OpenAccount stale(folder);
    ASSERT_TRUE(OpenAccount(folder).cancel(2));
    EXPECT_EQ(stale.enter(2, 260).outcome(), Outcome::Changed);
    EXPECT_EQ(stored(folder), QStringList("1.3. 100 0"));
}

// Of two that were just begun, the other one is no substitute.
TEST(AccountWorkCopy, ATwinIsNotTakenForAReadingThatSomebodyFilledIn)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    const AccountWorkCopy::NewItem begun{.time = firstDay.startOfDay()};
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add(begun)));
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add(begun)));
    ASSERT_TRUE(OpenAccount(folder).enter(1, 100));
    EXPECT_EQ(account.enter(1, 110).outcome(), Outcome::Changed);
    EXPECT_EQ(stored(folder), QStringList({"1.3. 100 100", "1.3. 0 0"}));
}

// The table bears the change number that the open account knows, and other rows.
TEST(AccountWorkCopy, ARestoredBackupBelowAnOpenAccountLosesNoOtherMachinesReading)
{
    const struct {
        const char* name;
        std::function<Outcome(OpenAccount&)> step;
        Outcome outcome;
    } steps[] = {
        {"print", [](OpenAccount& stale) { return stale.readAgain().outcome(); }, Outcome::Ok},
        {"correct", [](OpenAccount& stale) { return stale.enter(2, 210).outcome(); }, Outcome::Changed},
        {"delete", [](OpenAccount& stale) { return stale.cancel(2).outcome(); }, Outcome::Changed},
        {"new", [](OpenAccount& stale) { return stale.read(firstDay.addDays(5), 250).outcome(); }, Outcome::Ok}};
    for (const auto& [name, step, outcome] : steps) {
        const AccountFolder folder;
        folder.add("00012", firstDay, 90, 0, "1");
        ASSERT_TRUE(OpenAccount(folder).enter(1, 100));
        const auto place = [&](const QString& file) { return std::filesystem::path((folder / file).toStdString()); };
        std::map<QString, std::pair<QByteArray, std::filesystem::file_time_type>> backup;
        for (const QString& file : {u"APT.DBF"_s, u"APT.NTX"_s, u"TABLES.JNL"_s})
            backup[file] = {folder.read(file), std::filesystem::last_write_time(place(file))};
        folder.add("00012", firstDay.addDays(1), 200, 0, "1");
        OpenAccount account(folder);
        const quint64 number = folder.open().changeNumber();
        for (const auto& [file, content] : backup) {
            folder.write(file, content.first);
            std::filesystem::last_write_time(place(file), content.second);
        }
        folder.add("00013", firstDay.addDays(2), 900, 0, "1");
        ASSERT_EQ(folder.open().changeNumber(), number);

        const bool isNew = name == QByteArrayView("new");
        EXPECT_EQ(step(account), outcome) << name;
        EXPECT_EQ(folder.open().row(2).text(ROBS_) + folder.open().row(2).shown(ULAZ1_).trimmed(), "00013900.00")
            << name;
        EXPECT_EQ(stored(folder), isNew ? QStringList({"1.3. 100 100", "6.3. 250 150"}) : QStringList("1.3. 100 100"));
        EXPECT_EQ(shown(account), stored(folder)) << name;
    }
}

// It changes a reading in its place and moves no change number, while another station has the table open.
TEST(AccountWorkCopy, AStepSeesWhatAnotherProgramHasWrittenMeanwhile)
{
    const struct {
        const char *before, *after;
        Outcome outcome;
        const char* second;
    } cases[] = {{"200.00", "220.00", Outcome::Changed, "2.3. 220 0"},
                 {"100.00", "110.00", Outcome::Ok, "2.3. 250 140"}}; // which the second one is counted from
    for (const auto& each : cases) {
        const AccountFolder folder;
        for (int day = 0; day < 3; ++day)
            folder.add("00012", firstDay.addDays(day), 100 * (day + 1));
        ASSERT_TRUE(OpenAccount(folder).enter(3, 310));
        const Table otherStation = folder.open();
        OpenAccount account(folder);
        folder.write(u"APT.DBF"_s, folder.read(u"APT.DBF"_s).replace(each.before, each.after));
        EXPECT_EQ(account.enter(2, 250).outcome(), each.outcome);
        EXPECT_EQ(stored(folder).value(1), QString::fromLatin1(each.second));
        EXPECT_EQ(shown(account), stored(folder));
    }
}

// The machine moves while its account is open: each new reading asks the register, not only the first one after that.
TEST(AccountWorkCopy, ANewReadingIsForTheCompanyThatTheRegisterNamesNow)
{
    const AccountFolder folder;
    Table machines = folder.open(APS);
    Row machine = machines.blank();
    machine.set(ROBS_, u"00012");
    machine.set(JMBR_, u"1");
    ASSERT_TRUE(machines.append(machine));
    OpenAccount account(folder);
    const Row asOpened = machine;
    machine.set(JMBR_, u"2");
    ASSERT_TRUE(machines.store(machine));
    for (int reading = 0; reading < 2; ++reading) {
        ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.machine = asOpened})));
        EXPECT_EQ(account.items().row(account.current()).text(VEZA_), "2") << reading;
    }
}

TEST(AccountWorkCopy, ReadAgainItShowsWhatOthersAddedAndStaysOnItsReading)
{
    const AccountFolder folder;
    folder.add("00012", firstDay.addDays(4), 500);
    OpenAccount account(folder), other(folder);
    account.workOn(1);
    ASSERT_TRUE(other.read(firstDay.addDays(2), 300));
    ASSERT_TRUE(account.readAgain());
    EXPECT_EQ(shown(account), QStringList({"3.3. 300 300", "5.3. 500 0"}));
    EXPECT_EQ(account.current(), 2u);
    ASSERT_TRUE(other.cancel(2));
    ASSERT_TRUE(account.readAgain());
    EXPECT_EQ(shown(account), QStringList("3.3. 300 300"));
    EXPECT_EQ(account.current(), 0u);
}

TEST(AccountWorkCopy, AnAccountOfOneCompanyCountsFromTheReadingsOfAll)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 1000, 0, "1");
    folder.add("00012", firstDay.addDays(2), 1500, 0, "2");
    folder.add("00012", firstDay.addDays(4), 1700, 0, "1");
    OpenAccount account(folder, u"2"_s);
    ASSERT_TRUE(OBRACUNAJ_RACUN(account));
    EXPECT_EQ(stored(folder), QStringList({"1.3. 1000 1000", "3.3. 1500 500", "5.3. 1700 200"}));
    EXPECT_EQ(shown(account), QStringList("3.3. 1500 500"));
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.cancelAll()));
    EXPECT_EQ(stored(folder).size(), 2);

    // The machine has moved since: the new reading is there to be filled in, and not an older one in its place.
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.company = u"3"_s})));
    EXPECT_EQ(account.items().row(account.current()).text(VEZA_), "3");
}

TEST(AccountWorkCopy, ReadingsOfOneDayStandInTheListAsInTheTable)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    ASSERT_TRUE(account.read(firstDay.addDays(1), 6000));
    ASSERT_TRUE(account.read(firstDay, 0)); // the memory was cleared, and the date is one day too early
    ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(OPIS_, u"CMC "); }));
    ASSERT_TRUE(typeReading(account, 1, [](Row& row) { row.set(DAT1_, firstDay.addDays(1)); }));
    EXPECT_EQ(account.current(), 2u);
    ASSERT_TRUE(account.read(firstDay.addDays(3), 500));
    const QStringList sound{"2.3. 6000 6000", "2.3. 0 0", "4.3. 500 500"};
    EXPECT_EQ(shown(account), sound);
    ASSERT_TRUE(OBRACUNAJ_RACUN(account));
    EXPECT_EQ(shown(account), sound);
    EXPECT_EQ(stored(folder), sound);
    EXPECT_EQ(shown(OpenAccount(folder)), sound);
}

TEST(AccountWorkCopy, WhatWasBegunAndNeverFilledInCountsForNothing)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 5000);
    OpenAccount account(folder);
    ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.time = firstDay.addDays(5).startOfDay()})));
    ASSERT_TRUE(account.read(firstDay.addDays(9), 5600));
    EXPECT_EQ(stored(folder).back(), "10.3. 5600 600");
    ASSERT_TRUE(OBRACUNAJ_RACUN(account));
    EXPECT_EQ(stored(folder).back(), "10.3. 5600 600");

    // The list stays on the reading that was only looked at, and does not go back to the new one.
    EXPECT_TRUE(EditedReading(account, 1).store());
    EXPECT_EQ(account.current(), 1u);
}

TEST(AccountWorkCopy, WhoOnlyLooksChangesNoByte)
{
    const AccountFolder folder;
    folder.add("00012", QDate(), 80'000); // an undated start of old data
    folder.add("00012", firstDay, 82'000);
    Table archive = folder.open();
    Row zero = archive.row(1);
    zero.set(OPIS_, u"ZERO");
    ASSERT_TRUE(archive.store(zero) && archive.close());
    const auto bytes = [&] {
        QByteArray all;
        for (const QString& name : {u"APT.DBF"_s, u"APT.NTX"_s}) {
            QFile file(folder.path() + u'/' + name);
            EXPECT_TRUE(file.open(QFile::ReadOnly));
            all += file.readAll();
        }
        return all;
    };
    ASSERT_TRUE(OBRACUNAJ_RACUN(*std::make_unique<OpenAccount>(folder)));
    const QByteArray before = bytes();
    {
        OpenAccount account(folder);
        account.markPhotos();
        EditedReading reading(account, 1);
        EXPECT_TRUE(reading.store());
        EXPECT_TRUE(OBRACUNAJ_RACUN(account)); // nothing is left to calculate
    }
    EXPECT_EQ(bytes(), before);
    EXPECT_EQ(stored(folder), QStringList({" 80000 0", "1.3. 82000 2000"}));
}

TEST(AccountWorkCopy, ABusyTableTakesTheStepLater)
{
    const AccountFolder folder;
    OpenAccount account(folder);
    Step step = account.add({.time = firstDay.startOfDay()});
    {
        const Table maintenance(folder.path(), APT, tables::Access::Exclusive);
        const tables::Result answer = account.VRATI_RACUN_U_ARHIVU(step);
        EXPECT_EQ(answer.outcome(), Outcome::Held);
        EXPECT_EQ(answer.title(), "2. Registar-Račun : Pokušajte kasnije");
        EXPECT_EQ(OpenAccount(folder).answer().outcome(), Outcome::Held);
    }
    EXPECT_TRUE(account.VRATI_RACUN_U_ARHIVU(step));
    EXPECT_EQ(folder.open().count(), 1);
}

TEST(AccountWorkCopy, DamagedNumberKeepsNoReadingFromBeingStored)
{
    const AccountFolder folder;
    folder.add("00012", firstDay, 100);
    Table archive = folder.open();
    Row damaged = archive.row(1);
    damaged.setStored(ULAZ1_, "99999999999999999");
    ASSERT_TRUE(archive.store(damaged));
    OpenAccount account(folder);
    ASSERT_TRUE(account.enter(1, 150));
    EXPECT_EQ(stored(folder), QStringList("1.3. 150 150"));
}
