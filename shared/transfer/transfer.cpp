#include "shared/transfer/transfer.h"

#include "platform/text/literals.h"

#include <QRegularExpression>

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

QString packageName(PackageKind kind, QString workerCode, const QDateTime& sent, const QString& more)
{
    static const QRegularExpression notInName(u"[^0-9A-Za-z]"_s);
    return workerCode.remove(notInName) + sent.toString(u"_yyMMddHHmmss") + more
           + (kind == PackageKind::ServiceBook ? u".SER"_s : u".INC"_s);
}

} // namespace transfer
