#include "shared/service/documents.h"

#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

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
    DOCUMENTS_DOC(u"00123"_s);

    QStringList started;
    for (const programs::Start& start : recorder.starts)
        started +=
            start.program.section(u'/', -1).section(u'\\', -1) + u'|' + start.arguments.value(0).section(u'/', -1);
    EXPECT_EQ(started, (QStringList{u"|Uputstvo aparata.Pdf"_s, u"NOTEEDIT.EXE|notes.txt"_s, u"|letter.doc"_s,
                                    u"setup.exe|"_s}));
}

TEST(Documents, OnlyTheUsersFileStaysClosed)
{
    const ProgramFolder program;
    const QString documents = program / u"FIRME/DOCUMENTS/00123/"_s;
    const QStringList opened{documents + u"notes.txt"_s, program / u"TXT/list.txt"_s};
    for (const QString& file : opened)
        program.write(QDir(program.path()).relativeFilePath(file), "x");
    program.write(u"USERS.CFG"_s, "x");

    ScriptedBoxes boxes;
    boxes.expectFile({}, program / u"USERS.CFG"_s);
    boxes.expect(u"never opened"_s);
    for (const QString& file : opened)
        boxes.expectFile({}, file);
    boxes.expectFile({}, {});
    programs::StartRecorder recorder;
    recorder.missing = {u"notepad2.exe"_s};
    DOCUMENTS_DOC(u"00123"_s);

    QStringList started;
    for (const programs::Start& start : recorder.starts)
        started += start.arguments.value(0);
    EXPECT_EQ(started, opened);
}
