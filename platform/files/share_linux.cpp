#include "platform/files/share_linux.h"

#include <QFile>

#include <array>
#include <map>
#include <mutex>

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/vfs.h>

namespace files::system {

bool isOnShare(const QString& nativePath)
{
    constexpr quint32 Share = 0xFF534D42, NewerShare = 0xFE534D42;
    const QByteArray folder = QFile::encodeName(nativePath.left(nativePath.lastIndexOf(u'/')));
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
    struct statfs about;
    if (::statfs(folder.constData(), &about) != 0)
        return false;
    return known[mounted] = quint32(about.f_type) == Share || quint32(about.f_type) == NewerShare;
}

} // namespace files::system
