#include "platform/files/temporary.h"

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QProcess>

#include <gtest/gtest.h>

using namespace files;

namespace {

qint64 endedProcess()
{
    QProcess process;
    process.start(QCoreApplication::applicationFilePath(), {"--gtest_list_tests"});
    const qint64 id = process.processId();
    EXPECT_TRUE(process.waitForFinished());
    return id;
}

} // namespace

TEST(Temporary, names_are_new_and_only_dead_leftovers_go)
{
    ProgramFolder folder;

    const QString first = GDETMP("pp");
    EXPECT_NE(first, GDETMP("pp"));
    EXPECT_TRUE(GDETMP("AP", "DBF").endsWith(".DBF"));
    const QFileInfo list(CTXT(u"TOTAL FOR PERIOD: Žar d.o.o. 12/2026"_s));
    EXPECT_TRUE(list.dir().exists());
    EXPECT_EQ(list.completeBaseName(), u"TOTAL FOR PERIOD- Žar d.o.o. 12-2026"_s);
    EXPECT_TRUE(exact::writeWhole(CTXT(QString(300, u'ž')), "long names of a venue and its company"));

    const QString ownPrefix = QFileInfo(QFileInfo(first).path()).fileName().section('-', 0, -2);
    const qint64 dead = endedProcess();
    const QString deadFolder = "TMP/" + ownPrefix + '-' + QString::number(dead);
    QProcess living; // both wait for something to read
    living.start(QSysInfo::kernelType() == u"winnt" ? u"cmd"_s : u"cat"_s);
    ASSERT_TRUE(living.waitForStarted());
    const QString livingFolder = "TMP/" + ownPrefix + '-' + QString::number(living.processId());
    const QString otherComputer = "TMP/other-" + QString::number(dead);
    for (const QString& name : {deadFolder, livingFolder, otherComputer})
        folder.write(name + "/work.dbf", "x");
    folder.write("TMP/notes.txt", "x");
    {
        QFile work(first);
        ASSERT_TRUE(work.open(QIODevice::WriteOnly));
    }

    TMP_ISPRAZNI();
    EXPECT_FALSE(exists(first));
    EXPECT_FALSE(folder.has(deadFolder));
    EXPECT_TRUE(folder.has(livingFolder + "/work.dbf"));
    EXPECT_TRUE(folder.has(otherComputer + "/work.dbf"));
    EXPECT_TRUE(folder.has("TMP/notes.txt"));
    EXPECT_TRUE(QFileInfo(GDETMP()).dir().exists()) << "names can be had again afterwards";
    living.closeWriteChannel();
    living.waitForFinished();
}

TEST(Temporary, WhatAKilledProgramWasWritingGoesUnlessItMayBeAllThatIsLeftOfAPhoto)
{
    const TemporaryFolder before, folder; // each is looked through once
    const QString killed = u'-' + QString::number(endedProcess()) + u'-',
                  own = u'-' + QString::number(QCoreApplication::applicationPid()) + u'-';
    for (const QString& name : {u"turned.jpg"_s, u"lost.jpg"_s})
        before.write(name, "x");
    const auto left = [&](const QString& name) { return QFileInfo(unfinishedFile(before / name)).fileName(); };
    const QString copied = left(u"new.jpg"_s).replace(own, killed), turned = left(u"turned.jpg"_s).replace(own, killed),
                  lost = left(u"lost.jpg"_s).replace(own, killed), atWork = left(u"new.jpg"_s);
    for (const QString& name : {copied, turned, lost, atWork, u"turned.jpg"_s})
        folder.write(name, "x");
    unfinishedFile(folder / u"next.jpg"_s);
    EXPECT_FALSE(folder.has(copied) || folder.has(turned));
    EXPECT_TRUE(folder.has(lost) && folder.has(atWork) && folder.has(u"turned.jpg"_s));
}
