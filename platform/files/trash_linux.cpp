// The recycle bin as the desktops of Linux know it: a folder with the files, and beside it a note for each that tells
// where the file lay. QFile's own one never ends where it can't make the note.
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QStandardPaths>
#include <QStorageInfo>
#include <QUrl>

#include <cerrno>

#include <sys/stat.h>
#include <unistd.h>

namespace files::system {
namespace {

bool makeOwnFolder(const QString& path)
{
    return ::mkdir(QFile::encodeName(path), 0700) == 0 || (errno == EEXIST && QFileInfo(path).isDir());
}

// Each disk has one of its own, so that a file only changes its name. Empty = none can be made.
QString trashOn(const QString& disk)
{
    const QString data = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation);
    if (data.isEmpty() || !QDir().mkpath(data))
        return {};
    if (QStorageInfo(data).rootPath() == disk)
        return makeOwnFolder(data + u"/Trash"_s) ? data + u"/Trash"_s : QString();
    // One for all users counts only if none of them can remove the files of another.
    const QString common = QDir(disk).filePath(u".Trash"_s), user = QString::number(::getuid());
    struct stat found;
    const bool isSafe =
        ::lstat(QFile::encodeName(common), &found) == 0 && S_ISDIR(found.st_mode) && found.st_mode & S_ISVTX;
    if (isSafe && makeOwnFolder(common + u'/' + user))
        return common + u'/' + user;
    return makeOwnFolder(common + u'-' + user) ? common + u'-' + user : QString();
}

// Room stays for the ending of the note.
QString nameInTrash(const QString& name, int number)
{
    const qsizetype dot = name.lastIndexOf(u'.');
    QString stem = dot > 0 ? name.first(dot) : name, extension = dot > 0 ? name.sliced(dot) : QString();
    if (number > 1)
        extension.prepend(u'.' + QString::number(number));
    while (QFile::encodeName(stem + extension).size() > 240)
        (stem.isEmpty() ? extension : stem).chop(1);
    return stem + extension;
}

} // namespace

bool moveToTrash(const QString& nativePath, std::error_code* reason)
{
    const auto fails = [&](int why) {
        if (reason)
            *reason = {why, std::generic_category()};
        return false;
    };
    const QFileInfo file(nativePath);
    const QString disk = QStorageInfo(file.absolutePath()).rootPath(), trash = trashOn(disk);
    if (trash.isEmpty() || !makeOwnFolder(trash + u"/files"_s) || !makeOwnFolder(trash + u"/info"_s))
        return fails(errno);
    const QString lay = QDir(file.absolutePath()).filePath(file.fileName());
    const bool isAtHome = !trash.startsWith(QDir(disk).filePath(u".Trash"_s));
    const QByteArray text =
        "[Trash Info]\nPath=" + QUrl::toPercentEncoding(isAtHome ? lay : QDir(disk).relativeFilePath(lay), "/")
        + "\nDeletionDate=" + QDateTime::currentDateTime().toString(Qt::ISODate).toLatin1() + '\n';
    for (int number = 1;; ++number) {
        const QString name = nameInTrash(file.fileName(), number);
        QFile note(trash + u"/info/"_s + name + u".trashinfo"_s);
        errno = 0;
        if (!note.open(QIODevice::WriteOnly | QIODevice::NewOnly)) {
            if (const int why = errno; !exact::isThere(note.fileName()))
                return fails(why);
            continue;
        }
        // Without its text the desktop could not bring the file back.
        std::error_code why = std::make_error_code(std::errc::no_space_on_device);
        const bool isNoted = note.write(text) == text.size() && note.flush();
        note.close();
        if (isNoted && move(nativePath, trash + u"/files/"_s + name, &why))
            return true;
        remove(note.fileName());
        if (why != std::errc::file_exists)
            return fails(why.value());
    }
}

} // namespace files::system
