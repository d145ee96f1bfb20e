#include "apps/package/exchange/ftp_programs.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/ftp_settings.h"
#include "apps/package/exchange/messages.h"
#include "platform/boxes/file_boxes.h"
#include "platform/files/folder_list.h"
#include "platform/files/lock_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "shared/transfer/transfer.h"

#include <QRegularExpression>

namespace package {

namespace {

using namespace transfer;

QString ftpFolder()
{
    return files::GDE_EXE() + u"\\FTP"_s;
}

struct Launch {
    QStringView program;
    QStringView remoteFolder; // named after the side whose packages lie there
    QString file;
    QStringView side;
    QStringView log;
    QString workingFolder = ftpFolder(); // the failure marker comes to lie below it
};

Transfer run(const Edition& edition, const Launch& launch)
{
    const FtpSettings server = ftpSettings();
    const QString host = server.FTP_HOST.toLower();
    static const QRegularExpression notOfFolder(uR"(ftp\.|:\d+$)"_s); // many servers take no ":" in a name
    const transfer::Words words{.localFolder = transferFolder.toString().toLower(),
                                .remoteFolder = u"%1/%2"_s.arg(QString(host).remove(notOfFolder), launch.remoteFolder),
                                .localFile = launch.file,
                                .remoteFile = launch.file,
                                .workerCode = edition.workerCode.toString(),
                                .side = launch.side.toString(),
                                .host = host,
                                .login = server.FTP_LOGIN.toLower(),
                                .password = server.FTP_PASSWORD.toLower()};
    const QString program = u"%1\\%2"_s.arg(ftpFolder(), launch.program);
    if (!programs::isPresent(program)) {
        boxes::C_GRESKA(program, u"File not found"_s);
        return {};
    }
    const QString log = inTransferFolder(launch.log);
    if (!boxes::removeOrReport(log)) // an old one would speak for this transfer
        return {};
    const programs::Outcome outcome =
        programs::startAndWait(program, words.arguments(), launch.workingFolder, programs::Window::None);
    if (!outcome) {
        boxes::C_GRESKA(program + u';' + outcome.reason);
        return {};
    }
    const QString marker = u"%1\\%2"_s.arg(launch.workingFolder, transfer::failureMarker);
    QString reason; // tells a full disk or a certificate that is not trusted from a dead line
    if (files::exists(marker))
        reason = QString::fromUtf8(files::readWhole(marker).value_or("")).simplified().left(200);
    else if (outcome.exitCode == 0)
        return {Transfer::Done, files::readWhole(log)};
    else if (files::couldBeWritten(marker, &reason))
        return {};
    else
        reason = marker + u": "_s + reason; // that is why there is none
    return {Transfer::NoConnection, {}, reason};
}

// Not while the folder is locked: the box may stay open for long.
Transfer reported(const Transfer& transfer)
{
    if (transfer.outcome == Transfer::NoConnection)
        showFailure(u"CAN NOT WEB CONNECTION;- Internet is stopped;- Network is discontinued;"
                    u"- Host address not found;- Login is incorrect;- Password is incorrect..."_s
                        + (transfer.reason.isEmpty() ? QString() : u"; ;"_s + transfer.reason),
                    u"NOT CONNECTION");
    return transfer;
}

} // namespace

std::unique_ptr<QLockFile> lockTransferFolder()
{
    files::makeFolder(transferFolder.toString());
    auto lock = std::make_unique<QLockFile>(files::native(inTransferFolder(u"SOLVAR.LOCK")));
    lock->setStaleLockTime(0); // a slow line takes its time
    const bool isHeld = !files::tryLock(*lock) && lock->error() == QLockFile::LockFailedError;
    return isHeld ? nullptr : std::move(lock); // where nothing can be written, the next copy says why
}

Transfer PACKAGE_UPLOAD(const Edition& edition, const tables::TableLayout& table)
{
    const QStringView side = qstrcmp(table.file, SOLVAR.file) == 0 ? companySide : workerSide;
    Transfer sent;
    if (const auto alone = lockTransferFolder();
        alone && boxes::copyOrReport(inPackageFolder(table), inTransferFolder(table)))
        sent = run(edition, {u"SKYLIFT1.EXE", side, QString::fromLatin1(table.file).toLower(), side, uploadLog});
    return reported(sent);
}

Transfer PACKAGE_DOWNLOAD(const Edition& edition, Download what)
{
    Transfer fetched;
    if (const auto alone = lockTransferFolder(); alone && what == Download::CompanyPackage) {
        fetched = run(edition, {u"SKYDROP1.EXE", companySide, QString::fromLatin1(SOLVAR.file).toLower(), workerSide,
                                downloadLog});
        if (fetched.outcome == Transfer::Done
            && !boxes::copyOrReport(inTransferFolder(SOLVAR), inPackageFolder(fetchedPackage)))
            fetched = {};
    } else if (alone) {
        fetched = run(edition, {u"SKYDROP1.EXE", workerSide, allPackages.toString(), companySide, downloadLog});
        takeReceivedPackages(); // also after a failure: the server has them no longer
    }
    return reported(fetched);
}

Transfer RODUZUVE_PACKAGE_SHOW_DELETE(const Edition& edition, const QString& dataFolder)
{
    Transfer listed;
    if (const auto alone = lockTransferFolder())
        listed = run(edition, {u"SKYLIST1.EXE", workerSide, allPackages.toString(), companySide, listingLog,
                               files::exists(dataFolder) ? dataFolder : ftpFolder()}); // a worker has no database
    else
        boxes::S_NET(transferFolder.toString());
    return reported(listed);
}

void makeExchangeFolders()
{
    files::makeFolder(transferFolder.toString());
    files::makeFolder(packageFolder());
}

void takeReceivedPackages()
{
    files::makeFolder(archiveFolder());
    const boxes::EC_P wait;
    for (const files::FolderFile& file : files::folderList(transferFolder.toString())) {
        wait.step();
        const QString received = inTransferFolder(file.name);
        if (packageKind(file.name) != PackageKind::None
            && boxes::copyOrReport(received, archiveFolder() + u'\\' + file.name)
            && boxes::copyOrReport(received, inPackageFolder(file.name)))
            boxes::removeOrReport(received);
    }
}

} // namespace package
