#include "shared/session/database_status.h"

#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace session;

TEST(DatabaseStatus, ShowsWhichDatabaseIsTheWorkingOne)
{
    const ProgramFolder program;
    ScriptedBoxes boxes;
    const DataFolder own{.folder = program / u"FIRME/FIRMA-01/2024"_s};
    const DataFolder elsewhere{.folder = u"/mnt/data/FIRMA-01/2024"_s};
    EXPECT_EQ(XSTATUS_BAZE_PODATAKA(elsewhere).local, DatabaseStatus::NotFound);
    QDir().mkpath(own.folder);
    EXPECT_EQ(XSTATUS_BAZE_PODATAKA(elsewhere).local, DatabaseStatus::NotActive);
    EXPECT_EQ(XSTATUS_BAZE_PODATAKA(own).local, DatabaseStatus::Working);
    EXPECT_EQ(XSTATUS_BAZE_PODATAKA(own).localPicture, 1057);
    boxes.expect(u"LOC LOKALNA • RADNA BAZA PODATAKA"_s);
    __DATABASE__STATUS(own);
    EXPECT_TRUE(boxes.last().text.contains(u"ADS • SERVER Baza Podataka je isključena"_s));
    boxes.expect(u"LOC • Lokalna Baza Podataka nije aktivna"_s);
    __DATABASE__STATUS(elsewhere);

    program.write(u"ADS"_s, "");
    EXPECT_EQ(XSTATUS_BAZE_PODATAKA(own).server, DatabaseStatus::NotFound);
    EXPECT_EQ(XSTATUS_BAZE_PODATAKA(own).local, DatabaseStatus::NotFound);
    boxes.expect(u"ADS • Server Baza Podataka nije nađena"_s);
    __DATABASE__STATUS(own);
}
