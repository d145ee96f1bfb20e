#include "apps/galvina/files/file_operations.h"

#include "apps/galvina/files/overwrite.h"
#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/temporary_folder.h"

#include <QScopeGuard>
#include <QStorageInfo>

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
        EXPECT_FALSE(MyFile_Copy(source, target) || MyFile_Move(source, target, &reason)) << qPrintable(target);
        EXPECT_FALSE(reason.isEmpty());
    }
    folder.write(u"b.jpg"_s, "b");
    ASSERT_TRUE(QFile::link(photo, folder / u"link.jpg"_s));
    EXPECT_FALSE(MyFile_Copy(folder / u"b.jpg"_s, folder / u"link.jpg"_s)) << "it would replace the photo behind it";
    EXPECT_EQ(folder.read(u"in/deep/a.jpg"_s), "a");
    EXPECT_FALSE(folder.has(u"in/new"_s));
}

TEST_F(FileOperations, AFolderGetsAFreeNameAndARenameReplacesNothing)
{
    folder.write(u"out/IN/mine"_s, "mine");
    ASSERT_TRUE(MyFile_Copy(folder / u"in"_s, folder / u"out/in"_s));
    EXPECT_EQ(folder.read(u"out/in_copy_000/deep/a.jpg"_s), "a");

    EXPECT_FALSE(MyFile_Rename(photo, folder / u"out/IN/mine"_s));
    EXPECT_EQ(folder.read(u"out/IN/mine"_s), "mine");
    EXPECT_TRUE(MyFile_Rename(photo, folder / u"new/er/b.jpg"_s));
    EXPECT_TRUE(MyFile_Move(folder / u"new/er/b.jpg"_s, folder / u"out/IN/mine"_s));
    EXPECT_EQ(folder.read(u"out/IN/mine"_s), "a");
    EXPECT_FALSE(QFile::exists(photo) || folder.has(u"new/er/b.jpg"_s));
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

TEST_F(FileOperations, TheFileOfTheUsersRightsStays)
{
    folder.write(u"program/USERS.CFG"_s, "rights");
    folder.write(u"mine/Users.cfg"_s, "mine");
    const QString rights = folder / u"program/USERS.CFG"_s;
    for (const QString& path : {rights, folder / u"program"_s}) {
        EXPECT_FALSE(MyFile_Delete(path, Deletion::Permanent) || MyFile_Delete(path, Deletion::ToTrash));
        EXPECT_FALSE(MyFile_Move(path, folder / u"x"_s) || MyFile_Rename(path, folder / u"x"_s));
    }
    EXPECT_FALSE(MyFile_Copy(folder / u"mine/Users.cfg"_s, rights) || MyFile_Copy(photo, rights));
    EXPECT_EQ(folder.read(u"program/USERS.CFG"_s), "rights");
}

TEST_F(FileOperations, AFileThatComesWhileAJobRunsIsNotReplaced)
{
    TakenNames names;
    ASSERT_EQ(CheckOverwrite(OverwriteMode::Skip, photo, names), std::nullopt);
    for (const QString& name : {u"b.jpg"_s, u"a_copy_000.jpg"_s})
        folder.write(u"in/deep/"_s + name, "of another station");
    EXPECT_EQ(CheckOverwrite(OverwriteMode::Skip, folder / u"in/deep/b.jpg"_s, names), std::nullopt);
    EXPECT_EQ(CheckOverwrite(OverwriteMode::Rename, photo, names), folder / u"in/deep/a_copy_001.jpg"_s);
}

#ifdef Q_OS_LINUX
TEST_F(FileOperations, AMoveToAnotherDiskTakesEverythingAndFollowsNoLink)
{
    const QTemporaryDir otherDisk(u"/dev/shm/photos"_s);
    if (!otherDisk.isValid())
        GTEST_SKIP() << "There is no second file system.";
    folder.write(u"outside/b.jpg"_s, "b");
    ASSERT_TRUE(QFile::link(folder / u"outside"_s, folder / u"in/link"_s));
    ASSERT_TRUE(MyFile_Move(folder / u"in"_s, otherDisk.filePath(u"in"_s)));
    EXPECT_EQ(QFileInfo(otherDisk.filePath(u"in/deep/a.jpg"_s)).size(), 1);
    EXPECT_TRUE(QFileInfo(otherDisk.filePath(u"in/link"_s)).isSymbolicLink());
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
    EXPECT_FALSE(MyFile_Move(source, otherDisk.filePath(u"1"_s), nullptr, [&](const QString&) { return ++asked < 2; }));
    const QStringList arrived = names(otherDisk.filePath(u"1"_s));
    ASSERT_EQ(arrived.size(), 1);
    EXPECT_EQ(names(source), QStringList{arrived.first() == u"a.jpg"_s ? u"b.jpg"_s : u"a.jpg"_s});

    QString why;
    EXPECT_FALSE(MyFile_Move(source, otherDisk.filePath(u"2"_s), &why, [&](const QString&) {
        folder.write(u"in/deep/late.jpg"_s, "late");
        return true;
    }));
    EXPECT_EQ(names(source), QStringList{u"late.jpg"_s});
    EXPECT_EQ(names(otherDisk.filePath(u"2"_s)).size(), 1);
    EXPECT_TRUE(why.contains(otherDisk.filePath(u"2"_s))) << "The user must learn where the other photos went.";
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
}
#endif

} // namespace
} // namespace galvina
