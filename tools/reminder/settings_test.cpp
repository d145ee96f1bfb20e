#include "tools/reminder/settings.h"

#include "platform/programs/starter.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"
#include "tools/reminder/launch.h"

#include <gtest/gtest.h>

using namespace reminder;

namespace {

class ReminderSettings : public testing::Test {
protected:
    Settings from(const QByteArray& ini) const
    {
        folder.write(u"Reminder.ini"_s, ini);
        desk::IniStore store(folder / u"Reminder.ini"_s);
        return {store, folder.path(), 1000};
    }
    const TemporaryFolder folder;
};

TEST_F(ReminderSettings, MarkersAndOlderColumns)
{
    for (const auto& [written, marker] :
         {std::pair{"[]", "[$]"}, {"\" $ d \"", " $ d "}, {"", ">$<"}, {"\"", ">$<"}, {"!", "!$!"}})
        EXPECT_EQ(from("[Date]\nAdvanceMarker=" + QByteArray(written)).AdvanceMarker.toStdString(), marker);
    EXPECT_EQ(from("[Main]\nCols=1;2;3;400;").Cols, (std::array{1, 2, 3, 25, 400}));
}

TEST_F(ReminderSettings, HistoryReachesBackBeforeTheLastRun)
{
    for (const auto& [last, start] : {std::pair{900, 893}, {1000, 992}}) {
        Settings settings = from("[Date]\nLast=" + QByteArray::number(last));
        settings.runsOn(1000);
        settings.runsOn(1000);
        EXPECT_EQ(settings.historyStart(), start) << last;
    }
}

TEST_F(ReminderSettings, LaunchTexts)
{
    const Settings settings = from("[Launch]\nEdit=tools\\%REMINDER_TEST%\n");
    qputenv("REMINDER_TEST", "editor");
    ScriptedBoxes boxes;
    programs::StartRecorder started;
    started.missing = {u"plan.pdf"_s};
    for (const char* text : {"EDIT \"a b\" %REMINDER_TEST%; rm", "open docs\\plan.pdf", "", " edit", "call Ana"})
        launch(QString::fromLatin1(text), settings, folder.path());
    ASSERT_EQ(started.starts.size(), 2u);
    EXPECT_EQ(started.starts[0].program, folder / u"tools/editor"_s);
    EXPECT_EQ(started.starts[0].arguments, QStringList({"a b", "editor;", "rm"}));
    EXPECT_EQ(started.starts[0].folder, folder.path());
    EXPECT_EQ(started.starts[1].arguments, QStringList{folder / u"docs/plan.pdf"_s});
    EXPECT_EQ(boxes.count(ScriptedBoxes::Shown::Sound), 1);
}

} // namespace
