#include "apps/galvina/files/file_operations.h"

#include "apps/galvina/files/overwrite.h"
#include "platform/files/long_work.h"
#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/temporary_folder.h"

#include <QScopeGuard>
#include <QStorageInfo>

#include <thread>

#include <gtest/gtest.h>

namespace galvina {

using files::exact::Stamp;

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
        EXPECT_NE(MyFile_Copy(source, {target}), Placed::Yes) << qPrintable(target);
        EXPECT_NE(MyFile_Move(source, {target}, &reason), Placed::Yes) << qPrintable(target);
        EXPECT_FALSE(reason.isEmpty());
    }
    folder.write(u"b.jpg"_s, "b");
    ASSERT_TRUE(QFile::link(photo, folder / u"link.jpg"_s));
    const Stamp link = Stamp::of(QFileInfo(folder / u"link.jpg"_s));
    EXPECT_EQ(MyFile_Copy(folder / u"b.jpg"_s, {folder / u"link.jpg"_s, link}), Placed::Yes);
    EXPECT_EQ(folder.read(u"in/deep/a.jpg"_s), "a");
    EXPECT_FALSE(folder.has(u"in/new"_s));
}

TEST_F(FileOperations, OnlyTheFileThatWasSeenIsReplaced)
{
    folder.write(u"out/IN/mine"_s, "mine");
    const QString mine = folder / u"out/IN/mine"_s;
    EXPECT_EQ(MyFile_Rename(photo, mine), Placed::Taken);
    EXPECT_EQ(MyFile_Copy(folder / u"in"_s, {folder / u"out/IN"_s}), Placed::Taken);
    EXPECT_EQ(MyFile_Move(folder / u"in"_s, {folder / u"out/IN"_s}), Placed::Taken);

    const Stamp seen = Stamp::of(QFileInfo(mine));
    folder.write(u"out/IN/mine"_s, "another one");
    for (const auto& carry : {MyFile_Copy, MyFile_Move})
        EXPECT_EQ(carry(photo, {mine, seen}, nullptr, {}), Placed::Taken);
    EXPECT_EQ(folder.read(u"out/IN/mine"_s), "another one");

    EXPECT_EQ(MyFile_Rename(photo, folder / u"new/er/b.jpg"_s), Placed::Yes);
    EXPECT_EQ(MyFile_Move(folder / u"new/er/b.jpg"_s, {mine, Stamp::of(QFileInfo(mine))}), Placed::Yes);
    EXPECT_EQ(folder.read(u"out/IN/mine"_s), "a");
    EXPECT_FALSE(QFile::exists(photo) || folder.has(u"new/er/b.jpg"_s));

    folder.write(u"out/IN/MINE"_s, "no other spelling, but another photo");
    EXPECT_EQ(MyFile_Rename(mine, folder / u"out/IN/MINE"_s), Placed::Taken);
    EXPECT_EQ(folder.read(u"out/IN/mine"_s), "a");
}

