#include "apps/galvina/dialogs/dest_folder.h"

#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <QComboBox>

#include <gtest/gtest.h>

using namespace galvina;

TEST(SelectFolder, GivesTheFolderOfTheTreeOrTheTypedOneAndRemembersTheOverwriteRule)
{
    const ProgramFolder folder;
    folder.write(u"photos/2012/a.jpg"_s, "x");
    TFullOptions options;
    {
        WindowSteps steps{{.window = "Select Folder", .picture = "photo-select-folder", .keys = "{Down}{Enter}"}};
        EXPECT_EQ(SelectFolderMy(options, nullptr, folder / u"photos"_s), folder / u"photos/2012"_s);
    }
    TForm_DestFolder dialog(options, nullptr);
    dialog.Form_Setup(u"Copy to folder..."_s, true, folder / u"photos"_s);
    EXPECT_EQ(dialog.overwriteMode(), 0);
    WindowSteps steps{{.window = "Copy to folder",
                       .picture = "photo-copy-to-folder",
                       .look = [](QWidget& window) { window.findChild<QComboBox*>(u"folder"_s)->setFocus(); },
                       .keys = "{End}/new{Tab}{Down}{Down}{Down}",
                       .click = "OK"}};
    ASSERT_TRUE(dialog.run());
    EXPECT_EQ(dialog.GetForm_DestFolder(), folder / u"photos/new"_s);
    EXPECT_EQ(dialog.overwriteMode(), 3);
    EXPECT_EQ(TForm_DestFolder(options, nullptr).overwriteMode(), 3);
}
