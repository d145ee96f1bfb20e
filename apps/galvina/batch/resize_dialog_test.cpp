#include "apps/galvina/batch/resize_dialog.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QDir>
#include <QProgressBar>
#include <QPushButton>
#include <QSpinBox>

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(ResizeDialog, NeedsAUsableFolderTellsFailuresAndKeepsItsValues)
{
    const ProgramFolder folder;
    rig::makePhoto(folder / u"a.jpg"_s, {80, 60});
    folder.write(u"broken.jpg"_s, "no picture");
    TFullOptions options;
    const auto resize = [&](const QString& name) {
        TForm_Resize dialog(options, nullptr);
        dialog.SetFilenames({folder / u"broken.jpg"_s, folder / name});
        EXPECT_TRUE(dialog.run());
    };
    ScriptedBoxes boxes;
    boxes.expect(u"Choose the folder"_s);
    boxes.expect(u"The folder cannot be made"_s);
    boxes.expect(u"Show BMP options."_s);
    boxes.expect(u"1 done, 1 failed"_s);
    {
        WindowSteps steps{
            {.window = "Resize Images", .picture = "photo-resize", .click = "Move to folder:"},
            {.keys = "{Enter}a.jpg\\small{Enter}{Ctrl+A}small", .click = "Formats options"},
            {.window = "Format Options", .picture = "photo-formats", .keys = "{Down}{Down}", .click = "Format Seting"},
            {.keys = "{Esc}"},
            {.window = "Resize Images", .click = "Percentage of original"},
            {.picture = "photo-resize-percent", .click = "OK"}};
        resize(u"a.jpg"_s);
    }
    EXPECT_EQ(QImage(folder / u"small/a.jpg"_s).size(), QSize(40, 30));

    rig::makePhoto(folder / u"b.jpg"_s, {20, 20});
    boxes.expect(u"1 done, 1 failed"_s);
    WindowSteps steps{{.window = "Resize Images", .keys = "{Enter}"}};
    resize(u"b.jpg"_s);
    EXPECT_EQ(QImage(folder / u"small/b.jpg"_s).size(), QSize(10, 10));
}

TEST(ResizeDialog, ItsOwnStopEndsTheWork)
{
    const ProgramFolder folder;
    QStringList files;
    for (int i = 0; i < 20; ++i) {
        files += folder / u"%1.png"_s.arg(i);
        ASSERT_TRUE(rig::quarters({80, 60}).save(files.last()));
    }
    TFullOptions options;
    TForm_Resize dialog(options, nullptr);
    dialog.SetFilenames(files);
    const auto bar = dialog.findChild<QProgressBar*>();
    QObject::connect(bar, &QProgressBar::valueChanged, &dialog, [&dialog](int done) {
        EXPECT_FALSE(dialog.findChild<QSpinBox*>()->isEnabled());
        const auto buttons = dialog.findChildren<QPushButton*>();
        if (done == 3)
            (*std::ranges::find(buttons, u"Stop"_s, &QPushButton::text))->click();
    });
    WindowSteps steps{{.window = "Resize Images", .keys = "{Enter}"}};
    EXPECT_TRUE(dialog.run());
    EXPECT_EQ(QDir(folder.path()).entryList({u"*_resize.png"_s}).size(), 3);
}

TEST(ResizeDialog, OffersTheFileOptionsThatWereChosenLast)
{
    const ProgramFolder folder;
    TFullOptions options;
    EXPECT_EQ(TForm_Resize(options, nullptr).GetForm_File_Options().FileMode, TChangeFileOptions::Rename);
    TForm_Resize dialog(options, nullptr);
    const QString toReplaceOriginals = u"{Tab}"_s.repeated(7) + u' ';
    WindowSteps steps{{.window = "Resize Images", .keys = toReplaceOriginals + u"{Esc}"_s}};
    dialog.run();
    EXPECT_EQ(TForm_Resize(options, nullptr).GetForm_File_Options().FileMode, TChangeFileOptions::Replace);
}

} // namespace
} // namespace galvina
