#include "platform/files/write_whole.h"

#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/temporary_folder.h"

#include <QDateTime>
#include <QDir>
#include <QFileInfo>

#include <gtest/gtest.h>

using namespace files;

TEST(WriteWhole, writes_and_replaces)
{
    TemporaryFolder folder;
    folder.write("List.TXT", "a longer old content");
    EXPECT_TRUE(writeWhole(folder / "LIST.txt", "new"));
    EXPECT_EQ(folder.read("List.TXT"), "new");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("List.TXT"));

    QString reason;
    EXPECT_FALSE(writeWhole(folder / "missing/x.txt", "new", &reason));
    EXPECT_FALSE(reason.isEmpty());
}

#ifndef Q_OS_WIN
TEST(WriteWhole, a_full_disk_leaves_the_old_file)
{
    TemporaryFolder folder;
    folder.write("accounts", "old");
    folder.write("large", QByteArray(3 << 20, 'x'));

    QString reason;
    {
        const FullDisk full(1 << 20);
        EXPECT_FALSE(writeWhole(folder / "accounts", QByteArray(2 << 20, 'x'), &reason));
        EXPECT_FALSE(copyFile(folder / "large", folder / "accounts"));
    }
    EXPECT_EQ(reason, qt_error_string(EFBIG));
    EXPECT_EQ(folder.read("accounts"), "old");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList({"accounts", "large"}));
}
#endif

TEST(CopyFile, keeps_content_and_time)
{
    TemporaryFolder folder;
    const QByteArray content(3'000'000, 'p');
    folder.write("photo.jpg", content);
    const QDateTime taken(QDate(2019, 5, 17), QTime(8, 30, 12));
    {
        QFile photo(folder / "photo.jpg");
        ASSERT_TRUE(photo.open(QIODevice::ReadWrite) && photo.setFileTime(taken, QFileDevice::FileModificationTime));
    }
    EXPECT_TRUE(copyFile(folder / "PHOTO.JPG", folder / "copy.jpg"));
    EXPECT_EQ(folder.read("copy.jpg"), content);
    EXPECT_EQ(QFileInfo(folder / "copy.jpg").lastModified(), taken);
    EXPECT_FALSE(copyFile(folder / "none.jpg", folder / "copy.jpg"));
    EXPECT_EQ(folder.read("copy.jpg"), content);
}

#ifdef Q_OS_LINUX
TEST(WriteWhole, ExactPathsTellLetterCaseApart)
{
    const TemporaryFolder folder;
    folder.write(u"A.JPG"_s, "first");
    folder.write(u"B.JPG"_s, "second");
    EXPECT_FALSE(files::exact::readWhole(folder / u"a.jpg"_s));
    ASSERT_TRUE(files::exact::writeWhole(folder / u"a.jpg"_s, "third"));
    ASSERT_TRUE(files::exact::copyFile(folder / u"a.jpg"_s, folder / u"b.jpg"_s));
    EXPECT_EQ(folder.read(u"A.JPG"_s) + folder.read(u"B.JPG"_s) + folder.read(u"b.jpg"_s), "firstsecondthird");
}
#endif
