// Several stations in one account, while others pack its table, and every kind of trouble with the disk: what was
// confirmed is there once, and nothing else.
#include "platform/text/literals.h"
#include "shared/accounts/reading/items_for_tests.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/database.h"
#include "testing/account_station.h"
#include "testing/failing_disk.h"
#include "testing/guest_station.h"
#include "testing/typed_reading.h"

#include <QCoreApplication>
#include <QProcess>
#include <QScopeGuard>

using namespace accounts;
using namespace database;
using tables::FailingDisk;
using tables::Row;
using tables::Table;
using Trouble = FailingDisk::Trouble;

namespace {

struct Content {
    int readings = 0;
    qint64 mysteries = 0;
};

Content contentOf(const QString& folder)
{
    Content content;
    const Table table(folder, APT);
    table.forEach([&](const Row& row) {
        if (!isDeadRow(row)) {
            ++content.readings;
            content.mysteries += row.whole(MISTERY1_);
        }
        return true;
    });
    EXPECT_EQ(table.orderBy(byCodeAndReading).range({u"00012"_s}).count(), content.readings);
    return content;
}

void pack(const QString& folder)
{
    Table table(folder, APT, tables::Access::Exclusive);
    if (table) {
        EXPECT_TRUE(tables::pack(table, isDeadRow));
    }
}

QStringList rowsOf(const QString& folder)
{
    QStringList rows;
    Table(folder, APT).forEach([&](const Row& row) {
        rows += QString::fromLatin1(row.bytes());
        return true;
    });
    return rows;
}

} // namespace

TEST(AccountSteps, WhatThreeStationsWereToldIsStoredIsThereOnce)
{
    const AccountFolder folder;
    Content told;
    int refused = 0;
    for (int round = 0; refused == 0 && round < 5; ++round) { // on a busy computer they may never meet in one
        std::array<QProcess, 3> stations;
        const auto work = [&](int station) {
            return QStringList{folder.path(), u"00012"_s, QString::number(3 * round + station), u"60"_s};
        };
        stations::startGuest(stations[0], ACCOUNT_STATION_FILE, work(0));
        {
            const Table items(folder.path(), APT); // the others begin once the guest is at work
            for (const quint64 before = items.changeNumber(); items.changeNumber() == before;)
                ASSERT_FALSE(stations[0].waitForFinished(1));
        }
        stations[1].start(ACCOUNT_STATION_FILE, work(1));
        stations[2].start(ACCOUNT_STATION_FILE, work(2));
        const auto isWorking = [](const QProcess& station) { return station.state() != QProcess::NotRunning; };
        while (std::ranges::any_of(stations, isWorking)) {
            pack(folder.path());
            for (QProcess& station : stations)
                station.waitForFinished(20);
        }
        for (QProcess& station : stations) {
            EXPECT_EQ(station.exitCode(), 0);
            const QByteArrayList numbers = station.readAllStandardOutput().simplified().split(' ');
            told.readings += numbers.value(0).toInt();
            told.mysteries += numbers.value(1).toLongLong();
            refused += numbers.value(2).toInt();
        }
    }
    const Content stored = contentOf(folder.path());
    EXPECT_EQ(stored.readings, told.readings);
    EXPECT_EQ(stored.mysteries, told.mysteries);
    EXPECT_GT(refused, 0) << "they never met";
}

