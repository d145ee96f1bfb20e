#include "shared/notes/dossier.h"

#include "platform/programs/starter.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/notes/note_editor.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace notes;

TEST(Dossier, NewestDayStandsAtTheTop)
{
    const ProgramFolder program;
    const ScriptedBoxes boxes;
    const programs::StartRecorder recorder;
    const QString note = u"FIRME/DOCUMENTS/123/123  _NOTE.DOC"_s;
    DOSIJE_DOC(u"123"_s, u"Slot A"_s);
    ASSERT_EQ(recorder.starts.size(), 1u);
    EXPECT_TRUE(recorder.starts[0].waited);
    const QStringList handed = recorder.starts[0].arguments;
    EXPECT_EQ(handed.mid(1), (QStringList{u"67"_s, u"08"_s, u"centar"_s, u"123==-Slot=A"_s, u"Dosije"_s,
                                          u"10.Courier=Bold"_s, u"10"_s, u"10.Courier"_s, u"9"_s}));
    EXPECT_EQ(fromArguments(handed, {}).file, program / note);
    EXPECT_EQ(fromArguments(handed, {}).title1, u"123  -Slot A"_s);

    const QByteArray first = program.read(note);
    EXPECT_TRUE(first.startsWith("\r\n\r\n          \r\n"));
    EXPECT_TRUE(first.endsWith(QByteArray::number(text::today().year()) + "\r\n123  -Slot A"));
    DOSIJE_DOC(u"123"_s, u"Slot A"_s);
    EXPECT_EQ(program.read(note), "\r\n" + first);

    const text::TestClock clock(QDate(2027, 1, 6)); // the file was saved on another day
    DOSIJE_DOC(u"123"_s, u"Slot A"_s);
    EXPECT_EQ(program.read(note), "\r\n          \r\n6. januar 2027\r\n\r\n" + first);
}

TEST(Dossier, CodesStayInTheirFolder)
{
    const ProgramFolder program;
    ScriptedBoxes boxes;
    const programs::StartRecorder recorder;
    for (const QString& code : {u"..\\x"_s, u"../y"_s, u".."_s, u"a/b"_s, u"*****"_s, u""_s})
        DOSIJE_DOC(code, u"Slot"_s);
    EXPECT_EQ(recorder.starts.size(), 6u);
    EXPECT_EQ(QDir(program / u"FIRME/DOCUMENTS"_s).entryList(QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot).size(),
              6);
    EXPECT_EQ(QDir(program / u"FIRME"_s).entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot),
              QStringList(u"DOCUMENTS"_s));

    boxes.expect(u"Znak ="_s); // the editor would take it for a blank
    DOSIJE_DOC(u"A=1"_s, u"Slot"_s);
    EXPECT_EQ(recorder.starts.size(), 6u);
}

TEST(Dossier, ADocumentOfAWordProcessorStaysAsItIsAndOpensInItsOwnProgram)
{
    const ProgramFolder program;
    const ScriptedBoxes boxes;
    const programs::StartRecorder recorder;
    const QString note = u"FIRME/DOCUMENTS/12345/12345_NOTE.DOC"_s;
    for (const QByteArray& document : {"\xD0\xCF\x11\xE0\xA1\xB1\x1A\xE1\0\0>\0\0"_ba, "PK\3\4\x14\0\6\0word"_ba,
                                       "{\\rtf1\\ansi Nova brava\\par }"_ba, "\xFF\xFEN\0o\0"_ba}) {
        program.write(note, document);
        DOSIJE_DOC(u"12345"_s, u"Slot"_s);
        EXPECT_EQ(program.read(note), document);
        EXPECT_EQ(recorder.starts.back().program, QString()); // the desktop knows which
        EXPECT_EQ(recorder.starts.back().arguments, QStringList(program / note));
    }
}
