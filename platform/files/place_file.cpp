#include "platform/files/place_file.h"

#include "platform/files/lock_file.h"
#include "platform/files/refusal.h"
#include "platform/files/system.h"
#include "platform/files/temporary.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QFile>
#include <QLockFile>

namespace files::exact {

bool isThere(const QString& path)
{
    const QFileInfo entry(path);
    return entry.exists() || entry.isSymbolicLink() || entry.isJunction();
}

Stamp Stamp::of(const QFileInfo& file)
{
    return {file.size(), file.lastModified().toUTC()};
}

bool isStill(const Stamp& seen, const QString& path)
{
    system::lookAnew(path);
    return Stamp::of(QFileInfo(path)) == seen;
}

namespace {

Placed place(const QString& finished, const Place& to, system::Content content, QString* reason)
{
    // Of two who may replace the same file, the second finds another one there.
    QLockFile alone(to.path + u".lock"_s);
    // A full disk has no room for the lock, but takes a new name for a file.
    const auto isFree = [&alone] { return tryLock(alone, 2000) || alone.error() != QLockFile::LockFailedError; };
    const bool isAgreed = to.replaced && isFree() && isStill(*to.replaced, to.path) && isThere(to.path);
    if (isAgreed && !mayBeReplaced(to.path, reason))
        return Placed::No;
    std::error_code error;
    if (isAgreed ? system::replaceFile(finished, to.path, &error, content)
                 : system::move(finished, to.path, &error, content))
        return Placed::Yes;
    if (error == std::errc::cross_device_link)
        return Placed::OtherDisk;
    if (error == std::errc::file_exists && !isAgreed && isThere(to.path))
        return Placed::Taken;
    if (reason)
        *reason = refusal(finished, qt_error_string(error.value()));
    return Placed::No;
}

} // namespace

Placed place(const QString& finished, const Place& to, QString* reason)
{
    return place(finished, to, system::Content::OnlyHere, reason);
}

Placed placeNew(const Place& to, const std::function<bool(const QString& path)>& write, QString* reason)
{
    const QString beside = unfinishedFile(to.path, QFileInfo(to.path).suffix());
    if (!write(beside))
        return Placed::No;
    if (QFile made(beside); to.replaced && !QFileInfo(beside).isSymbolicLink() && made.open(QIODevice::ReadOnly))
        system::settleRights(made.handle(), to.path, For::Everyone);
    const Placed placed = place(beside, to, system::Content::ElsewhereToo, reason);
    if (placed != Placed::Yes)
        system::remove(beside);
    return placed;
}

} // namespace files::exact
