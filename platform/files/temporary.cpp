#include "platform/files/temporary.h"

#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QDir>
#include <QFileInfo>
#include <QMutex>
#include <QSet>
#include <QSysInfo>

namespace files {
namespace {

QMutex mutex;
QSet<QString> ownFolders; // more than one only when the program folder changes, as in tests
int lastNumber = 0;

// Computers that share a program folder often have the same name as well; the machine's own id tells them apart.
QString computer()
{
    static const QString name =
        safeName(QSysInfo::machineHostName() + '.' + QString::fromLatin1(QSysInfo::machineUniqueId().left(8)));
    return name;
}

void removeLeftovers(const QString& temporaryFolder)
{
    const QString beginning = computer() + '-';
    const QDir folder(temporaryFolder);
    for (const QString& name : folder.entryList(QDir::Dirs | QDir::NoSymLinks | QDir::NoDotAndDotDot)) {
        bool isNumber = false;
        const qint64 process = name.startsWith(beginning) ? name.sliced(beginning.size()).toLongLong(&isNumber) : 0;
        const bool own = process == QCoreApplication::applicationPid();
        if (isNumber && process > 0 && (own || !system::processRuns(process)))
            QDir(folder.filePath(name)).removeRecursively();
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

QString CTXT()
{
    return GDETMP(u"T"_s, u"TXT"_s);
}

void TMP_ISPRAZNI()
{
    removeOwnFolders();
    const QMutexLocker lock(&mutex);
    removeLeftovers(native(GDE_EXE() + u"/TMP"_s));
}

} // namespace files