TEST_F(FileOperations, TwoPeopleWhoFillOneFolderLoseNoPhoto)
{
    constexpr int photos = 500;
    const QByteArrayList people = {"Ana", "Boris"};
    for (const QByteArray& owner : people + QByteArrayList{"in"})
        for (int i = 0; i < photos; ++i)
            folder.write(u"%1/DSC_%2.JPG"_s.arg(QString::fromUtf8(owner)).arg(i), owner + QByteArray::number(i));
    // The first moves, the second copies, and both were told to replace what lay there before.
    const auto fill = [&](TakenNames& names, const QByteArray& person) {
        for (int i = 0; i < photos; ++i) {
            const QString name = u"DSC_%1.JPG"_s.arg(i), photo = folder / (QString::fromUtf8(person) + u'/' + name);
            const auto carry = person == people[0] ? MyFile_Move : MyFile_Copy;
            EXPECT_EQ(putByRule(OverwriteMode::Replace, folder / (u"in/"_s + name), names, nullptr,
                                [&](const Place& place) { return carry(photo, place, nullptr, {}); }),
                      true);
        }
    };
    TakenNames names, otherNames;
    ASSERT_TRUE(names.holder(folder / u"in/DSC_0.JPG"_s) && otherNames.holder(folder / u"in/DSC_0.JPG"_s));
    std::thread other(fill, std::ref(otherNames), people[1]);
    fill(names, people[0]);
    other.join();
    QSet<QByteArray> arrived;
    for (const QString& name : QDir(folder / u"in"_s).entryList(QDir::Files | QDir::Hidden))
        arrived += folder.read(u"in/"_s + name);
    EXPECT_EQ(arrived.size(), 2 * photos);
    EXPECT_FALSE(arrived.contains("in0")) << "which was to be replaced";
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

TEST_F(FileOperations, AFileThatComesWhileAJobRunsIsNotReplaced)
{
    TakenNames names;
    ASSERT_FALSE(CheckOverwrite(OverwriteMode::Skip, photo, names));
    for (const QString& name : {u"b.jpg"_s, u"a_copy_000.jpg"_s})
        folder.write(u"in/deep/"_s + name, "of another station");
    EXPECT_FALSE(CheckOverwrite(OverwriteMode::Skip, folder / u"in/deep/b.jpg"_s, names));
    EXPECT_EQ(CheckOverwrite(OverwriteMode::Rename, photo, names)->path, folder / u"in/deep/a_copy_001.jpg"_s);
}

#ifdef Q_OS_LINUX
TEST_F(FileOperations, AMoveToAnotherDiskTakesEverythingAndFollowsNoLink)
{
    const QTemporaryDir otherDisk(u"/dev/shm/photos"_s);
    if (!otherDisk.isValid())
        GTEST_SKIP() << "There is no second file system.";
    folder.write(u"outside/b.jpg"_s, "b");
    ASSERT_TRUE(QFile::link(folder / u"outside"_s, folder / u"in/link"_s));
    ASSERT_TRUE(QFile::link(folder / u"outside/b.jpg"_s, folder / u"in/b.jpg"_s));
    ASSERT_EQ(MyFile_Move(folder / u"in"_s, {otherDisk.filePath(u"in"_s)}), Placed::Yes);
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
    EXPECT_EQ(MyFile_Move(source, {otherDisk.filePath(u"1"_s)}, nullptr, [&](const QString&) { return ++asked < 2; }),
              Placed::No);
    const QStringList arrived = names(otherDisk.filePath(u"1"_s));
    ASSERT_EQ(arrived.size(), 1);
    EXPECT_EQ(names(source), QStringList{arrived.first() == u"a.jpg"_s ? u"b.jpg"_s : u"a.jpg"_s});

    QString why;
    const auto fillMeanwhile = [&](const QString&) {
        folder.write(u"in/deep/late.jpg"_s, "late");
        return true;
    };
    EXPECT_EQ(MyFile_Move(source, {otherDisk.filePath(u"2"_s)}, &why, fillMeanwhile), Placed::No);
    EXPECT_EQ(names(source), QStringList{u"late.jpg"_s});
    EXPECT_EQ(names(otherDisk.filePath(u"2"_s)).size(), 1);

    folder.write(u"in/deep/later.jpg"_s, "later");
    const QString card = otherDisk.filePath(u"card"_s);
    asked = 0;
    const auto pullOut = [&](const QString&) { return ++asked < 2 || QDir().rename(card, card + u"-away"_s); };
    EXPECT_EQ(MyFile_Move(source, {card + u"/3"_s}, &why, pullOut), Placed::No);
    EXPECT_EQ(names(card + u"-away/3"_s).size(), 1);
}

TEST_F(FileOperations, AMoveToAnotherDiskRemovesOnlyThePhotoThatItHasCopied)
{
    const QTemporaryDir otherDisk(u"/dev/shm/photos"_s);
    if (!otherDisk.isValid())
        GTEST_SKIP() << "There is no second file system.";
    const files::WatchWork meanwhile([&] {
        ASSERT_TRUE(QFile::remove(photo));
        folder.write(u"in/deep/a.jpg"_s, "of another card");
    });
    EXPECT_EQ(MyFile_Move(photo, {otherDisk.filePath(u"a.jpg"_s)}), Placed::No);
    EXPECT_EQ(folder.read(u"in/deep/a.jpg"_s), "of another card");
    EXPECT_EQ(QFileInfo(otherDisk.filePath(u"a.jpg"_s)).size(), 1);
}

TEST_F(FileOperations, AMoveThatReplacesNeedsNoRoom)
{
    folder.write(u"out/a.jpg"_s, "mine");
    TakenNames names;
    const FullDisk full(0);
    int attempts = 0;
    const auto move = [&](const Place& place) { return ++attempts > 1 ? Placed::No : MyFile_Move(photo, place); };
    EXPECT_EQ(putByRule(OverwriteMode::Replace, folder / u"out/a.jpg"_s, names, nullptr, move), true);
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
