#include "apps/galvina/files/file_operations.h"

#include "apps/galvina/files/folder_walk.h"
#include "apps/galvina/files/reason.h"
#include "apps/galvina/language/language.h"
#include "platform/files/access_files.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QFileInfo>
#include <QStandardPaths>

#include <filesystem>
#include <vector>

namespace galvina {
namespace {

namespace fs = std::filesystem;

fs::path systemPath(const QString& path)
{
    return QFileInfo(path).filesystemAbsoluteFilePath();
}

bool succeeded(const std::error_code& error, QString* reason)
{
    return !error || failure(reason, QString::fromLocal8Bit(error.message()));
}

bool isLink(const QString& path)
{
    const QFileInfo entry(path);
    return entry.isSymbolicLink() || entry.isJunction();
}

bool isThere(const QString& path)
{
    return QFileInfo::exists(path) || isLink(path);
}

bool IsFolder(const QString& path)
{
    return QFileInfo(path).isDir() && !isLink(path);
}

const QString rightsStay = u"The file of the users' rights stays where it is."_s;

// Without that file, or with it in another place, everybody could do everything.
bool mayGo(const QString& path, QString* reason)
{
    bool holdsRights = files::exact::isAccessFile(path);
    if (!holdsRights && IsFolder(path))
        walkFolder(path, Subfolders::All, [&](const QFileInfo& entry) {
            holdsRights = files::exact::isAccessFile(entry.filePath());
            return !holdsRights;
        });
    return !holdsRights || failure(reason, rightsStay);
}

// What copying and moving ask alike; afterwards the target's folder is there.
bool prepare(const QString& source, const QString& target, QString* reason)
{
    if (files::exact::isAccessFile(target))
        return failure(reason, rightsStay);
    if (!isThere(source))
        return failure(reason, u"The file does not exist."_s);
    if (sameFile(source, target))
        return failure(reason, u"Source and target are the same."_s);
    if (IsFolder(source) && files::exact::liesWithin(QFileInfo(target).absolutePath(), source))
        return failure(reason, u"A folder cannot be put into itself."_s);
    if (!IsFolder(source) && IsFolder(target))
        return failure(reason, u"A folder has this name."_s);
    return files::exact::makeFolder(QFileInfo(target).absolutePath(), reason);
}

QString placeFor(const QString& source, const QString& target)
{
    return IsFolder(source) ? TakenNames().MyFile_FreeName(target) : target;
}

// Else a power cut after a move could leave neither the original nor the name of its copy.
bool namesAreOnDisk(const QString& folder, QString* reason)
{
    return files::system::flushFolder(folder) || failure(reason, u"The disk has not taken the copy."_s);
}

// Until one fails. The names are read first, because the work may take entries away.
bool forEachEntry(const QString& folder, QString* reason, const GoOn& goOn,
                  const std::function<bool(const QFileInfo& entry)>& work)
{
    std::error_code error;
    std::vector<fs::path> entries;
    for (fs::directory_iterator entry(systemPath(folder), error); !error && entry != fs::directory_iterator();
         entry.increment(error))
        entries.push_back(entry->path());
    if (!succeeded(error, reason))
        return false;
    for (const fs::path& path : entries) {
        const QFileInfo entry(path);
        if (goOn && !goOn(entry.filePath()))
            return failure(reason, u"Stopped inside this folder: only a part is done."_s);
        if (!work(entry))
            return false;
    }
    return true;
}

// A folder only if it is empty.
bool removeEntry(const QString& path, QString* reason)
{
    std::error_code error;
    fs::remove(systemPath(path), error);
    return succeeded(error, reason);
}

bool copyEntry(const QString& source, const QString& target, QString* reason, const GoOn& goOn = {});

// Of two files that differ only in letter case the second would replace the first on a disk that ignores it.
std::optional<QString> placeIn(const QString& newFolder, const QFileInfo& entry, QString* reason)
{
    const QString place = newFolder + u'/' + entry.fileName();
    return isThere(place) ? nothing(reason, u"The name %1 is taken."_s.arg(entry.fileName())) : std::optional(place);
}

bool MyFolder_Copy(const QString& source, const QString& target, QString* reason, const GoOn& goOn)
{
    const auto copy = [&](const QFileInfo& entry) {
        const std::optional<QString> place = placeIn(target, entry, reason);
        return place && copyEntry(entry.filePath(), *place, reason, goOn);
    };
    return files::exact::makeFolder(target, reason) && forEachEntry(source, reason, goOn, copy)
           && namesAreOnDisk(target, reason);
}

bool copyEntry(const QString& source, const QString& target, QString* reason, const GoOn& goOn)
{
    std::error_code error;
    if (isLink(source)) {
        fs::copy_symlink(systemPath(source), systemPath(target), error);
        return succeeded(error, reason);
    }
    if (IsFolder(source))
        return MyFolder_Copy(source, target, reason, goOn);
    if (!QFileInfo(source).isFile()) // reading a pipe or a device would never end
        return failure(reason, u"%1 is no ordinary file."_s.arg(source));
    if (isLink(target))
        return failure(reason, u"A link has this name."_s);
    return files::exact::copyFile(source, target, reason);
}

// File by file, and the folder goes only when it is empty: what somebody puts into it meanwhile has no copy.
bool moveToOtherDisk(const QString& source, const QString& target, QString* reason, const GoOn& goOn)
{
    const auto move = [&](const QFileInfo& entry) {
        const std::optional<QString> place = placeIn(target, entry, reason);
        return place && moveToOtherDisk(entry.filePath(), *place, reason, goOn);
    };
    const bool isFolder = IsFolder(source);
    QString why;
    return (isFolder ? files::exact::makeFolder(target, reason) : copyEntry(source, target, reason))
           && namesAreOnDisk(QFileInfo(target).absolutePath(), reason)
           && (!isFolder || forEachEntry(source, reason, goOn, move))
           && (removeEntry(source, &why) || failure(reason, u"Copied, but the original is still there: %1"_s.arg(why)));
}

bool moveEntry(const QString& source, const QString& target, QString* reason, const GoOn& goOn = {})
{
    std::error_code error;
    files::system::replaceFile(source, target, &error);
    if (error != std::errc::cross_device_link)
        return succeeded(error, reason);
    QString why;
    if (moveToOtherDisk(source, target, &why, goOn))
        return true;
    if (IsFolder(target) && !QDir(target).isEmpty())
        why = translated(u"%1 (A part of the folder now lies in %2.)"_s)
                  .arg(translated(why), QDir::toNativeSeparators(target));
    return failure(reason, why);
}

bool deleteForGood(const QString& path, QString* reason, const GoOn& goOn)
{
    const auto remove = [&](const QFileInfo& entry) { return deleteForGood(entry.filePath(), reason, goOn); };
    if (IsFolder(path) && !forEachEntry(path, reason, goOn, remove))
        return false;
    std::error_code error;
    fs::remove_all(systemPath(path), error); // also entries whose names are no valid text
    return succeeded(error, reason);
}

bool MyFile_ToRecycle(const QString& path, QString* reason)
{
    // Without this folder Qt would put the file into the current one and call that success.
    const QString dataFolder = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation);
    if (dataFolder.isEmpty() || !QDir().mkpath(dataFolder))
        return failure(reason, u"There is no recycle bin."_s);
    QFile file(path);
    if (!file.moveToTrash())
        return failure(reason, u"The recycle bin does not take it: %1"_s.arg(file.errorString()));

