#include "platform/files/write_whole.h"

#include "platform/files/lock_file.h"
#include "platform/files/move_file.h"
#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/remove_file.h"
#include "platform/files/system.h"
#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/temporary_folder.h"

#include <QDateTime>
#include <QDir>
#include <QFileInfo>
#include <QLockFile>
#include <QThread>

#include <functional>
#include <thread>

#include <gtest/gtest.h>

#ifdef Q_OS_LINUX
#include <cerrno>

#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/xattr.h>
#include <unistd.h>
#endif

using namespace files;

TEST(WriteWhole, writes_and_replaces)
{
    TemporaryFolder folder;
    folder.write("List.TXT", "a longer old content");
    EXPECT_TRUE(writeWhole(folder / "LIST.txt", "new"));
    EXPECT_EQ(folder.read("List.TXT"), "new");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("List.TXT"));

    EXPECT_TRUE(writeWhole(folder / QString(250, u'n'), "the longest name"));

    QString reason;
    EXPECT_FALSE(writeWhole(folder / "missing/x.txt", "new", &reason));
    EXPECT_FALSE(reason.isEmpty());
}

// Windows does nothing to the name of a file that another program has open.
TEST(WriteWhole, WhoReadsTheOldFileJustNowIsWaitedFor)
{
    const TemporaryFolder folder;
    const QString file = folder / u"settings"_s;
    const std::function<bool()> changes[] = {[&] { return writeWhole(file, "new"); },
                                             [&] { return moveFile(file, folder / u"moved"_s); },
                                             [&] { return removeFile(file); }};
    for (const auto& change : changes) {
        folder.write(u"settings"_s, "old");
        QFile reader(file);
        ASSERT_TRUE(reader.open(QIODevice::ReadOnly));
        std::thread reading([&] {
            QThread::msleep(100);
            reader.close();
        });
        EXPECT_TRUE(change());
        reading.join();
        EXPECT_NE(folder.read(u"settings"_s), "old");
    }
}

TEST(WriteWhole, AWriteProtectedFileCanBeRemoved)
{
    const TemporaryFolder folder;
    folder.write(u"package"_s, "out of an archive");
    ASSERT_TRUE(QFile::setPermissions(folder / u"package"_s, QFile::ReadOwner));
    EXPECT_TRUE(removeFile(folder / u"package"_s));
}

TEST(Folders, TellWhatLiesInThemHoweverLongTheirPath)
{
    const TemporaryFolder folder;
    const QString deep = QString(u'v').repeated(90) + u'/';
    folder.write(deep + deep + deep + u"a.jpg"_s, "a");
    std::error_code error;
    const std::vector<std::filesystem::path> entries = files::system::entriesOf(folder / (deep + deep + deep), error);
    ASSERT_EQ(entries.size(), 1);
    EXPECT_TRUE(QFileInfo(entries.front()).isFile());
    EXPECT_TRUE(files::system::entriesOf(folder / u"none"_s, error).empty() && error);
}

#ifndef Q_OS_WIN
// Else whoever changes one line of a file would write back only what had come by then.
TEST(ReadWhole, GivesNothingWhenTheDiskFailsOnTheWay)
{
    QString reason;
    EXPECT_FALSE(exact::readWhole(u"/proc/self/mem"_s, &reason)); // opens, and then cannot be read
    EXPECT_EQ(reason, qt_error_string(EIO));
}

