#include "apps/galvina/files/file_operations.h"

#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"

#include <QScopeGuard>
#include <QStorageInfo>

#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>

namespace galvina {

namespace {

class FileOperations : public testing::Test {
protected:
    FileOperations() { folder.write(u"in/deep/a.jpg"_s, "a"); }

    TemporaryFolder folder;
    const QString photo = folder / u"in/deep/a.jpg"_s;
};

TEST_F(FileOperations, NothingIsPutOntoOrIntoItself)
{
    ASSERT_TRUE(QFile::link(folder / u"in/deep"_s, folder / u"link"_s));
    const std::pair<QString, QString> cases[] = {{photo, photo},
                                                 {photo, folder / u"link/a.jpg"_s},
                                                 {photo, folder / u"in"_s},
                                                 {folder / u"in"_s, folder / u"in/new/in"_s},
                                                 {folder / u"in"_s, folder / u"link/in"_s}};
    for (const auto& [source, target] : cases) {
        QString reason;
        EXPECT_FALSE(MyFile_Copy(source, {target})) << qPrintable(target);
        EXPECT_FALSE(MyFile_Move(source, {target}, &reason)) << qPrintable(target);
        EXPECT_FALSE(reason.isEmpty());
    }
    EXPECT_FALSE(folder.has(u"in/new"_s));
}

TEST_F(FileOperations, ANewNameReplacesNothing)
{
    folder.write(u"out/IN/mine"_s, "mine");
    const QString mine = folder / u"out/IN/mine"_s;
    EXPECT_FALSE(MyFile_Rename(photo, mine));
    for (const auto& carry : {MyFile_Copy, MyFile_Move}) {
        EXPECT_FALSE(carry(photo, {mine}, nullptr, {}));
        EXPECT_FALSE(carry(folder / u"in"_s, {folder / u"out/IN"_s}, nullptr, {}));
    }
    EXPECT_EQ(folder.read(u"out/IN/mine"_s), "mine");

    EXPECT_TRUE(MyFile_Rename(photo, folder / u"new/er/b.jpg"_s));
    EXPECT_TRUE(MyFile_Move(folder / u"new/er/b.jpg"_s, {mine, true}));
    EXPECT_EQ(folder.read(u"out/IN/mine"_s), "a");
    EXPECT_FALSE(QFile::exists(photo) || folder.has(u"new/er/b.jpg"_s));
}

TEST_F(FileOperations, OnLinuxAnotherSpellingCanBeAnotherPhoto)
{
    for (const QString& name : {u"mine"_s, u"MINE"_s})
        folder.write(name, name.toUtf8());
    EXPECT_FALSE(MyFile_Rename(folder / u"mine"_s, folder / u"MINE"_s));
    EXPECT_EQ(folder.read(u"mine"_s) + folder.read(u"MINE"_s), "mineMINE");
}

TEST_F(FileOperations, AJobReplacesNothingThatItReadsOrHasWrittenAndAsksOfTheRest)
{
    for (const QString& name : {u"x/a.jpg"_s, u"y/A.JPG"_s, u"old.jpg"_s})
        folder.write(name, "");
    const auto targets = [&](OverwriteMode mode, const QStringList& wanted) {
        JobTargets job(mode, {folder / u"x/a.jpg"_s, folder / u"y/A.JPG"_s});
        QStringList names;
        for (const QString& name : wanted) {
            const std::optional<Target> target = job.CheckOverwrite(folder / name);
            names += !target
                         ? u"-"_s
                         : QDir(folder.path()).relativeFilePath(target->path) + (target->replaces ? u"!"_s : QString());
        }
        return names.join(u' ').toStdString();
    };
    const QStringList wanted = {u"x/a.jpg"_s, u"b.jpg"_s, u"B.jpg"_s, u"old.jpg"_s, u"in"_s};
    EXPECT_EQ(targets(OverwriteMode::Replace, wanted), "x/a_copy_000.jpg b.jpg B_copy_000.jpg old.jpg! in_copy_000");
    EXPECT_EQ(targets(OverwriteMode::Rename, wanted),
              "x/a_copy_000.jpg b.jpg B_copy_000.jpg old_copy_000.jpg in_copy_000");
    EXPECT_EQ(targets(OverwriteMode::Skip, wanted), "- b.jpg - - -");
    ScriptedBoxes boxes;
    boxes.expect(u"REPLACE file: "_s + QDir::toNativeSeparators(folder / u"old.jpg"_s), 2);
    EXPECT_EQ(targets(OverwriteMode::Ask, wanted), "x/a_copy_000.jpg b.jpg B_copy_000.jpg - in_copy_000");
}

TEST_F(FileOperations, DeletingALinkForGoodLeavesTheFolderBehindIt)
{
    for (const QString& ending : {QString(), u"/"_s}) {
        ASSERT_TRUE(QFile::link(folder / u"in/deep"_s, folder / u"link"_s));
        EXPECT_TRUE(MyFile_Delete(folder / u"link"_s + ending, Deletion::Permanent));
        EXPECT_FALSE(folder.has(u"link"_s));
    }
    EXPECT_EQ(folder.read(u"in/deep/a.jpg"_s), "a");
}

#ifdef Q_OS_LINUX
TEST_F(FileOperations, APhotoWhoseNameIsNoValidTextIsNotDeletedWithTheFolderThatLooksEmpty)
{
    const std::string unseen = folder.path().toStdString() + "/in/deep/\xE8.jpg"; // from a zip that Windows made
    std::ofstream(unseen) << "x";
    QString reason;
    EXPECT_FALSE(MyFile_Delete(folder / u"in"_s, Deletion::Permanent, &reason));
    EXPECT_EQ(reason, u"Directory not empty"_s);
    EXPECT_TRUE(std::filesystem::exists(unseen) && !QFile::exists(photo));
}

TEST_F(FileOperations, AMoveToAnotherDiskTakesEverythingAndFollowsNoLink)
{
    const QTemporaryDir otherDisk(u"/dev/shm/photos"_s);
    if (!otherDisk.isValid())
        GTEST_SKIP() << "There is no second file system.";
    folder.write(u"outside/b.jpg"_s, "b");
    ASSERT_TRUE(QFile::link(folder / u"outside"_s, folder / u"in/link"_s));
    ASSERT_TRUE(QFile::link(folder / u"outside/b.jpg"_s, folder / u"in/b.jpg"_s));
    ASSERT_TRUE(MyFile_Move(folder / u"in"_s, {otherDisk.filePath(u"in"_s)}));
    EXPECT_EQ(QFileInfo(otherDisk.filePath(u"in/deep/a.jpg"_s)).size(), 1);
    EXPECT_TRUE(QFileInfo(otherDisk.filePath(u"in/link"_s)).isSymbolicLink());
    EXPECT_FALSE(QFileInfo(otherDisk.filePath(u"in/b.jpg"_s)).isSymbolicLink());
    EXPECT_EQ(QFileInfo(otherDisk.filePath(u"in/b.jpg"_s)).size(), 1);
    EXPECT_FALSE(folder.has(u"in"_s));
    EXPECT_EQ(folder.read(u"outside/b.jpg"_s), "b");
}

TEST_F(FileOperations, AFolderThatIsStoppedOrFilledOnItsWayToAnotherDiskLosesNoPhoto)
{
    const QTemporaryDir otherDisk(u"/dev/shm/photos"_s);
    if (!otherDisk.isValid())
        GTEST_SKIP() << "There is no second file system.";
    folder.write(u"in/deep/b.jpg"_s, "b");
    const QString source = folder / u"in/deep"_s;
    const auto names = [](const QString& path) { return QDir(path).entryList(QDir::Files); };

    int asked = 0;
    EXPECT_FALSE(
        MyFile_Move(source, {otherDisk.filePath(u"1"_s)}, nullptr, [&](const QString&) { return ++asked < 2; }));
    const QStringList arrived = names(otherDisk.filePath(u"1"_s));
    ASSERT_EQ(arrived.size(), 1);
    EXPECT_EQ(names(source), QStringList{arrived.first() == u"a.jpg"_s ? u"b.jpg"_s : u"a.jpg"_s});

    const auto fillMeanwhile = [&](const QString&) {
        folder.write(u"in/deep/late.jpg"_s, "late");
        return true;
    };
    EXPECT_FALSE(MyFile_Move(source, {otherDisk.filePath(u"2"_s)}, nullptr, fillMeanwhile));
    EXPECT_EQ(names(source), QStringList{u"late.jpg"_s});
    EXPECT_EQ(names(otherDisk.filePath(u"2"_s)).size(), 1);
}

TEST_F(FileOperations, AMoveThatReplacesNeedsNoRoom)
{
    folder.write(u"out/a.jpg"_s, "mine");
    const FullDisk full(0);
    EXPECT_TRUE(MyFile_Move(photo, {folder / u"out/a.jpg"_s, true}));
    EXPECT_EQ(folder.read(u"out/a.jpg"_s), "a");
}

TEST_F(FileOperations, WhatTheTrashDoesNotTakeStays)
{
    const auto restore = qScopeGuard([usual = qgetenv("XDG_DATA_HOME")] { qputenv("XDG_DATA_HOME", usual); });
    qputenv("XDG_DATA_HOME", QFile::encodeName(photo + u"/impossible"_s));
    EXPECT_FALSE(MyFile_Delete(photo, Deletion::ToTrash));
    EXPECT_TRUE(QFile::exists(photo));

    if (QStorageInfo(folder.path()) != QStorageInfo(QDir::homePath()))
        return; // another disk has a trash of its own, which a test must not fill
    qputenv("XDG_DATA_HOME", QFile::encodeName(folder / u"data"_s));
    const auto onFullDisk = [&] {
        const FullDisk full(0);
        return MyFile_Delete(photo, Deletion::ToTrash);
    };
    EXPECT_FALSE(onFullDisk());
    EXPECT_TRUE(MyFile_Delete(photo, Deletion::ToTrash));
    EXPECT_EQ(folder.read(u"data/Trash/files/a.jpg"_s), "a");

    // The note beside a file has a longer name than the file.
    for (const QString& text : {u"first"_s, u"second"_s}) {
        folder.write(u"in/"_s + QString(125, u'ž') + u".jpg"_s, text.toLatin1());
        EXPECT_TRUE(MyFile_Delete(folder / u"in/"_s + QString(125, u'ž') + u".jpg"_s, Deletion::ToTrash));
    }
    EXPECT_EQ(QDir(folder / u"data/Trash/files"_s).count(), QDir(folder / u"data/Trash/info"_s).count());
    EXPECT_EQ(QDir(folder / u"data/Trash/files"_s).entryList(QDir::Files).size(), 3);
}
#else
TEST_F(FileOperations, WhatAnotherProgramHasOpenIsNotOfferedToBeDeletedForGood)
{
    QFile reader(photo);
    ASSERT_TRUE(reader.open(QIODevice::ReadOnly));
    QString reason;
    EXPECT_FALSE(MyFile_Delete(photo, Deletion::ToTrash, &reason));
    EXPECT_TRUE(reason.contains(u"still has this open"_s) && !reason.contains(u"Shift+Delete"_s)) << qPrintable(reason);
}
#endif

} // namespace
} // namespace galvina
