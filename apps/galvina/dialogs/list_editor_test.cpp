#include "apps/galvina/dialogs/list_editor.h"

#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace galvina;

TEST(ListEditor, MovesRoundTheEndsAndKeepsTheOrderOnceSorted)
{
    const ProgramFolder folder;
    TFullOptions options;
    TForm_ListEditor editor(options, nullptr);
    editor.Form_Setup(u"Editor"_s, u"Edit text items"_s, TForm_ListEditor::Entries::Texts);
    editor.Form_Set_Items({u"d"_s, u"b"_s, u"x"_s});
    const auto holds = [&](const QString& items) {
        return [&editor, items](QWidget&) { EXPECT_EQ(editor.items().join(QString()), items); };
    };
    ScriptedBoxes boxes;
    boxes.expectPrompt(u"Edit Item"_s, {u"e"_s});
    boxes.expectPrompt(u"Prompt"_s, {u"z"_s});
    boxes.expectPrompt(u"Prompt"_s, {u"c"_s});
    WindowSteps steps{{.window = "Editor", .picture = "photo-list-editor", .keys = "{Down}{Up}", .click = "Move Up"},
                      {.look = holds("bxd"), .keys = "{Ctrl+E}{Up}{Del}{Ctrl+N}"},
                      {.look = holds("zbe"), .click = "Sort"},
                      {.keys = "{Ctrl+N}"},
                      {.look = holds("bcez"), .keys = "{Esc}"}};
    EXPECT_FALSE(editor.run());
}
