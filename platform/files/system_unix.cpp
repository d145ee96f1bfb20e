// Drives, program files and processes on Linux and its relatives.
#include "platform/files/drives_linux.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QThreadPool>
#include <QTimer>

#include <cerrno>
#include <cstdio>
#include <mutex>

#include <fcntl.h>
#include <pwd.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <sys/xattr.h>
#include <unistd.h>

namespace files::system {
namespace {

// Whoever reads our messages ("./VODEVAD | head") may leave before we do: that must not end the program.
void outliveReaders()
{
    ::signal(SIGPIPE, SIG_IGN);
}
Q_CONSTRUCTOR_FUNCTION(outliveReaders)

// Where a rename always replaces. Two can't give one name to a second link or to a new file.
bool takeNameAndMove(const QByteArray& from, const QByteArray& to)
{
    bool isMoved;
    if (::link(from, to) == 0) {
        isMoved = ::unlink(from) == 0;
    } else if (struct stat source; errno == EEXIST || ::lstat(from, &source) != 0) {
        return false;
    } else if (S_ISDIR(source.st_mode)) { // replaces none but an empty folder
        isMoved = ::rename(from, to) == 0;
        errno = errno == ENOTEMPTY || errno == ENOTDIR ? EEXIST : errno;
        return isMoved;
    } else {
        const int name = ::open(to, O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
        if (name < 0)
            return false;
        ::close(name);
        isMoved = ::rename(from, to) == 0;
    }
    if (const int why = errno; !isMoved) {
        ::unlink(to);
        errno = why;
    }
    return isMoved;
}

std::mutex cardGuard;
QString card; // a folder on one, where files have got other names since it was last written out

void flushCard()
{
    QString folder;
    {
        const std::lock_guard guard(cardGuard);
        folder.swap(card);
    }
    if (!folder.isEmpty())
        flushFolder(folder);
}

void flushCardAtEnd()
{
    qAddPostRoutine(flushCard);
}
Q_CONSTRUCTOR_FUNCTION(flushCardAtEnd)

// It is written out soon, but not with each file of a job; and in the background, since others may copy to it too.
void noteCard(const QString& renamed)
{
    if (!isOnCard(renamed))
        return;
    const std::lock_guard guard(cardGuard);
    if (card.isEmpty() && qApp)
        QTimer::singleShot(300, qApp, [] { QThreadPool::globalInstance()->start(flushCard); });
    card = QFileInfo(renamed).absolutePath();
}

} // namespace

QString onDrive(QChar letter, const QString& below)
{
    if (letter.toUpper() != u'C')
        return '/' + QString(letter.toUpper()) + ':' + below;
    const QString chosen = qEnvironmentVariable("SOLVAR_C");
    const QString folder = QDir::cleanPath(chosen.isEmpty() ? QDir::homePath() + u"/SOLVAR"_s : chosen);
    exact::makeFolder(folder); // a drive's root is always there
    return folder + below;
}

QString shown(const QString& nativePath)
{
    const bool isOnDrive =
        nativePath.size() > 2 && nativePath[0] == u'/' && nativePath[1].isUpper() && nativePath[2] == u':';
    if (isOnDrive)
        return nativePath.sliced(1).replace(u'/', u'\\');
    return nativePath.startsWith(u'/') ? QString(nativePath).replace(u'\\', u'/') : nativePath;
}

bool tellsLetterCase()
{
    return true;
}

QStringList nativeNames(const QString& fileName)
{
    const QString stem = fileName.chopped(qMin<qsizetype>(4, fileName.size()));
    if (stem.isEmpty())
        return {};
    if (fileName.endsWith(u".EXE"_s, Qt::CaseInsensitive))
        return {stem};
    if (fileName.endsWith(u".DLL"_s, Qt::CaseInsensitive))
        return {stem + u".so"_s, u"lib"_s + stem + u".so"_s};
    return {};
}

bool isStartable(const QString& nativePath)
{
    const QFileInfo info(nativePath);
    QFile file(nativePath);
    if (!info.isFile() || !info.isExecutable())
        return false;
    // On drives shared with Windows every file counts as executable, Windows programs too.
    return !file.open(QIODevice::ReadOnly) || file.read(2) != "MZ";
}

void letComeToFront() {} // every program may

bool processRuns(qint64 processId)
{
    return ::kill(pid_t(processId), 0) == 0 || errno == EPERM;
}

quint32 diskNumber()
{
    struct statvfs disk = {};
    statvfs("/", &disk);
    return quint32(disk.f_fsid ^ disk.f_fsid >> 32);
}

QString userName()
{
    const passwd* user = ::getpwuid(::geteuid());
    return user ? QString::fromLocal8Bit(user->pw_name) : QString::number(::geteuid());
}

QStringList openShares()
{
    return {}; // each lies in a folder of this computer
}

// QFile::setFileTime() leaves the time of reading as it is, and some drives then leave both: cards under exfat-fuse.
void setChanged(QFile& file, const QDateTime& date)
{
    const qint64 time = date.toMSecsSinceEpoch();
    const qint64 seconds = (time - (time < 0 ? 999 : 0)) / 1000;
    const timespec times[] = {{0, UTIME_NOW}, {time_t(seconds), long(time - seconds * 1000) * 1'000'000}};
    std::ignore = ::futimens(file.handle(), times);
}

bool flushToDisk(int handle)
{
    return ::fsync(handle) == 0 || errno == EINVAL || errno == ENOTSUP; // some file systems cannot wait
}

bool flushFolder(const QString& nativePath)
{
    const int folder = ::open(QFile::encodeName(nativePath).constData(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0)
        return false;
    const bool flushed = (isOnCard(nativePath + u'/') ? ::syncfs(folder) : ::fsync(folder)) == 0
                         || errno == EINVAL; // some shares cannot flush a folder and need not
    ::close(folder);
    return flushed;
}

void settleRights(int handle, const QString& nativePath, For readers)
{
    struct stat made, folder, there;
    if (::fstat(handle, &made) != 0
        || ::stat(QFile::encodeName(QFileInfo(nativePath).path()).constData(), &folder) != 0)
        return;
    const bool replaces = ::stat(QFile::encodeName(nativePath).constData(), &there) == 0
                          && (there.st_ino != made.st_ino || there.st_dev != made.st_dev);
    const bool isSecret = readers == For::Owner;
    mode_t rights = isSecret ? S_IRUSR | S_IWUSR : (replaces ? there.st_mode : made.st_mode) & 0777;

    // In a folder such as /tmp everybody's files are his own.
    const bool isShared = folder.st_mode & S_IWGRP && !(folder.st_mode & S_ISVTX);
    const gid_t group = isShared ? folder.st_gid : replaces ? there.st_gid : made.st_gid;
    const bool isOfGroup = made.st_gid == group || ::fchown(handle, uid_t(-1), group) == 0;
    // Files take on their folder's access control list; the group's bits only limit what that grants.
    const bool hasList = ::fgetxattr(handle, "system.posix_acl_access", nullptr, 0) > 0;
    const bool isPrivate = replaces && !isSecret && !(rights & S_IRGRP);
    if (isShared && (isOfGroup || hasList || folder.st_mode & S_IWOTH) && !isPrivate)
        rights |= (rights & S_IRWXU) >> 3;
    if (rights != (made.st_mode & 0777))
        std::ignore = ::fchmod(handle, rights | (made.st_mode & 07000));
}

void settleRights(const QString& nativePath)
{
    const int handle = ::open(QFile::encodeName(nativePath).constData(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
    if (handle < 0)
        return;
    settleRights(handle, nativePath, For::Everyone);
    ::close(handle);
}

bool makeFolder(const QString& nativePath)
{
    if (!QDir().mkdir(nativePath))
        return false;
    settleRights(nativePath);
    return true;
}

bool openToRead(QFile& file)
{
    return file.open(QIODevice::ReadOnly);
}

bool replaceFile(const QString& from, const QString& to, std::error_code* reason)
{
    const bool isMoved = std::rename(QFile::encodeName(from).constData(), QFile::encodeName(to).constData()) == 0;
    if (!isMoved && reason)
        *reason = {errno, std::generic_category()};
    noteCard(to);
    return isMoved;
}

bool move(const QString& from, const QString& to, std::error_code* reason, int)
{
    const QByteArray source = QFile::encodeName(from), target = QFile::encodeName(to);
    // A share is told to replace all the same, when this computer doesn't know of the file there yet.
    bool isMoved = !isOnShare(to) && ::renameat2(AT_FDCWD, source, AT_FDCWD, target, RENAME_NOREPLACE) == 0;
    if (!isMoved && (isOnShare(to) || errno == EINVAL || errno == ENOSYS))
        isMoved = takeNameAndMove(source, target);
    if (!isMoved && reason)
        *reason = {errno, std::generic_category()};
    noteCard(to);
    return isMoved;
}

bool remove(const QString& nativePath)
{
    return std::remove(QFile::encodeName(nativePath).constData()) == 0;
}

std::vector<std::filesystem::path> entriesOf(const QString& folder, std::error_code& error)
{
    std::vector<std::filesystem::path> entries;
    for (std::filesystem::directory_iterator entry(QFileInfo(folder).filesystemAbsoluteFilePath(), error), end;
         !error && entry != end; entry.increment(error))
        entries.push_back(entry->path());
    return entries;
}

QString openElsewhere(const QString&)
{
    return {};
}

} // namespace files::system
