#include "apps/package/exchange/received_packages.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/ftp_programs.h"
#include "apps/package/exchange/messages.h"
#include "shared/transfer/transfer.h"

namespace package {

namespace {

constexpr QStringView title = u"[Roduzuve package] for company";

PackageFiles onlyPackages(PackageFiles all)
{
    all.removeIf([](const auto& file) { return transfer::packageKind(file.name) == transfer::PackageKind::None; });
    return all;
}

PackageFiles fromListing(QString listing)
{
    PackageFiles all;
    QStringList records = listing.remove(u'\r').trimmed().split(u'|');
    records.removeLast(); // only what a "|" ends is a record
    for (const QString& record : std::as_const(records)) {
        const QStringList fields = record.split(u',');
        const QString written = fields.value(3);
        all << files::FolderFile{fields[0], fields.value(1).toLongLong(),
                                 QDate::fromString(written.left(10), Qt::ISODate), written.mid(11, 8)};
    }
    return onlyPackages(all);
}

} // namespace

std::optional<PackageFiles> packagesOnServer(const Edition& edition, const QString& dataFolder)
{
    const Transfer listed = RODUZUVE_PACKAGE_SHOW_DELETE(edition, dataFolder);
    if (listed.outcome == Transfer::Done && !listed.log)
        showFailure(u"%1;No new packages on the Internet;N O  P A C K A G E S "_s.arg(title), title);
    return listed.log ? std::optional(fromListing(QString::fromUtf8(*listed.log))) : std::nullopt;
}

void RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET(const Edition& edition)
{
    makeExchangeFolders();
    if (!confirm(u"Download [Roduzuve package] for company:;Receiving from the Internet for company"_s, title,
                 u"Download"))
        return;
    const Transfer fetched = PACKAGE_DOWNLOAD(edition, Download::WorkerPackages);
    if (fetched.outcome == Transfer::NoConnection)
        return;
    if (fetched.log && !fetched.log->startsWith(transfer::downloadTotal.toLatin1() + '0'))
        showSuccess(u"%1;is downloaded for the internet;DOWNLOAD OK"_s.arg(title), title);
    else
        showFailure(
            u"%1;not downloaded for the internet;D O W N L O A D  F A I L E D;O R  N O T  P A C K A G E S"_s.arg(title),
            title);
}

void RODUZUVE_PACKAGES_MANAGER0()
{
    makeExchangeFolders();
    if (const auto alone = lockTransferFolder())
        takeReceivedPackages();
}

PackageFiles waitingPackages()
{
    return onlyPackages(files::folderList(packageFolder()));
}

} // namespace package
