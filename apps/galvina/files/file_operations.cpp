#include "apps/galvina/files/file_operations.h"

#include "apps/galvina/files/reason.h"
#include "apps/galvina/language/language.h"
#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QFileInfo>

#include <filesystem>
#include <vector>

namespace galvina {
namespace {

namespace fs = std::filesystem;
using files::exact::isThere;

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

bool IsFolder(const QString& path)
{
    return QFileInfo(path).isDir() && !isLink(path);
}

// What copying and moving ask alike; afterwards the target's folder is there.
bool prepare(const QString& source, const QString& target, QString* reason)
{
    if (!isThere(source))
        return failure(reason, u"The file does not exist."_s);
    if (sameFile(source, target))
        return failure(reason, u"Source and target are the same."_s);
    if (IsFolder(source) && files::exact::liesWithin(QFileInfo(target).absolutePath(), source))
        return failure(reason, u"A folder cannot be put into itself."_s);
    return files::exact::makeFolder(QFileInfo(target).absolutePath(), reason);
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
    const std::vector<fs::path> entries = files::system::entriesOf(folder, error);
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
    return files::system::remove(path) || failure(reason, files::refusal(path));
}

using CarryEntry = bool (*)(const QString& source, const Target& target, QString* reason, const GoOn& goOn);

// A new folder: one that is there already belongs to somebody else.
bool carryFolder(CarryEntry carry, const QString& folder, const QString& newFolder, QString* reason, const GoOn& goOn)
{
    return (files::system::makeFolder(newFolder) || failure(reason, qt_error_string()))
           && forEachEntry(folder, reason, goOn, [&](const QFileInfo& entry) {
                  return carry(entry.filePath(), {newFolder + u'/' + entry.fileName()}, reason, goOn);
              });
}

bool copyEntry(const QString& source, const Target& target, QString* reason, const GoOn& goOn)
{
    if (IsFolder(source))
        return carryFolder(copyEntry, source, target.path, reason, goOn);
    const bool isFile = QFileInfo(source).isFile(); // also behind a link, which alone would be no copy of a photo
    if (!isLink(source) && !isFile)                 // reading a pipe or a device would never end
        return failure(reason, translated(u"%1 is no ordinary file."_s).arg(source));
    const auto copy = [&](const QString& path) {
        if (isFile)
            return files::exact::copyFile(source, path, reason);
        std::error_code error;
        fs::copy_symlink(systemPath(source), systemPath(path), error);
        return succeeded(error, reason);
    };
    return writeTo(target, copy, reason);
}

// File by file, and the folder goes only when it is empty: what somebody puts into it meanwhile has no copy.
bool moveToOtherDisk(const QString& source, const Target& target, QString* reason, const GoOn& goOn)
{
    const bool isCarried = IsFolder(source) ? carryFolder(moveToOtherDisk, source, target.path, reason, goOn)
                                            : copyEntry(source, target, reason, goOn);
    QString why;
    return isCarried && namesAreOnDisk(QFileInfo(target.path).absolutePath(), reason)
           && (removeEntry(source, &why)
               || failure(reason, translated(u"Copied, but the original is still there: %1"_s).arg(why)));
}

bool moveEntry(const QString& source, const Target& target, QString* reason, const GoOn& goOn)
{
    if (target.replaces && !files::exact::mayBeReplaced(target.path, reason))
        return false;
    std::error_code error;
    if (target.replaces ? files::system::replaceFile(source, target.path, &error)
                        : files::system::move(source, target.path, &error))
        return true;
    return error == std::errc::cross_device_link
               ? moveToOtherDisk(source, target, reason, goOn)
               : failure(reason, files::refusal(source, qt_error_string(error.value())));
}

bool deleteForGood(const QString& path, QString* reason, const GoOn& goOn)
{
    // A name that is no valid text leads nowhere: such a file is left, and then its folder too, which is not empty.
    const auto remove = [&](const QFileInfo& entry) {
        return deleteForGood(entry.filePath(), reason, goOn) || !isThere(entry.filePath());
    };
    if (IsFolder(path) && !forEachEntry(path, reason, goOn, remove))
        return false;
    return removeEntry(path, reason);
}

// Some disks have no recycle bin, and on others their owner lets nobody make one.
bool MyFile_ToRecycle(const QString& path, QString* reason)
{
    std::error_code error;
    if (files::system::moveToTrash(path, &error))
        return true;
    const QString why =
        translated(error == std::errc::no_space_on_device ? u"The recycle bin has no room: the disk is full."_s
                                                          : u"The recycle bin does not take it."_s);
    // Who deletes for good what another program has open, loses what the bin would have kept a moment later.
    const QString refusal = files::refusal(path, why);
    return failure(reason, refusal == why ? why + u' ' + translated(u"Shift+Delete deletes it for good."_s) : refusal);
}

} // namespace

bool sameFile(const QString& one, const QString& other)
{
    std::error_code missing;
    return fs::equivalent(systemPath(one), systemPath(other), missing);
}

bool MyFile_Copy(const QString& source, const Target& target, QString* reason, const GoOn& goOn)
{
    return prepare(source, target.path, reason) && copyEntry(source, target, reason, goOn);
}

bool MyFile_Move(const QString& source, const Target& target, QString* reason, const GoOn& goOn)
{
    return prepare(source, target.path, reason) && moveEntry(source, target, reason, goOn);
}

bool MyFile_Rename(const QString& source, const QString& target, QString* reason)
{
    if (source == target && isThere(source))
        return true;
    // On a disk that ignores letter case, the new spelling finds the source itself.
    const bool isRespelt =
        source.compare(target, Qt::CaseInsensitive) == 0 && sameFile(source, target) && !isLink(source);
    if (!isRespelt)
        return MyFile_Move(source, {target}, reason);
    std::error_code error;
    files::system::replaceFile(source, target, &error);
    return succeeded(error, reason);
}

bool MyFile_Delete(const QString& path, Deletion how, QString* reason, const GoOn& goOn)
{
    if (path.isEmpty() || !isThere(path))
        return failure(reason, u"The file does not exist."_s);
    const QString entry = QDir::cleanPath(path); // "link/" would mean the folder behind the link
    return how == Deletion::ToTrash ? MyFile_ToRecycle(entry, reason) : deleteForGood(entry, reason, goOn);
}

} // namespace galvina
