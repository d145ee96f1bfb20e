#include "platform/files/paths.h"

#include "platform/files/system.h"
#include "platform/text/blanks.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QRegularExpression>

#include <filesystem>

namespace files {
namespace {

QString inFolder(const QString& folder, const QString& name)
{
    return folder + (folder.endsWith(u'/') ? "" : "/") + name;
}

// The entry of a folder whose name differs in letter case at most; empty = none.
QString findEntry(const QString& folder, const QString& name)
{
    if (QFileInfo::exists(inFolder(folder, name)))
        return name;
    QString found;
    QDirIterator entries(folder, QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot);
    while (entries.hasNext()) {
        entries.next();
        const QString entry = entries.fileName();
        if (entry.compare(name, Qt::CaseInsensitive) == 0 && (found.isEmpty() || entry < found))
            found = entry;
    }
    return found;
}

// Gives each part of a clean absolute path the spelling that it has on the disk, as far as it is there.
QString spelledAsOnDisk(const QString& path)
{
    const qsizetype cut = path.lastIndexOf(u'/');
    if (!system::tellsLetterCase() || cut < 0 || cut == path.size() - 1 || QFileInfo::exists(path))
        return path;
    const QString folder = spelledAsOnDisk(path.first(cut == 0 ? 1 : cut));
    const QString name = path.sliced(cut + 1);
    const QString entry = findEntry(folder, name);
    return inFolder(folder, entry.isEmpty() ? name : entry);
}

// Above the root of a drive there is nothing to go to, wherever that root really lies.
QString belowRoot(const QString& path)
{
    QString clean = QDir::cleanPath(u"/./"_s + path) + '/'; // "//" would be a share on Windows
    while (clean.startsWith(u"/../"_s))
        clean.remove(0, 3);
    return clean;
}

} // namespace

QString native(const QString& path)
{
    QString name = text::withoutTrailingBlanks(path).replace(u'\\', u'/');
    if (name.isEmpty() || name.startsWith(u":/"_s))
        return name; // nothing, or a file inside the program
    if (name.size() >= 2 && name[0].isLetter() && name[1] == u':')
        name = system::onDrive(name[0], belowRoot(name.sliced(2)));
    else if (!name.startsWith(u'/'))
        name = GDE_EXE() + '/' + name;
    name = QDir::cleanPath(name);

    const QFileInfo info(name);
    const QStringList nativeNames = system::nativeNames(info.fileName());
    if (!nativeNames.isEmpty()) {
        const QString folder = spelledAsOnDisk(info.path());
        for (const QString& candidate : nativeNames) {
            const QString entry = findEntry(folder, candidate);
            if (!entry.isEmpty() && QFileInfo(inFolder(folder, entry)).isFile())
                return inFolder(folder, entry);
        }
    }
    return spelledAsOnDisk(name);
}

QString shown(const QString& nativePath)
{
    return system::shown(nativePath);
}

QString withPathsShown(const QString& text)
{
    // From the drive, the share or the root, where it has a "\", to a sign that no name can have. An address of the web
    // is none.
    static const QRegularExpression paths(
        uR"((?<![\w:/])(?:/?[A-Za-z]:[\\/]|//\w|/(?=\w[^<>"|?*:\r\n]*\\))[^<>"|?*:\r\n]*)"_s);
    QString result;
    qsizetype end = 0;
    for (const QRegularExpressionMatch& path : paths.globalMatch(text)) {
        result += QStringView(text).sliced(end, path.capturedStart() - end);
        result += shown(path.captured());
        end = path.capturedEnd();
    }
    return result += QStringView(text).sliced(end);
}

bool exists(const QString& path)
{
    const QString name = native(path);
    return !name.isEmpty() && QFileInfo::exists(name);
}

bool makeFolder(const QString& path)
{
    const QString name = native(path);
    return !name.isEmpty() && exact::makeFolder(name);
}

bool exact::makeFolder(const QString& path, QString* reason)
{
    const QFileInfo folder(path);
    if (folder.isDir())
        return true;
    if (folder.path() != path && !makeFolder(folder.path(), reason))
        return false;
    if (system::makeFolder(path))
        return true;
    const QString refusal = qt_error_string();
    const bool isMadeByOther = QFileInfo(path).isDir();
    if (!isMadeByOther && reason)
        *reason = refusal;
    return isMadeByOther;
}

bool exact::liesWithin(const QString& path, const QString& folder)
{
    const std::filesystem::path wanted = QFileInfo(folder).filesystemAbsoluteFilePath();
    for (std::filesystem::path above = QFileInfo(path).filesystemAbsoluteFilePath();; above = above.parent_path()) {
        std::error_code missing;
        if (const std::filesystem::path real = std::filesystem::canonical(above, missing); !missing)
            above = real;
        if (std::filesystem::equivalent(above, wanted, missing))
            return true;
        if (above == above.parent_path())
            return false;
    }
}

QString GDE_EXE()
{
    const QString chosen = qEnvironmentVariable("VODEVAD_FOLDER");
    return chosen.isEmpty() ? QCoreApplication::applicationDirPath() : QDir::cleanPath(QDir(chosen).absolutePath());
}

bool isDeviceName(const QString& text)
{
    static const QRegularExpression device(u"^(CON|PRN|AUX|NUL|CONIN\\$|CONOUT\\$|COM\\d|LPT\\d) *(\\.|$)"_s,
                                           QRegularExpression::CaseInsensitiveOption);
    return device.match(text).hasMatch();
}

QString safeName(const QString& rawText)
{
    QStringView text = text::withoutTrailingBlanks(QStringView(rawText));
    if (text.isEmpty())
        text = u" ";

    static const QRegularExpression escape(u"^~[0-9A-F]{2}"_s);
    const bool isDevice = isDeviceName(text.toString());

    QString name;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar c = text[i];
        const bool last = i == text.size() - 1;
        const bool forbidden = QStringView(u"/\\:*?\"<>|").contains(c) || c.category() == QChar::Other_Control;
        const bool looksEscaped = c == u'~' && escape.match(text.sliced(i).toString()).hasMatch();
        if (forbidden || looksEscaped || (last && (c == u'.' || c == u' ')) || (i == 0 && isDevice))
            name += '~' + QString::number(c.unicode(), 16).toUpper().rightJustified(2, u'0');
        else
            name += c;
    }
    return name;
}

QString readableName(QString heading)
{
    static const QRegularExpression forbidden(uR"([/\\:*?<>|\x00-\x1F]+)"_s);
    heading.replace(u'"', u'\'').replace(forbidden, u"-"_s);
    while (heading.endsWith(u'.') || heading.endsWith(u' '))
        heading.chop(1);
    return safeName(heading);
}

} // namespace files
