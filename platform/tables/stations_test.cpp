#include "platform/tables/batch.h"
#include "platform/text/literals.h"
#include "testing/table_items.h"
#include "testing/table_stations.h"
#include "testing/temporary_folder.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QProcess>

#include <gtest/gtest.h>

static QString program()
{
    return QStringLiteral(TABLE_STATIONS_FILE);
}

TEST(Stations, KilledAtAnyMomentLeaveWholeRowsTrueOrdersAndAllTheMoney)
{
    const TemporaryFolder folder;
    stations::makeFolder(folder.path());
    EXPECT_EQ(stations::killStations(program(), folder.path(), 40, 7), "");
}

TEST(Stations, WithoutPowerAtAnyMomentKeepTheSame)
{
    for (unsigned seed = 1; seed <= 5; ++seed)
        EXPECT_EQ(stations::cutPower(20, seed), "");
}

TEST(Stations, ThatWriteWithoutPauseLeaveTheOthersTheirTurn)
{
    const TemporaryFolder folder;
    stations::makeFolder(folder.path());
    tables::Table table(folder.path(), items::layoutOfTwo);
    tables::Batch many(folder.path());
    for (int i = 0; i < 100'000; ++i) // reading their order takes longer than any gap between two writes
        many.append(table, items::item(table, i, i));
    ASSERT_TRUE(many.commit());

    QProcess busy;
    busy.start(program(), {u"work-without-pause"_s, folder.path()});
    for (const quint64 number = table.changeNumber(); table.changeNumber() == number;)
        ASSERT_FALSE(busy.waitForFinished(1));
    QElapsedTimer clock;
    clock.start();
    const size_t count = table.count();
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(table.orderBy("ROBS_+DTOS(DAT1_)").records().size(), count);
    for (int i = 0; i < 100; ++i) {
        tables::Row row = table.row(2);
        row.set(items::OPIS_, QString::number(i));
        ASSERT_TRUE(table.store(row));
    }
    EXPECT_LT(clock.elapsed(), 60'000); // five seconds on a very busy computer
    EXPECT_EQ(busy.state(), QProcess::Running);
    busy.kill();
    busy.waitForFinished();
}
