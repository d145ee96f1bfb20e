#include "apps/galvina/batch/rotate_dialog.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/images/photos_for_tests.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <QTabWidget>

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(RotateDialog, EachFileGetsItsOwnTurnAsThePreviewShowsIt)
{
    const ProgramFolder folder;
    rig::makePhoto(folder / u"a.jpg"_s, {96, 64});
    rig::makePhoto(folder / u"left alone.jpg"_s, {96, 64});
    ASSERT_TRUE(rig::quarters({96, 64}).save(folder / u"b.jpg"_s, "PNG"));
    folder.write(u"c.tiff"_s, "");
    TFullOptions options;
    TForm_RotateFiles dialog(options, nullptr);
    dialog.SetFilenames({folder / u"a.jpg"_s, folder / u"b.jpg"_s, folder / u"c.tiff"_s, folder / u"left alone.jpg"_s});

    const auto previewShows = [](const QString& corners) {
        return [corners](QWidget& window) {
            EXPECT_EQ(rig::cornersOf(window.findChild<QWidget*>(u"Preview"_s)->grab().toImage()), corners);
        };
    };
    WindowSteps steps{{.window = "Rotate Form", .look = previewShows("RGBW"), .click = "90"},
                      {.picture = "photo-rotate", .look = previewShows("BRWG"), .click = "Apply for All files"},
                      {.click = "Apply for All files"},
                      {.look = [](QWidget& window) { window.findChild<QTabWidget*>()->currentWidget()->setFocus(); },
                       .keys = "{End}",
                       .click = "None"},
                      {.keys = "{Up}{Up}", .click = "Hor"},
                      {.look = previewShows("GRWB"), .keys = "{Ctrl+Tab}"},
                      {.picture = "photo-rotate-options", .click = "Rotate"}};
    QString closingLine;
    dialog.onWorkEnded = [&](LongJob& job) { closingLine = job.finish(); };
    EXPECT_TRUE(dialog.run());
    EXPECT_EQ(closingLine, u"2 done, 2 skipped");
    EXPECT_EQ(rig::cornersOf(QImage(folder / u"a_rotate.jpg"_s)), u"BRWG");
    EXPECT_EQ(rig::cornersOf(QImage(folder / u"b_rotate.jpg"_s)), u"GRWB");
    EXPECT_EQ(rig::cornersOf(QImage(folder / u"a.jpg"_s)), u"RGBW");
    EXPECT_EQ(QDir(folder.path()).entryList({u"*_rotate*"_s}).size(), 2);
}

} // namespace
} // namespace galvina
