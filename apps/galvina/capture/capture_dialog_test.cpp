#include "apps/galvina/capture/capture_dialog.h"

#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QLineEdit>

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(CaptureDialog, RefusesAKeyThatWouldTakeALetterFromAllPrograms)
{
    const ProgramFolder program;
    ScriptedBoxes boxes;
    TFullOptions options;
    const SystemHotKey system({});
    TForm_ScreenCapture dialog(options, system, nullptr);
    TOptionsScreenCapture capture{.Destination = 1, .FileExt = u".BMP"_s, .HotKey = u"3K"_s};
    dialog.SetForm_SC_Options(capture);

    boxes.expect(u"needs Ctrl or Alt"_s);
    const auto toKeyField = [](QWidget& window) { window.findChild<QLineEdit*>()->setFocus(); };
    WindowSteps steps{{.window = "Screen capture", .picture = "photo-capture", .click = "Clipboard"},
                      {.look = toKeyField, .keys = "k{Enter}"},
                      {.window = "Screen capture", .keys = "{Alt+K}{Tab}{Enter}"}};
    ASSERT_TRUE(dialog.run());
    dialog.GetForm_SC_Options(capture);
    EXPECT_EQ(capture, (TOptionsScreenCapture{2, u".bmp"_s, u"1K"_s}));
}

} // namespace
} // namespace galvina
