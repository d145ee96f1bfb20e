#include "tools/ftp/jobs.h"

#include "platform/files/lock_file.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QCryptographicHash>
#include <QFileInfo>
#include <QLockFile>
#include <QRegularExpression>

namespace ftp {

using transfer::PackageKind;
using transfer::Words;

namespace {

QString inFolder(const QString& folder, QStringView name)
{
    return folder + u'\\' + name.toString();
}

QByteArray read(const QString& path)
{
    QString reason;
    const std::optional<QByteArray> content = files::readWhole(path, &reason);
    if (!content)
        throw Failure{path + u": "_s + reason};
    return *content;
}

void write(const QString& path, const QByteArray& content)
{
    QString reason;
    files::makeFolder(QFileInfo(files::native(path)).path());
    if (!files::writeWhole(path, content, &reason))
        throw Failure{path + u": "_s + reason};
}

// The date of a package tells its reader how old it is. Where the drive belongs to somebody else, only he may set it.
void keep(const QString& path, const QByteArray& package, const QDateTime& written)
{
    write(path, package);
    QFile file(files::native(path));
    if (written.isValid() && file.open(QIODevice::ReadWrite))
        file.setFileTime(written, QFileDevice::FileModificationTime);
}

void erase(const QString& path)
{
    if (!files::removeFile(path))
        throw Failure{path + u" cannot be removed"_s};
}

// "01_261227093000.INC"; `more` tells apart what was sent in one second.
QString packageName(PackageKind kind, QString workerCode, const QDateTime& sent, const QString& more)
{
    static const QRegularExpression notInName(u"[^0-9A-Za-z]"_s);
    return workerCode.remove(notInName) + sent.toString(u"_yyMMddHHmmss") + more
           + (kind == PackageKind::ServiceBook ? u".SER"_s : u".INC"_s);
}

constexpr QStringView reservations = u"NAMES";

// Several collectors send under one code, and a rename replaces silently. Making a folder succeeds for only one of
// them, so a folder below NAMES reserves a name. It stays, and the name is never given again.
QString reserveName(ServerFolder& server, const Words& words, const QDateTime& now)
{
    const PackageKind kind = words.localFile.startsWith(u"solser", Qt::CaseInsensitive) ? PackageKind::ServiceBook
                                                                                        : PackageKind::CounterBook;
    const QString reserved = reservations.toString();
    const bool mayReserve = server.makeFolder(reserved) || server.hasFolder(reserved);
    for (const QString& more : u" A B C D E F G H I J K L M N O P Q R S T U V W X Y Z"_s.split(u' ')) {
        const QString name = packageName(kind, words.workerCode, now, more);
        if ((!mayReserve || server.makeFolder(reserved + u'/' + name)) && !server.find(name))
            return name;
    }
    throw Failure{u"The server has no free name for the package"_s};
}

void putInPlace(ServerFolder& server, const QString& temporary, const QString& name, bool replace)
{
    try {
        // Some servers do not rename onto a file that is there.
        if (server.rename(temporary, name) || (replace && server.remove(name) && server.rename(temporary, name)))
            return;
    } catch (const Failure&) {
        // Perhaps only the reply was lost. The package itself may have been fetched already, so its absence says
        // nothing.
        if (!server.find(temporary))
            return;
        throw;
    }
    throw Failure{u"The server does not take the name "_s + name};
}

// The same at each try of this program, so that the next upload takes the place of what a broken one has left.
QString temporaryName(const Surroundings& surroundings)
{
    const QByteArray program = QSysInfo::machineUniqueId() + surroundings.ownFolder.toUtf8();
    const QByteArray hash = QCryptographicHash::hash(program, QCryptographicHash::Sha256).toHex().first(16);
    return u"upload-%1.part"_s.arg(QLatin1String(hash));
}

// Nobody sees the package under its name before all of it is there.
QByteArray upload(ServerFolder& server, const Words& words, const Surroundings& surroundings)
{
    const bool fromCompany = words.side == transfer::companySide;
    const QByteArray package = read(inFolder(words.localFolder, words.localFile));
    const QString temporary = temporaryName(surroundings);
    server.put(temporary, package);
    const std::optional<RemoteFile> arrived = server.find(temporary);
    if (!arrived || arrived->size != package.size())
        throw Failure{u"The package did not arrive whole"_s};
    const QString name = fromCompany ? files::safeName(words.remoteFile) : reserveName(server, words, surroundings.now);
    putInPlace(server, temporary, name, fromCompany);
    return '<' + name.toUtf8() + ">\r\n";
}

void downloadOne(ServerFolder& server, const Words& words)
{
    const QString name = files::safeName(words.remoteFile);
    const std::optional<RemoteFile> file = server.find(name);
    if (!file)
        throw Failure{name + u" is not on the server"_s};
    keep(inFolder(words.localFolder, words.localFile), server.get(name, file->size), file->written);
}

QByteArray downloadAll(ServerFolder& server, const Words& words)
{
    QStringList fetched;
    std::optional<Failure> firstFailure;
    for (const QString& name : server.names()) {
        const auto file = transfer::packageKind(name) == PackageKind::None ? std::nullopt : server.find(name);
        if (!file)
            continue;
        try {
            keep(inFolder(words.localFolder, name), server.get(name, file->size), file->written);
            fetched << name;
            if (!server.remove(name) && server.find(name))
                throw Failure{name + u" cannot be removed from the server"_s};
        } catch (const Failure& failure) { // one bad file must not keep the packages behind it there for ever
            firstFailure = firstFailure.value_or(failure);
        }
    }
    if (firstFailure)
        throw *firstFailure;
    fetched.prepend(transfer::downloadTotal.toString() + QString::number(fetched.size()));
    return fetched.join(u"\r\n").toUtf8() + "\r\n";
}

QByteArray listing(ServerFolder& server)
{
    QString records;
    for (const QString& name : server.names()) {
        if (const std::optional<RemoteFile> file = server.find(name))
            records +=
                u"%1,%2,-,%3|"_s.arg(name, QString::number(file->size), file->written.toString(u"yyyy-MM-dd HH:mm:ss"));
    }
    return records.toUtf8();
}

void work(Job job, const Words& words, const Surroundings& surroundings)
{
    // A program that was killed leaves its FTP program running, and the next one must not work in the same files.
    files::makeFolder(words.localFolder);
    QLockFile alone(files::native(inFolder(words.localFolder, u"FTP.LOCK")));
    if (!files::tryLock(alone, -1))
        throw Failure{words.localFolder + u" is full or cannot be written"_s};

    const QString log = inFolder(words.localFolder, job == Job::Upload     ? transfer::uploadLog
                                                    : job == Job::Download ? transfer::downloadLog
                                                                           : transfer::listingLog);
    erase(log);
    ServerAccess access{words.host, words.login, words.password, {}, surroundings.patience};
    if (const QString certificate = inFolder(surroundings.ownFolder, u"SERVER.PEM"); files::exists(certificate))
        access.certificate = read(certificate);
    ServerFolder server(access, words.remoteFolder);

    if (job == Job::Upload)
        write(log, upload(server, words, surroundings));
    else if (job == Job::Listing)
        write(log, listing(server));
    else if (words.remoteFile == transfer::allPackages)
        write(log, downloadAll(server, words));
    else
        downloadOne(server, words);
}

} // namespace

bool run(Job job, const QStringList& arguments, const Surroundings& surroundings)
{
    const QString marker =
        inFolder(job == Job::Listing ? surroundings.workingFolder : surroundings.ownFolder, transfer::failureMarker);
    try {
        write(marker, "The transfer was broken off\r\n");
        const std::optional<Words> words = Words::fromArguments(arguments);
        if (!words)
            throw Failure{u"Nine arguments are needed"_s};
        work(job, *words, surroundings);
        erase(marker);
        return true;
    } catch (const Failure& failure) {
        files::removeFile(marker); // a full disk would keep the old reason
        std::ignore = files::writeWhole(marker, failure.reason.simplified().toUtf8() + "\r\n");
        return false;
    }
}

} // namespace ftp
