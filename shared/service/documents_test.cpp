#include "shared/service/documents.h"

#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QFile>

#include <gtest/gtest.h>

using namespace service;

TEST(Documents, EachOpensInItsProgram)
{
    const ProgramFolder program;
    const QString folder = u"FIRME/DOCUMENTS/00123/"_s;
    const QStringList names{u"Uputstvo aparata.Pdf"_s, u"notes.txt"_s, u"photo.jpg"_s, u"letter.doc"_s, u"setup.exe"_s};
    for (const QString& name : names)
        program.write(folder + name, "x");
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
    recorder.missing = {u"notepad2.exe"_s};

    for (const QString& name : names)
        boxes.expectFile(u"DOCUMENTS/00123"_s, program / (folder + name));
    boxes.expectFile({}, {});
    DOCUMENTS_DOC({}, u"00123"_s);

    QStringList started;
    for (const programs::Start& start : recorder.starts)
        started +=
            start.program.section(u'/', -1).section(u'\\', -1) + u'|' + start.arguments.value(0).section(u'/', -1);
    EXPECT_EQ(started, (QStringList{u"|Uputstvo aparata.Pdf"_s, u"NOTEEDIT.EXE|notes.txt"_s, u"|letter.doc"_s,
                                    u"setup.exe|"_s}));
}

TEST(Documents, NothingElseOfAProgramFolderOpens)
{
    const ProgramFolder program;
    const TemporaryFolder other, own; // a program folder that lies elsewhere, and the user's own one
    program.write(u"SOLVAR.INI"_s, "x");
    program.write(u"USERS.CFG"_s, "x");
    program.write(u"FIRME/DOCUMENTS/00123/notes.txt"_s, "x");
    program.write(u"FIRME/DOCUMENTS/manual.txt"_s, "x");
    other.write(u"Users.cfg"_s, "x");
    other.write(u"FTP/SERVER.TXT"_s, "x");
    own.write(u"letter.txt"_s, "x");
    ASSERT_TRUE(QFile::link(program / u"SOLVAR.INI"_s, own / u"link.ini"_s));

    const QString documents = program / u"FIRME/DOCUMENTS/00123/"_s;
    ScriptedBoxes boxes;
    for (const QString& file : {documents + u"../../../SOLVAR.INI"_s, documents + u"..\\..\\..\\solvar.ini"_s,
                                program / u"SOLVAR.INI"_s, own / u"link.ini"_s, other / u"FTP/SERVER.TXT"_s}) {
        boxes.expectFile({}, file);
        boxes.expect(u"not opened here"_s);
    }
    boxes.expectFile({}, program / u"USERS.CFG"_s);
    boxes.expect(u"never opened"_s);
    const QStringList opened{documents + u"notes.txt"_s, documents + u"../manual.txt"_s, own / u"letter.txt"_s};
    for (const QString& file : opened)
        boxes.expectFile({}, file);
    boxes.expectFile({}, {});
    programs::StartRecorder recorder;
    recorder.missing = {u"notepad2.exe"_s};
    DOCUMENTS_DOC({}, u"00123"_s);

    QStringList started;
    for (const programs::Start& start : recorder.starts)
        started += start.arguments.value(0);
    EXPECT_EQ(started, opened);
}
