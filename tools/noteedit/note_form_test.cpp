#include "tools/noteedit/note_form.h"

#include "platform/programs/starter.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/notes/dossier.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QClipboard>
#include <QDir>
#include <QGuiApplication>
#include <QMimeData>

#include <gtest/gtest.h>

using namespace noteedit;

TEST(NoteForm, DossierIsTypedSavedAndFoundAgain)
{
    const ProgramFolder program;
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
    recorder.answer = [](const programs::Start& start) {
        EEDITOR1(notes::fromArguments(start.arguments, {.file = u"t.txt"_s}));
        return programs::Outcome{.started = true};
    };
    const QString machine = u"12345-Šahovski \"as\""_s;
    const QString note = u"FIRME/DOCUMENTS/12345/12345_NOTE.DOC"_s;

    const auto emptyClipboard = [](QWidget&) { QGuiApplication::clipboard()->setMimeData(new QMimeData); };
    WindowSteps steps{
        {.window = machine, .picture = u"noteedit"_s, .look = emptyClipboard, .keys = u"šđčćž{Ctrl+V}{F9}{Esc}"_s},
        {.window = machine, .keys = u"novo{Esc}"_s}};
    boxes.expect(u"Saved with changes"_s);
    boxes.expect(u"Save the changes?"_s); // Enter saves
    notes::DOSIJE_DOC(u"12345"_s, u"Šahovski \"as\""_s);
    const QByteArray saved = program.read(note);
    EXPECT_TRUE(saved.startsWith("\x9A\xF0\xE8\xE6\x9E\r\n\r\n          \r\n")) << saved.toStdString();
    EXPECT_TRUE(saved.endsWith("\r\n" + text::encode(machine)));

    notes::DOSIJE_DOC(u"12345"_s, u"Šahovski \"as\""_s);
    EXPECT_EQ(program.read(note), "novo\r\n" + saved);
}

TEST(NoteForm, TextStaysWhenItCannotBeSaved)
{
    const TemporaryFolder folder;
    folder.write(u"notes/a.txt"_s, "old\x8D\nlines\r\n");
    ScriptedBoxes boxes;
    boxes.expect(u"→"_s);
    boxes.expect(u"Save the changes?"_s);
    boxes.expect(u"→"_s);
    boxes.expect(u"Save the changes?"_s, 0); // Esc leads back to the text
    boxes.expect(u"not saved"_s);
    boxes.expect(u"Saved with changes"_s);
    boxes.expect(u"Saved unchanged"_s);
    QDir there(folder.path());
    WindowSteps steps{{.window = u"Title"_s, .keys = u"→{F9}{Esc}{Esc}"_s},
                      {.window = u"Title"_s,
                       .look =
                           [&](QWidget&) {
                               EXPECT_EQ(folder.read(u"notes/a.txt"_s), "old\x8D\nlines\r\n");
                               EXPECT_TRUE(there.rename(u"notes"_s, u"away"_s));
                           },
                       .keys = u"{Backspace}new {F9}"_s},
                      {.window = u"Title"_s,
                       .look = [&](QWidget&) { EXPECT_TRUE(there.rename(u"away"_s, u"notes"_s)); },
                       .keys = u"{F9}{F9}{Esc}"_s}};
    EEDITOR1({.file = folder / u"notes/a.txt"_s, .title1 = u"Title"_s});
    EXPECT_EQ(folder.read(u"notes/a.txt"_s), "new old\r\nlines\r\n");
}

TEST(NoteForm, ATextKeepsItsCodePage)
{
    const TemporaryFolder folder;
    ScriptedBoxes boxes;
    const struct {
        const char *before, *after;
    } texts[] = {{"ključ, reč\nĐak →\n", "š ključ, reč\nĐak →\n"}, // its bytes hold a soft line break by chance
                 {"re\xE8\r\n", "\x9A re\xE8\r\n"},
                 {"1\xA0kg", "\x9A 1\xA0kg"},
                 {"", "\x9A "}};
    for (const auto& [before, after] : texts) {
        folder.write(u"a.txt"_s, before);
        boxes.expect(u"Saved with changes"_s);
        WindowSteps steps{{.window = u"Title"_s, .keys = u"š {F9}{Esc}"_s}};
        EEDITOR1({.file = folder / u"a.txt"_s, .title1 = u"Title"_s});
        EXPECT_EQ(folder.read(u"a.txt"_s), after);
    }
}

TEST(NoteForm, UnchangedMeansTheSameBytesAndWhatIsNoPlainTextIsOnlyShown)
{
    const TemporaryFolder folder;
    ScriptedBoxes boxes;
    boxes.expect(u"Saved unchanged"_s);
    const std::pair<QByteArray, QString> cases[] = {{"1\xA0kg\nsoft\x8D\nold\rend\r\n", u"{F9}{Esc}"_s},
                                                    {QByteArray("\xFF\xFEx\0\n\0", 6), u"y{F9}{Esc}"_s},
                                                    {"{\\rtf1 x}", u"y{F9}{Esc}"_s}};
    for (const auto& [bytes, keys] : cases) {
        folder.write(u"a.txt"_s, bytes);
        WindowSteps steps{{.window = u"Title"_s, .keys = keys}};
        EEDITOR1({.file = folder / u"a.txt"_s, .title1 = u"Title"_s});
        EXPECT_EQ(folder.read(u"a.txt"_s), bytes);
    }
}

TEST(NoteForm, ViewModeSavesNothing)
{
    const TemporaryFolder folder;
    folder.write(u"a.txt"_s, "text");
    const ScriptedBoxes boxes;
    WindowSteps steps{{.window = u"Title"_s, .picture = u"noteedit-view"_s, .keys = u"x{F9}{Esc}"_s}};
    EEDITOR1({.file = folder / u"a.txt"_s, .title1 = u"Title"_s, .view = 0});
    EXPECT_EQ(folder.read(u"a.txt"_s), "text");
}

TEST(NoteForm, WhatKeepsItFromOpening)
{
    const TemporaryFolder folder;
    ScriptedBoxes boxes;
    boxes.expect(u"Nema tekst fajla:"_s);
    EEDITOR1({.file = folder / u"none/a.txt"_s});
    ASSERT_TRUE(QDir(folder.path()).mkdir(u"b.txt"_s));
    boxes.expect(u"greška"_s); // an empty window could be saved over what cannot be read
    EEDITOR1({.file = folder / u"b.txt"_s});
    boxes.expect(u"never opened"_s);
    EEDITOR1({.file = folder / u"none/../users.cfg"_s});
    boxes.expect(u"Velike cifre"_s);
    EEDITOR1({.file = folder / u"a.txt"_s, .width = 3000, .title1 = u"First line"_s});
    EXPECT_EQ(folder.read(u"a.txt"_s), "First line");
}

TEST(NoteForm, Place)
{
    const QRect area(10, 20, 1000, 700);
    const QSize window(400, 300);
    EXPECT_EQ(windowPlace(u"centar"_s, window, area), QPoint(310, 220));
    EXPECT_EQ(windowPlace(u"goredesno"_s, window, area), QPoint(610, 20));
    EXPECT_EQ(windowPlace(u"gorelevo"_s, window, area), QPoint(10, 20));
    EXPECT_EQ(windowPlace(u"doledesno"_s, window, area), QPoint(610, 420));
    EXPECT_EQ(windowPlace(u"Centar"_s, window, area), QPoint(10, 420));
}