TEST(WriteWhole, a_full_disk_leaves_the_old_file)
{
    TemporaryFolder folder;
    folder.write("accounts", "old");
    folder.write("large", QByteArray(3 << 20, 'x'));

    QString reason;
    {
        const FullDisk full(0);
        EXPECT_EQ(whatKeepsFromWriting(folder / "accounts"), u'\n' + qt_error_string(EFBIG));
    }
    EXPECT_EQ(whatKeepsFromWriting(folder / "accounts"), QString());
    for (const int room : {1 << 10, 1 << 20}) { // a part still fits
        const FullDisk full(room);
        EXPECT_FALSE(writeWhole(folder / "accounts", QByteArray(2 * room, 'x'), &reason));
        EXPECT_EQ(reason, qt_error_string(EFBIG));
        EXPECT_FALSE(copyFile(folder / "large", folder / "accounts"));
    }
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
namespace {

bool isOnDriveOfOthers = false; // on which this user may write, but set no rights and times
bool isOutsideGroup = false;    // this user gives no file to a group

mode_t rights(const QString& path)
{
    struct stat file = {};
    ::stat(QFile::encodeName(path).constData(), &file);
    return file.st_mode & 07777;
}

void setRights(const QString& path, mode_t rights)
{
    EXPECT_EQ(::chmod(QFile::encodeName(path).constData(), rights), 0);
}

} // namespace

extern "C" int fchmod(int file, mode_t rights) noexcept
{
    errno = EPERM;
    return isOnDriveOfOthers ? -1 : int(::syscall(SYS_fchmod, file, rights));
}

extern "C" int futimens(int file, const struct timespec times[2]) noexcept
{
    errno = EPERM;
    return isOnDriveOfOthers ? -1 : int(::syscall(SYS_utimensat, file, nullptr, times, 0));
}

extern "C" int fchown(int file, uid_t owner, gid_t group) noexcept
{
    errno = EPERM;
    return isOutsideGroup ? -1 : int(::syscall(SYS_fchown, file, owner, group));
}

static bool losesData = false; // the disk notices only when it is waited for

extern "C" int fsync(int file)
{
    errno = EIO;
    return losesData ? -1 : int(::syscall(SYS_fsync, file));
}

TEST(WriteWhole, WhatTheDiskDidNotTakeReplacesNothing)
{
    const TemporaryFolder folder;
    folder.write(u"accounts"_s, "old");
    folder.write(u"new"_s, "new");
    losesData = true;
    QString reason;
    EXPECT_FALSE(writeWhole(folder / u"accounts"_s, "new", &reason));
    EXPECT_FALSE(copyFile(folder / u"new"_s, folder / u"accounts"_s));
    EXPECT_FALSE(system::flushFolder(folder.path()));
    losesData = false;
    EXPECT_EQ(reason, qt_error_string(EIO));
    EXPECT_EQ(folder.read(u"accounts"_s), "old");
}

TEST(WriteWhole, ADriveMayRefuseRightsAndTimes)
{
    const TemporaryFolder folder;
    folder.write(u"photo"_s, "new");
    folder.write(u"there"_s, "old");
    isOnDriveOfOthers = true;
    EXPECT_TRUE(writeWhole(folder / u"users"_s, "new", nullptr, For::Owner));
    EXPECT_TRUE(writeWhole(folder / u"there"_s, "new"));
    EXPECT_TRUE(copyFile(folder / u"photo"_s, folder / u"copy"_s));
    EXPECT_TRUE(copyFile(folder / u"photo"_s, folder / u"users"_s));
    isOnDriveOfOthers = false;
    EXPECT_EQ(folder.read(u"users"_s) + folder.read(u"there"_s) + folder.read(u"copy"_s), "newnewnew");
}

TEST(WriteWhole, AGroupSharesWhatIsMadeInItsFolder)
{
    const TemporaryFolder folder;
    const mode_t before = ::umask(022);
    const gid_t group = ::geteuid() == 0 ? 4711 : ::getegid();
    const QString file = folder / u"file"_s;
    const struct {
        mode_t folder, replaced; // 0 = nothing was there
        For readers;
        mode_t expected;
    } cases[] = {
        {0775, 0, For::Everyone, 0664},    {0775, 0, For::Owner, 0660},
        {0775, 0644, For::Everyone, 0664}, // of a user who was alone here before
        {0775, 0640, For::Everyone, 0660}, {0775, 0660, For::Everyone, 0660},
        {0775, 0600, For::Everyone, 0600}, {0775, 0600, For::Owner, 0660},
        {0755, 0, For::Everyone, 0644},    {0755, 0, For::Owner, 0600},
        {0755, 0664, For::Everyone, 0664}, {0755, 0664, For::Owner, 0600},
        {01777, 0, For::Everyone, 0644},   {01777, 0, For::Owner, 0600},
    };
    ASSERT_EQ(::chown(QFile::encodeName(folder.path()).constData(), uid_t(-1), group), 0);
    for (const auto& one : cases) {
        setRights(folder.path(), one.folder);
        QFile::remove(file);
        if (one.replaced) {
            folder.write(u"file"_s, "old");
            setRights(file, one.replaced);
            EXPECT_EQ(::chown(QFile::encodeName(file).constData(), uid_t(-1), group), 0);
        }
        EXPECT_TRUE(writeWhole(file, "new", nullptr, one.readers));
        EXPECT_EQ(rights(file), one.expected) << std::oct << one.folder << ' ' << one.replaced;
        if (one.replaced || one.folder == 0775)
            EXPECT_EQ(QFileInfo(file).groupId(), group);
    }

    setRights(folder.path(), 02775);
    QLockFile lock(folder / u"firm/2026/lock"_s);
    EXPECT_TRUE(makeFolder(folder / u"firm/2026"_s) && files::tryLock(lock));
    EXPECT_TRUE(copyFile(file, folder / u"firm/2026/copy"_s));
    EXPECT_EQ(rights(folder / u"firm"_s), 02775);
    EXPECT_EQ(rights(folder / u"firm/2026"_s), 02775);
    for (const QString& made : {u"firm/2026/copy"_s, u"firm/2026/lock"_s}) {
        EXPECT_EQ(rights(folder / made), 0664);
        EXPECT_EQ(QFileInfo(folder / made).groupId(), group);
    }
    ::umask(before);
}

TEST(WriteWhole, AListOfWhoMayUseAFolderCountsForItsSecretsToo)
{
    const TemporaryFolder folder;
    setRights(folder.path(), 0775);
    // Files made in it: the owner and group 4711 may write, its own group and others read.
    constexpr quint32 everyone = ~0U;
    const struct {
        quint32 version = 2;
        struct {
            quint16 who, rights;
            quint32 id;
        } entries[5] = {{1, 7, everyone}, {4, 5, everyone}, {8, 7, 4711}, {16, 7, everyone}, {32, 5, everyone}};
    } list;
    if (::setxattr(QFile::encodeName(folder.path()).constData(), "system.posix_acl_default", &list, sizeof list, 0))
        GTEST_SKIP() << "this disk has no access control lists";
    std::ignore = ::chown(QFile::encodeName(folder.path()).constData(), uid_t(-1), 4712); // only root can
    isOutsideGroup = true;
    for (const char* content : {"made", "replaced"}) {
        EXPECT_TRUE(writeWhole(folder / u"users"_s, content, nullptr, For::Owner));
        EXPECT_EQ(rights(folder / u"users"_s), 0660) << content;
    }
    isOutsideGroup = false;
}

TEST(WriteWhole, ALinkLeadsToTheFolderThatCounts)
{
    const TemporaryFolder own, shared;
    setRights(own.path(), 0755);
    setRights(shared.path(), 0775);
    shared.write(u"users"_s, "old");
    own.write(u"notes"_s, "old");
    setRights(own / u"notes"_s, 0644);
    ASSERT_TRUE(QFile::link(shared / u"users"_s, own / u"link"_s) && QFile::link(own / u"notes"_s, shared / u"link"_s));
    EXPECT_TRUE(writeWhole(own / u"link"_s, "new", nullptr, For::Owner) && writeWhole(shared / u"link"_s, "new"));
    EXPECT_EQ(shared.read(u"users"_s) + own.read(u"notes"_s), "newnew");
    EXPECT_EQ(rights(shared / u"users"_s), 0660);
    EXPECT_EQ(rights(own / u"notes"_s), 0644);
}

TEST(RemoveFolder, LeavesWhatItsLinksLeadTo)
{
    const TemporaryFolder folder;
    folder.write(u"old/notes"_s, "old");
    folder.write(u"data/accounts"_s, "of others");
    ASSERT_TRUE(QFile::link(folder / u"data"_s, folder / u"old/link"_s));
    EXPECT_TRUE(removeFolder(folder / u"old"_s));
    EXPECT_EQ(folder.read(u"data/accounts"_s), "of others");
    EXPECT_FALSE(QFile::exists(folder / u"old"_s));
}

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

// Windows knows no name that ends in a dot, and no file "COM1.jpg", but makes them when it is told to.
TEST(Move, WhatGetsAnotherNameCanBeOpenedUnderIt)
{
    TemporaryFolder folder;
    folder.write(u"b.jpg"_s, "mine too");
    const bool isNamed = system::move(folder / u"b.jpg"_s, folder / u"COM1.jpg"_s);
    EXPECT_EQ(exact::readWhole(folder / (isNamed ? u"COM1.jpg"_s : u"b.jpg"_s)), "mine too");

    folder.write(u"new/a.jpg"_s, "mine");
    const QString named = folder / u"Bar d.o.o."_s;
    EXPECT_TRUE(system::move(folder / u"new"_s, named));
    EXPECT_EQ(exact::readWhole(named + u"/a.jpg"_s), "mine");
}
