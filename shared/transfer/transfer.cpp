#include "shared/transfer/transfer.h"

namespace transfer {

QStringList Words::arguments() const
{
    return {localFolder, remoteFolder, localFile, remoteFile, workerCode, side, host, login, password};
}

std::optional<Words> Words::fromArguments(const QStringList& a)
{
    if (a.size() != 9)
        return std::nullopt;
    return Words{a[0], a[1], a[2], a[3], a[4], a[5], a[6], a[7], a[8]};
}

PackageKind packageKind(const QString& fileName)
{
    if (fileName.contains(u".INC", Qt::CaseInsensitive))
        return PackageKind::CounterBook;
    return fileName.contains(u".SER", Qt::CaseInsensitive) ? PackageKind::ServiceBook : PackageKind::None;
}

} // namespace transfer
