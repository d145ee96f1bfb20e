#include "platform/tables/stations.h"

#include "testing/temporary_folder.h"

#include <QCoreApplication>
#include <gtest/gtest.h>

TEST(Stations, KilledAtAnyMomentLeaveWholeRowsTrueOrdersAndAllTheMoney)
{
    const TemporaryFolder folder;
    stations::makeFolder(folder.path());
    const QString program = QCoreApplication::applicationDirPath() + QStringLiteral("/table_stations");
    EXPECT_EQ(stations::killStations(program, folder.path(), 40, 7), "");
}

TEST(Stations, WithoutPowerAtAnyMomentKeepTheSame)
{
    for (unsigned seed = 1; seed <= 5; ++seed)
        EXPECT_EQ(stations::cutPower(20, seed), "");
}
