#include "apps/galvina/masks/rename_preview.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <QTreeWidget>

#include <gtest/gtest.h>

namespace galvina {
namespace {

std::function<void(QWidget&)> newNamesAre(const QString& expected)
{
    return [expected](QWidget& window) {
        QStringList names;
        for (QTreeWidgetItemIterator row(window.findChild<QTreeWidget*>()); *row; ++row)
            names += (*row)->text(1).simplified();
        EXPECT_EQ(names.join(u'|').toStdString(), expected.toStdString());
    };
}

TEST(RenamePreview, EnterInTheMaskWorksOutTheNamesAnewAndRenamesNothing)
{
    const ProgramFolder folder;
    rig::makePhoto(folder / u"IMG_1.JPG"_s, {16, 16}, {u"-AllDates=2012:11:07 09:00:00"_s});
    folder.write(u"IMG_2.JPG"_s, folder.read(u"IMG_1.JPG"_s));
    const QStringList files = {folder / u"IMG_1.JPG"_s, folder / u"IMG_2.JPG"_s, folder / u"scan.png"_s,
                               folder / u"gone.jpg"_s, folder / u"notes.txt"_s};
    TFullOptions options;
    options.MaskRename = {u"<Title>"_s};
    TForm_Test_Rename preview(options, nullptr, files, u"00123-<Date>"_s);

    const auto focusOnCodes = [](QWidget& editor) { editor.findChild<QTreeWidget*>()->setFocus(); };
    WindowSteps steps{
        {.window = "Test : Rename Files",
         .picture = "photo-rename-preview",
         .look = newNamesAre("00123-20121107.jpg|00123-20121107-1.jpg|scan.png [no date]|[tag not exists]")},
        {.keys = "{Ctrl+A}x{Enter}{Enter}"},
        {.look = newNamesAre("x.jpg|x_copy_000.jpg|x.png|[tag not exists]"), .click = "Mask Editor"},
        {.window = "Rename Mask Editor", .look = focusOnCodes, .keys = "{Home}{Enter}{End}{Right}{Down}{Down}{Enter}"},
        {.click = "Spacer 2"},
        {.click = "Add"},
        {.picture = "photo-mask-editor", .keys = "{Enter}"},
        {.window = "Test : Rename Files",
         .look = newNamesAre("09.00.00 - x.jpg|09.00.00 - x_copy_000.jpg|scan.png [no date]|[tag not exists]"),
         .click = "Rename"}};
    EXPECT_TRUE(preview.run());
    EXPECT_EQ(preview.GetForm_Test_Rename_Mask(), u"<Time> - x");
    EXPECT_EQ(options.MaskRename, (QStringList{u"<Time> - x"_s, u"<Title>"_s}));
    EXPECT_TRUE(folder.has(u"IMG_1.JPG"_s));
}

} // namespace
} // namespace galvina
