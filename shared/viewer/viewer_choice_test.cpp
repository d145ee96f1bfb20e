#include "shared/viewer/viewer_choice.h"

#include "platform/programs/starter.h"
#include "shared/viewer/show_page.h"
#include "shared/viewer/viewer_settings.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace viewer;

TEST(ViewerChoice, PathsArePickedOrTypedAfterWriteAndStoredByEsc)
{
    ProgramFolder folder;
    ScriptedBoxes boxes;
    boxes.expectFile(u"VIEWER FOR HTML FILES"_s, u"/opt/writer"_s);
    boxes.expect(u"/opt/writer"_s);
    {
        WindowSteps steps{
            {.window = "Viewer for HTML", .picture = "viewer-choice", .keys = "{Tab}locked", .click = "SWRITER"},
            {.window = "Viewer for HTML", .click = "Take programm address"},
            {.window = "Viewer for HTML", .keys = "{Esc}"}};
        RODUZUVE_READ_WRITE_PRINT_HTML();
    }
    EXPECT_EQ(PREUZMI_ADRESU_PROGRAMA_ZA_HTML(), u"/opt/writer");
    EXPECT_EQ(ViewerSettings::read().paths[0], viewers[0].defaultPath);

    folder.write(u"HTML.INI"_s, "[HTML_ACTIVE]\r\nACTIVE=MOZILA\r\n");
    WindowSteps steps{{.window = "Viewer for HTML", .click = "Write"},
                      {.window = "Viewer for HTML", .keys = " browser ", .click = "Exit"}};
    RODUZUVE_READ_WRITE_PRINT_HTML();
    EXPECT_TRUE(folder.read(u"HTML.INI"_s).contains("MOZILA=browser\r\n"));
}

TEST(ViewerChoice, PageOpensInTheChosenProgramOrABoxSaysWhyNot)
{
    ProgramFolder folder;
    folder.write(u"a b.HTML"_s, "page");
    const QString page = folder / u"a b.HTML"_s;
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
    recorder.missing = {u"FIREFOX.EXE"_s, u"gone"_s};

    showInChosenViewer(page); // a default that is not installed
    EXPECT_TRUE(folder.read(u"HTML.INI"_s).contains("ACTIVE=MOZILA"));
    folder.write(u"HTML.INI"_s, "[HTML_VIEWER]\r\nMSIE=/opt/there\r\n[HTML_ACTIVE]\r\nACTIVE=MSIE\r\n");
    showInChosenViewer(page);
    folder.write(u"HTML.INI"_s, "[HTML_VIEWER]\r\nMSIE=/opt/gone\r\n[HTML_ACTIVE]\r\nACTIVE=MSIE\r\n");
    boxes.expect(u"Viewer not found:"_s);
    showInChosenViewer(page);
    folder.write(u"HTML.INI"_s, "[HTML_VIEWER]\r\nMSIE=/opt/there\r\n");
    boxes.expect(u"Not set Viewer"_s);
    showInChosenViewer(page);

    ASSERT_EQ(recorder.starts.size(), 2u);
    EXPECT_EQ(recorder.starts[0].program, QString());
    EXPECT_EQ(recorder.starts[1].program, u"/opt/there");
    EXPECT_EQ(recorder.starts[1].arguments, QStringList{page});
}
