// The batch tools and renaming, from the main window.
#include "apps/galvina/organizer/organizer_for_tests.h"
#include "testing/window_steps.h"

#include <QComboBox>
#include <QMenu>

namespace galvina {
namespace {

using BatchTools = OrganizerTest;

TEST_F(BatchTools, WorkOnTheSelectionAndShowTheirResults)
{
    rig::makePhoto(photos / u"a.jpg"_s, {96, 64});
    rig::makePhoto(photos / u"b.jpg"_s, {96, 64});
    start();
    select({u"a.jpg"_s});
    WindowSteps steps{{.window = "Convert File format", .picture = "photo-convert", .click = "OK"}, // no format chosen
                      {.window = "Convert File format", .keys = "{Down}{Down}{Down}{Down}{Enter}"},
                      {.window = "Rotate Form", .click = "180"},
                      {.click = "Rotate"}};
    run(act_tools_Convert_Files);
    EXPECT_EQ(listed(), u"a.jpg b.jpg");
    run(act_tools_Convert_Files);
    EXPECT_EQ(result(), u"Convert Images... OK (1 done)");

    select({u"a.png"_s});
    run(act_tools_rotateFiles);
    EXPECT_EQ(rig::cornersOf(QImage(photos / u"a_rotate.png"_s)), u"WBGR");
    EXPECT_EQ(list().entries().size(), 4);
}

TEST_F(BatchTools, ACancelledPreviewChangesNeitherFilesNorMask)
{
    rig::makePhoto(photos / u"a.jpg"_s, {16, 16});
    start();
    select({u"a.jpg"_s});
    QComboBox& mask = *window().panels().edMaskRename;
    mask.setEditText(u"first"_s);
    WindowSteps steps{{.window = "Test : Rename Files", .keys = "{Ctrl+A}second{Esc}"},
                      {.window = "Test : Rename Files",
                       .look =
                           [](QWidget& preview) {
                               EXPECT_EQ(preview.findChild<QComboBox*>()->currentText(), Default_QL_MaskRename()[0]);
                           },
                       .keys = "{Esc}"},
                      {.window = "Rename Mask Editor", .keys = "the ", .click = "Add"},
                      {.click = "OK"}};
    run(act_List_Rename_Test);
    window().menus().RenameFiles->actions()[0]->trigger();
    QCoreApplication::processEvents();
    EXPECT_EQ(listed(), u"a.jpg");

    run(act_Mask_Rename);
    EXPECT_EQ(mask.itemText(0), u"the first");
    run(act_List_Rename);
    EXPECT_EQ(listed(), u"the first.jpg");
}

} // namespace
} // namespace galvina
