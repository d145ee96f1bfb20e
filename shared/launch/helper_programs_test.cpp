#include "shared/launch/helper_programs.h"

#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "shared/launch/uncalled.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace launch;

namespace {

class Helpers : public testing::Test {
protected:
    Helpers() { QDir().mkpath(program / u"DBF"_s); }

    ProgramFolder program;
    ScriptedBoxes boxes;
    programs::StartRecorder started;
};

TEST_F(Helpers, MenuEntriesFollowWhatWasThereWhenTheWindowOpened)
{
    started.missing = {u"PACKRAT.EXE"_s};
    HelperPresence presence = INIT_FINDFILE();
    EXPECT_TRUE(presence.FINDFILE(u"KEYWARDEN.EXE "_s));
    EXPECT_FALSE(presence.FINDFILE(u"PACKRAT.EXE"_s));

    boxes.expectView(u"t.txt"_s);
    INIT_FINDFILE_KONTROLA(presence);
    const QByteArray report = program.read(u"TXT/t.txt"_s) + program.read(u"txt/t.txt"_s);
    EXPECT_TRUE(report.contains("3   -- PACKRAT.EXE...................*")) << report.toStdString();
    EXPECT_TRUE(report.endsWith("12  -- SNAPVIEW.EXE.................. "));

    boxes.expect(u"Uključen prikaz menija ako nema EXE programa"_s);
    DISABLE_MENI(1);
    EXPECT_FALSE(presence.FINDFILE(u"PACKRAT.EXE"_s)) << "until the window opens again";
    EXPECT_TRUE(INIT_FINDFILE().FINDFILE(u"PACKRAT.EXE"_s));
}

TEST_F(Helpers, StartsOrTellsWhatIsMissing)
{
    started.missing = {u"PACKRAT.EXE"_s};
    START2(u"\\EXTRA\\TOOLBAR\\CALENDAR.EXE"_s, u"Kalendar"_s);
    START1(u"KEYWARDEN.EXE "_s);
    ASSERT_EQ(started.starts.size(), 2u);
    EXPECT_TRUE(started.starts[0].program.startsWith(program.path()));
    EXPECT_FALSE(started.starts[0].waited);
    EXPECT_TRUE(started.starts[1].waited);

    START1(u"PACKRAT.EXE"_s);
    EXPECT_EQ(boxes.shown().back().kind, ScriptedBoxes::Shown::Tone);
    boxes.expect(u"Uključen prikaz naziva EXE programa"_s);
    PRIKAZ_EXE(1);
    boxes.expect(u"NEMA PROGRAMA"_s);
    START1(u"PACKRAT.EXE"_s);
    EXPECT_EQ(boxes.last().text, u"Nema programa\n\nPACKRAT.EXE"_s);
    EXPECT_EQ(started.starts.size(), 2u);
}

} // namespace