    // On a full disk the note of where the file came from stays empty, and the desktop could not bring it back.
    const QFileInfo inTrash(file.fileName());
    const QFileInfo note(inTrash.path() + u"/../info/"_s + inTrash.fileName() + u".trashinfo"_s);
    if (!note.exists() || note.size() > 0 || !MyFile_Rename(inTrash.filePath(), path))
        return true;
    QFile::remove(note.filePath());
    return failure(reason, u"The recycle bin has no room: the disk is full."_s);
}

} // namespace

bool sameFile(const QString& one, const QString& other)
{
    std::error_code missing;
    return fs::equivalent(systemPath(one), systemPath(other), missing);
}

bool MyFile_Copy(const QString& source, const QString& target, QString* reason, const GoOn& goOn)
{
    return prepare(source, target, reason) && copyEntry(source, placeFor(source, target), reason, goOn);
}

bool MyFile_Move(const QString& source, const QString& target, QString* reason, const GoOn& goOn)
{
    return mayGo(source, reason) && prepare(source, target, reason)
           && moveEntry(source, placeFor(source, target), reason, goOn);
}

bool MyFile_Rename(const QString& source, const QString& target, QString* reason)
{
    if (source == target && isThere(source))
        return true;
    if (!mayGo(source, reason))
        return false;
    // On a disk that ignores letter case, the new spelling finds the source itself.
    const bool respelt =
        source.compare(target, Qt::CaseInsensitive) == 0 && sameFile(source, target) && !isLink(source);
    if (respelt)
        return moveEntry(source, target, reason);
    if (isThere(target))
        return failure(reason, u"The name %1 is taken."_s.arg(QFileInfo(target).fileName()));
    return prepare(source, target, reason) && moveEntry(source, target, reason);
}

bool MyFile_Delete(const QString& path, Deletion how, QString* reason, const GoOn& goOn)
{
    if (path.isEmpty() || !isThere(path))
        return failure(reason, u"The file does not exist."_s);
    const QString entry = QDir::cleanPath(path); // "link/" would mean the folder behind the link
    if (!mayGo(entry, reason))
        return false;
    return how == Deletion::ToTrash ? MyFile_ToRecycle(entry, reason) : deleteForGood(entry, reason, goOn);
}

} // namespace galvina
