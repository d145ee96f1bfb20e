#include "shared/session/location_dialog.h"

#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/session/firms.h"
#include "shared/session/session_row.h"
#include "testing/firm.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QDate>
#include <QDir>

#include <gtest/gtest.h>

using namespace session;

TEST(LocationDialog, MakesAFirmAndItsNextYearAndSwitchesToIt)
{
    const text::TestClock december(QDate(2026, 12, 31));
    const ProgramFolder program;
    const Created first = newFirm(program / u"FIRME"_s, u"Zlatna Šansa"_s, 2024);
    ASSERT_TRUE(first.result);
    ASSERT_TRUE(storeSessionRow(first.data));
    Session session{.data = first.data};

    ScriptedBoxes boxes;
    boxes.expectPrompt(u"New firm"_s, {u"Čarobni točak i sinovi"_s});
    boxes.expect(u"Formirati godinu"_s);
    WindowSteps steps{
        {.window = u"Location"_s, .keys = u"{F2}"_s},
        {.window = u"Location"_s, .keys = u"{F3}"_s},
        {.window = u"Location"_s, .picture = u"location-dialog"_s, .keys = u"{Enter}"_s},
    };
    EXPECT_TRUE(LOKACIJA_PROGRAMA_DATABASE(session));
    EXPECT_EQ(session.data.folder, program / u"FIRME/FIRMA-02/2027"_s);
    EXPECT_EQ(session.data.firmName, u"Čarobni točak i sinovi"_s);
    EXPECT_EQ(readSessionRow().data.folder, session.data.folder) << "the next start opens it";
}

TEST(LocationDialog, AYearThatHoldsDataIsNotMadeAgain)
{
    const ProgramFolder program;
    const Created old = newFirm(program / u"FIRME"_s, u"Alfa"_s, 2026);
    appendGiven(old.data.folder, database::APS, {{database::ROBS_, u"00123"}});
    ASSERT_TRUE(newYear(old.data, 2027).result);

    ScriptedBoxes boxes;
    boxes.expect(u"Formirati godinu 2027"_s);
    boxes.expect(u"The year 2027 is there already"_s);
    WindowSteps steps{{.window = u"Location"_s, .keys = u"{F3}"_s}, {.window = u"Location"_s, .keys = u"{Esc}"_s}};
    EXPECT_FALSE(chooseDatabase(old.data));
}

TEST(LocationDialog, FindsFirmsInAnotherFolder)
{
    const ProgramFolder program;
    const TemporaryFolder share;
    ASSERT_TRUE(newFirm(share / u"FIRME"_s, u"Alfa"_s, 2023).result);
    const Created wanted = newFirm(share / u"FIRME"_s, u"Beta"_s, 2024);
    ASSERT_TRUE(wanted.result);
    const Created latest = newFirm(share / u"other/FIRME"_s, u"Gama"_s, 2024);
    ASSERT_TRUE(latest.result && newFirm(share / u"other/FIRME"_s, u"Delta"_s, 2024).result);
    appendGiven(latest.data.folder, database::APS, {{database::ROBS_, u"00123"}});
    for (const QString& emptyYear : {u"2022"_s, u"2025"_s})
        ASSERT_TRUE(QDir(share / u"other/FIRME/FIRMA-01"_s).mkdir(emptyYear));

    ASSERT_TRUE(newFirm(program / u"FIRME"_s, u"Old"_s, 2024).result); // is not offered in place of a missing drive
    const TemporaryFolder empty;
    ScriptedBoxes boxes;
    boxes.expectFile(u"Folder of the database"_s, empty.path());
    boxes.expectFile(u"Folder of the database"_s, wanted.data.folder);
    WindowSteps steps{
        {.window = u"Location"_s, .picture = u"location-missing"_s, .click = u"Use"_s}, // nothing to use
        {.window = u"Location"_s, .keys = u"{F4}"_s},
        {.window = u"Location"_s, .click = u"Use"_s}, // nor here
        {.window = u"Location"_s, .keys = u"{F4}"_s},
        {.window = u"Location"_s, .click = u"Use"_s},
    };
    const std::optional<DataFolder> chosen = chooseDatabase({.folder = share / u"away/FIRME/FIRMA-01/2024"_s});
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->folder, wanted.data.folder);
    EXPECT_EQ(chosen->firmName, u"Beta"_s);

    boxes.expectFile(u"Folder of the database"_s, share / u"other/FIRME/FIRMA-02"_s); // a firm is as good as all
    WindowSteps others{{.window = u"Location"_s, .keys = u"{F4}"_s}, {.window = u"Location"_s, .click = u"Use"_s}};
    const std::optional<DataFolder> offered = chooseDatabase(*chosen);
    ASSERT_TRUE(offered);
    EXPECT_EQ(offered->folder, latest.data.folder) << "the latest year in use";

    ASSERT_TRUE(storeSessionRow(*chosen));
    Session session{.data = *chosen};
    boxes.expectFile(u"Folder of the database"_s, latest.data.folder);
    WindowSteps again{{.window = u"Location"_s, .keys = u"{F4}"_s}, {.window = u"Location"_s, .click = u"Use"_s}};
    EXPECT_TRUE(LOKACIJA_PROGRAMA_DATABASE(session));
    EXPECT_EQ(session.data.folder, latest.data.folder);
}
