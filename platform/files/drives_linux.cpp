#include "platform/files/drives_linux.h"

#include <QFile>

#include <array>
#include <map>
#include <mutex>

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/vfs.h>

namespace files::system {
namespace {

QByteArray folderOf(const QString& nativePath)
{
    return QFile::encodeName(nativePath.left(nativePath.lastIndexOf(u'/')));
}

// 0 = unknown.
quint32 fileSystemOf(const QByteArray& folder)
{
    struct statfs about;
    return ::statfs(folder.constData(), &about) == 0 ? quint32(about.f_type) : 0;
}

} // namespace

bool isOnShare(const QString& nativePath)
{
    constexpr quint32 Share = 0xFF534D42, NewerShare = 0xFE534D42;
    const QByteArray folder = folderOf(nativePath);
    // A share is asked over the network for its kind, so each mounted place is asked once.
    struct statx place = {};
    if (::statx(AT_FDCWD, folder.constData(), AT_STATX_DONT_SYNC, STATX_MNT_ID, &place) != 0)
        return false;
    static std::mutex mutex;
    static std::map<std::array<quint64, 3>, bool> known;
    const std::array<quint64, 3> mounted = {place.stx_dev_major, place.stx_dev_minor, place.stx_mnt_id};
    const std::lock_guard guard(mutex);
    if (const auto found = known.find(mounted); found != known.end())
        return found->second;
    const quint32 kind = fileSystemOf(folder);
    return kind != 0 && (known[mounted] = kind == Share || kind == NewerShare);
}

bool isOnCard(const QString& nativePath)
{
    constexpr quint32 Fat = 0x4D44, ExFat = 0x2011BAB0;
    if (isOnShare(nativePath))
        return false;
    const quint32 kind = fileSystemOf(folderOf(nativePath)); // asked each time: the next card gets the same place
    return kind == Fat || kind == ExFat;
}

} // namespace files::system
