#include "apps/package/exchange/ftp_programs.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/ftp_settings.h"
#include "apps/package/exchange/messages.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "shared/transfer/transfer.h"

#include <QRegularExpression>

namespace package {

namespace {

using transfer::companySide;
using transfer::workerSide;

QString ftpFolder()
{
    return files::GDE_EXE() + u"\\FTP"_s;
}

struct Launch {
    QStringView program;
    QStringView remoteFolder; // named after the side whose packages lie there
    QString file;
    QStringView side;
    QString workingFolder = ftpFolder(); // the failure marker comes to lie below it
};

Transfer run(const Edition& edition, const Launch& launch, const ReportFailure& reportFailure = {})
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
        return Transfer::NotRun;
    }
    const programs::Outcome outcome =
        programs::startAndWait(program, words.arguments(), launch.workingFolder, programs::Window::None);
    if (!outcome) {
        boxes::C_GRESKA(program + u';' + outcome.reason);
        return Transfer::NotRun;
    }
    const QString marker = u"%1\\%2"_s.arg(launch.workingFolder, transfer::failureMarker);
    QString reason; // tells a full disk or a certificate that is not trusted from a dead line
    if (files::exists(marker))
        reason = QString::fromUtf8(files::readWhole(marker).value_or("")).simplified().left(200);
    else if (outcome.exitCode == 0)
        return Transfer::Done;
    else if (files::couldBeWritten(marker, &reason))
        return Transfer::NotRun;
    else
        reason = marker + u": "_s + reason; // that is why there is none
    const QString failure = u"CAN NOT WEB CONNECTION;- Internet is stopped;- Network is discontinued;"
                            u"- Host address not found;- Login is incorrect;- Password is incorrect..."_s
                            + (reason.isEmpty() ? QString() : u"; ;"_s + reason) + doItAgain;
    constexpr QStringView title = u"NOT CONNECTION";
    if (reportFailure)
        reportFailure(failure, title);
    else
        showFailure(failure, title);
    return Transfer::NoConnection;
}

} // namespace

Transfer PACKAGE_UPLOAD(const Edition& edition, const tables::TableLayout& table, const ReportFailure& reportFailure)
{
    const QStringView side = qstrcmp(table.file, SOLVAR.file) == 0 ? companySide : workerSide;
    return run(edition, {u"SKYLIFT1.EXE", side, QString::fromLatin1(table.file).toLower(), side}, reportFailure);
}

Transfer PACKAGE_DOWNLOAD(const Edition& edition, Download what)
{
    if (what == Download::CompanyPackage)
        return run(edition, {u"SKYDROP1.EXE", companySide, QString::fromLatin1(SOLVAR.file).toLower(), workerSide});
    return run(edition, {u"SKYDROP1.EXE", workerSide, transfer::allPackages.toString(), companySide});
}

Transfer RODUZUVE_PACKAGE_SHOW_DELETE(const Edition& edition, const QString& dataFolder)
{
    return run(edition, {u"SKYLIST1.EXE", workerSide, transfer::allPackages.toString(), companySide, dataFolder});
}

void makeExchangeFolders()
{
    files::makeFolder(transferFolder.toString());
    files::makeFolder(packageFolder());
}

} // namespace package
