#include "platform/files/temporary.h"

#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDir>
#include <QFileInfo>
#include <QMutex>
#include <QRandomGenerator>
#include <QSet>
#include <QSysInfo>

#include <algorithm>

namespace files {
namespace {

QMutex mutex;
QSet<QString> ownFolders;  // more than one only when the program folder changes, as in tests
QSet<QString> tidyFolders; // where this process has removed what others left unfinished
int lastNumber = 0;

// Computers that share a program folder often have the same name as well; the machine's own id tells them apart.
QString computer()
{
    static const QString name =
        safeName(QSysInfo::machineHostName() + '.' + QString::fromLatin1(QSysInfo::machineUniqueId().left(8)));
    return name;
}

// What follows the beginning and the name of this computer; empty = another one made it.
QString afterComputer(const QString& name, const QString& beginning = {})
{
    const QString start = beginning + computer() + '-';
    return name.startsWith(start) ? name.sliced(start.size()) : QString();
}

void removeLeftovers(const QString& temporaryFolder)
{
    const QDir folder(temporaryFolder);
    for (const QString& name : folder.entryList(QDir::Dirs | QDir::NoSymLinks | QDir::NoDotAndDotDot)) {
        const qint64 process = afterComputer(name).toLongLong();
        const bool own = process == QCoreApplication::applicationPid();
        if (process > 0 && (own || !system::processRuns(process)))
            QDir(folder.filePath(name)).removeRecursively();
    }
}

const QString unfinished = u".unfinished-"_s, newFile = u"new"_s;

// Tells in the name of an unfinished file which one it was to replace.
QString label(const QString& name)
{
    return QString::fromLatin1(QCryptographicHash::hash(name.toUtf8(), QCryptographicHash::Md5).toHex().left(12));
}

// One that was to replace a file stays where that is missing: on some drives it may then be all that is left of it.
void removeUnfinished(const QString& folder)
{
    const QMutexLocker lock(&mutex);
    if (tidyFolders.contains(folder))
        return;
    tidyFolders.insert(folder);
    const QStringList names = QDir(folder).entryList(QDir::Files | QDir::Hidden | QDir::System, QDir::Unsorted);
    for (const QString& name : names) {
        const QStringList parts = afterComputer(name, unfinished).split(u'-');
        const qint64 process = parts.first().toLongLong();
        if (parts.size() < 3 || process <= 0 || system::processRuns(process))
            continue;
        const auto isReplaced = [&](const QString& other) { return label(other) == parts[1]; };
        if (parts[1] == newFile || std::ranges::any_of(names, isReplaced))
            system::remove(folder + u'/' + name);
    }
}

void removeOwnFolders()
{
    const QMutexLocker lock(&mutex);
    for (const QString& folder : std::as_const(ownFolders))
        QDir(folder).removeRecursively();
    ownFolders.clear();
}

QString ownFolder()
{
    const QString temporaryFolder = native(GDE_EXE() + u"/TMP"_s);
    const QString folder =
        temporaryFolder + '/' + computer() + '-' + QString::number(QCoreApplication::applicationPid());
    if (!ownFolders.contains(folder)) {
        removeLeftovers(temporaryFolder);
        if (ownFolders.isEmpty())
            qAddPostRoutine(removeOwnFolders);
        ownFolders.insert(folder);
    }
    exact::makeFolder(folder);
    return folder;
}

} // namespace

QString GDETMP(const QString& tag, const QString& extension)
{
    const QMutexLocker lock(&mutex);
    const QString number = QString::number(++lastNumber).rightJustified(6, u'0');
    const QString name = ownFolder() + '/' + (tag.isEmpty() ? QString() : safeName(tag)) + number;
    return extension.isEmpty() ? name : name + '.' + extension;
}

QString CTXT(const QString& heading)
{
    const QMutexLocker lock(&mutex);
    return ownFolder() + u'/' + readableName(heading.left(100)) + u".TXT"_s;
}

QString unfinishedFile(const QString& path, const QString& extension)
{
    const QFileInfo file(path);
    removeUnfinished(file.path());
    const QString beginning = file.path() + u'/' + unfinished + computer() + '-'
                              + QString::number(QCoreApplication::applicationPid()) + '-'
                              + (file.exists() ? label(file.fileName()) : newFile) + '-';
    QString name;
    do
        name = beginning + QString::number(QRandomGenerator::global()->generate(), 36)
               + (extension.isEmpty() ? QString() : u'.' + extension);
    while (exact::isThere(name));
    return name;
}

void TMP_ISPRAZNI()
{
    removeOwnFolders();
    const QMutexLocker lock(&mutex);
    removeLeftovers(native(GDE_EXE() + u"/TMP"_s));
}

} // namespace files