TEST(AccountSteps, StoppedAtAnyCallAStepLosesAndDoublesNothing)
{
    FailingDisk empty;
    const auto restore = qScopeGuard([before = tables::useStorage(&empty)] { tables::useStorage(before); });
    const QString folder = u"data"_s;
    ASSERT_TRUE(tables::createTable(folder, APT));
    {
        AccountWorkCopy account({.folder = folder, .machine = u"00012"_s});
        for (int day = 0; day < 4; ++day)
            ASSERT_TRUE(addReading(account, {.time = firstDay.addDays(day).startOfDay()},
                                   [&](Row& row) { (void)row.setWhole(ULAZ1_, 100 * (day + 1)); }));
    }
    const std::function<tables::Result(AccountWorkCopy&, Step&, EditedReading&)> steps[] = {
        [](AccountWorkCopy& account, Step& step, EditedReading&) {
            if (!step.apply)
                step = account.add({.time = firstDay.addDays(9).startOfDay()});
            return account.VRATI_RACUN_U_ARHIVU(step);
        },
        [](AccountWorkCopy& account, Step& step, EditedReading&) {
            if (!step.apply)
                step = account.PONISTI_STAVKU(2);
            return account.VRATI_RACUN_U_ARHIVU(step);
        },
        [](AccountWorkCopy&, Step&, EditedReading& reading) {
            typeInto(reading, [](Row& row) {
                row.set(DAT1_, firstDay.addDays(3));
                (void)row.setWhole(ULAZ1_, 450);
            });
            return reading.store();
        },
        [](AccountWorkCopy& account, Step&, EditedReading&) { return OBRACUNAJ_RACUN(account); }};
    const AccountWorkCopy::Choice choice{.folder = folder, .machine = u"00012"_s};
    const struct {
        const char* name;
        Trouble trouble;
        bool isPowerCut;
    } cases[] = {{"killed", Trouble::Stop, false},
                 {"power cut", Trouble::Stop, true},
                 {"one failed call", Trouble::OneCall, false},
                 {"share gone for a while", Trouble::FromHere, false}};

    for (size_t which = 0; which < std::size(steps); ++which) {
        // The calculation has something to do.
        const std::unique_ptr<FailingDisk> start = empty.copy();
        tables::useStorage(start.get());
        if (which == 3) {
            AccountWorkCopy account({.folder = folder, .machine = u"00012"_s});
            ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.PONISTI_STAVKU(2)));
        }
        const QStringList untouched = rowsOf(folder);
        const std::unique_ptr<FailingDisk> sound = start->copy();
        tables::useStorage(sound.get());
        {
            AccountWorkCopy account({.folder = folder, .machine = u"00012"_s});
            EditedReading reading(account, 2);
            Step step;
            ASSERT_TRUE(steps[which](account, step, reading));
        }
        const QStringList after = rowsOf(folder);
        ASSERT_NE(after, untouched);
        for (const auto& each : cases) {
            bool wasReached = true;
            for (int call = 1; wasReached; ++call) {
                SCOPED_TRACE(
                    u"step %1, %2 at call %3"_s.arg(which).arg(QLatin1String(each.name)).arg(call).toStdString());
                const std::unique_ptr<FailingDisk> disk = start->copy();
                tables::useStorage(disk.get());
                auto account = std::make_unique<AccountWorkCopy>(choice);
                auto reading = std::make_unique<EditedReading>(*account, 2);
                Step step;
                disk->troubleAt(call, each.trouble);
                const tables::Result answer = steps[which](*account, step, *reading);
                wasReached = disk->wasReached();
                if (each.trouble == Trouble::Stop) {
                    reading.reset();
                    account.reset();
                    each.isPowerCut ? disk->restartAfterPowerCut(unsigned(call)) : disk->restart();
                    const QStringList found = rowsOf(folder);
                    ASSERT_TRUE(found == after || (found == untouched && !answer));
                    continue;
                }
                disk->troubleAt(0, Trouble::None);
                if (!answer && call % 2 == 0) { // somebody else comes first, and may bring it to its end
                    tables::OtherStation other(*disk);
                    tables::useStorage(&other);
                    EXPECT_TRUE(rowsOf(folder) == after || rowsOf(folder) == untouched);
                    tables::useStorage(disk.get());
                }
                ASSERT_TRUE(answer || steps[which](*account, step, *reading)); // the user tries again
                ASSERT_EQ(rowsOf(folder), after);
            }
        }
    }
}

// After a doubtful attempt more is typed before the form is closed again.
TEST(AccountSteps, WhatWasTypedAfterAFailedAttemptIsStoredToo)
{
    FailingDisk start;
    const auto restore = qScopeGuard([before = tables::useStorage(&start)] { tables::useStorage(before); });
    const QString folder = u"data"_s;
    ASSERT_TRUE(tables::createTable(folder, APT));
    {
        AccountWorkCopy account({.folder = folder, .machine = u"00012"_s});
        ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU(account.add({.time = firstDay.startOfDay()})));
    }
    bool wasReached = true;
    for (int call = 1; wasReached; ++call) {
        const std::unique_ptr<FailingDisk> disk = start.copy();
        tables::useStorage(disk.get());
        AccountWorkCopy account({.folder = folder, .machine = u"00012"_s});
        EditedReading reading(account, 1);
        typeInto(reading, [](Row& row) { (void)row.setWhole(ULAZ1_, 100); });
        disk->troubleAt(call, Trouble::FromHere);
        (void)reading.store();
        wasReached = disk->wasReached();
        disk->troubleAt(0, Trouble::None);
        typeInto(reading, [](Row& row) { (void)row.setWhole(IZLA1_, 40); });
        ASSERT_TRUE(reading.store()) << call;
        const Row stored = Table(folder, APT).row(1);
        ASSERT_EQ(stored.whole(ULAZ1_), 100) << call;
        ASSERT_EQ(stored.whole(ZARA1_), 60) << call;
        ASSERT_EQ(Table(folder, APT).count(), 1u) << call;
    }
}
