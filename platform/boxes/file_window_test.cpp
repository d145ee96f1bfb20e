#include "platform/boxes/file_dialogs.h"
#include "platform/boxes/windows.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <QFileDialog>
#include <QFileSystemModel>
#include <QToolButton>

#include <gtest/gtest.h>

TEST(FileWindow, AnswersWithTheChosenPathAndCanChangeNoFile)
{
    const ProgramFolder folder;
    folder.write(u"TXT/OLD/a.txt"_s, "x");
    const boxes::Windows windows;
    const auto isReadOnly = [](QWidget& window) { EXPECT_TRUE(window.findChild<QFileSystemModel*>()->isReadOnly()); };
    WindowSteps steps{
        {.window = u"Open"_s, .look = isReadOnly, .keys = u"a.txt{Enter}"_s},
        {.window = u"Save"_s, .look = isReadOnly, .keys = u"new{Enter}"_s},
        {.window = u"Save"_s, .keys = u"{Enter}"_s},
        {.window = u"Folder"_s, .look = isReadOnly, .keys = u"{Enter}"_s},
        {.window = u"Open"_s, .keys = u"{Esc}"_s},
    };
    EXPECT_PRED2(isSamePath, boxes::chooseFileToOpen(u"Open"_s, u"txt\\old"_s), folder / u"TXT/OLD/a.txt"_s);
    EXPECT_EQ(boxes::chooseFileToSave(u"Save"_s, {}, u"PDF (*.pdf)"_s, u"pdf"_s), folder / u"new.pdf"_s);
    EXPECT_EQ(boxes::chooseFileToSave(u"Save"_s, u"TXT\\b.rtf"_s), folder / u"TXT/b.rtf"_s);
    EXPECT_EQ(boxes::chooseFolder(u"Folder"_s, u"TXT"_s), folder / u"TXT"_s);
    EXPECT_EQ(boxes::chooseFileToOpen(u"Open"_s, {}), QString());
}

TEST(FileWindow, AListIsSavedInAFolderThatIsMadeForIt)
{
    const ProgramFolder folder;
    const boxes::Windows windows;
    WindowSteps steps{{.window = u"Save"_s, .picture = u"file-dialog"_s}};
    steps.in(u"Save"_s, [](QWidget& window) { window.findChild<QToolButton*>(u"makeFolder"_s)->click(); });
    steps.in(u"New folder"_s, [](QWidget& window) {
        typeText(window, u"Maj 2024"_s);
        keys(window, {Qt::Key_Return});
    });
    steps.in(u"Save"_s, [](QWidget& window) { keys(window, {Qt::Key_Return}); });
    EXPECT_EQ(boxes::chooseFileToSave(u"Save"_s, u"list.pdf"_s), folder / u"Maj 2024/list.pdf"_s);
}
