#include "tools/dbtoggle/client_version.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"

#include <QFileInfo>
#include <QLibrary>

namespace dbtoggle {
namespace {

// Only the library of the program folder counts: one that lies elsewhere is not the one that the suite would use.
QFileInfo libraryFile()
{
    return QFileInfo(files::native(u"ACE32.DLL"_s));
}

} // namespace

QString ClientVersion::token() const
{
    return (QString::number(major) + '.' + QString::number(minor) + QLatin1Char(letter)).trimmed();
}

ClientVersion ADSGETVERSION()
{
    ClientVersion version;
#ifdef Q_OS_WIN
    using Entry = quint32(__stdcall*)(quint32*, quint32*, char*, char*, quint16*);
#else
    using Entry = quint32 (*)(quint32*, quint32*, char*, char*, quint16*);
#endif
    if (!libraryFile().isFile())
        return version;
    QLibrary library(libraryFile().filePath());
    if (const auto entry = Entry(library.resolve("AdsGetVersion"))) {
        QByteArray description(500, ' ');
        quint16 length = quint16(description.size());
        entry(&version.major, &version.minor, &version.letter, description.data(), &length);
        version.description = text::decode(description.first(std::min<qsizetype>(length, description.size())));
    }
    return version;
}

QString AX_VERSION(int mode)
{
    const QFileInfo file = libraryFile();
    const QDateTime made = file.isFile() ? file.lastModified() : QDateTime();
    const QString date = made.isValid() ? text::dateText(made.date()) : QString();
    const QString time = made.isValid() ? made.time().toString(u"hh:mm:ss"_s) : QString();
    if (mode == 1)
        return date;
    if (mode == 2)
        return time;
    const ClientVersion version = ADSGETVERSION();
    if (mode == 0)
        return version.token();
    if (mode != 3)
        return {};
    const QString name = made.isValid() ? file.fileName() : u"Nema fajla ACE32.DLL"_s;
    return QStringList{version.description,
                       name + " verzija: " + version.token() + "  (" + date + ' ' + time + " )",
                       {},
                       u"DBFNTX = 1.0"_s, // the table engine of the suite itself
                       u"KALDERIX"_s}
        .join(u"\r\n"_s);
}

void VERZIJA1()
{
    const ClientVersion version = ADSGETVERSION();
    boxes::confirmation(u"%1-%2-%3-"_s.arg(version.major).arg(version.minor).arg(QLatin1Char(version.letter))
                            + version.description,
                        u"VERZIJA1"_s);
}

} // namespace dbtoggle
