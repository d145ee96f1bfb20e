#include "apps/galvina/file_commands/file_listing.h"

#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/language/language.h"

#include <QDir>
#include <QLocale>

#include <ranges>

namespace galvina {

QString fileListing(const QString& folder, const FileEntries& entries, const QDateTime& now)
{
    const TtxtGLV words;
    QStringList lines;
    qint64 folders = 0;
    for (const FileEntry& entry : entries) {
        folders += entry.isFolder;
        lines += entry.isFolder ? u"[%1] - %2"_s.arg(entry.name, words.txtFolder)
                                : u"%1    %2: %3     %4"_s.arg(entry.name, words.txtSize, MakeSizeString(entry.size),
                                                               typeDescription(entry));
    }
    const qint64 files = qint64(entries.size()) - folders;
    const QString size = words.txtSize + u": "_s + MakeSizeString(totalSize(entries));
    const QStringList header = {words.txtFolder + u": "_s + QDir::toNativeSeparators(folder), size,
                                words.txtDate + u": "_s + QLocale().toString(now, u"yyyy MMMM dd HH:mm:ss"_s),
                                u"%1: %2 %3 / %4 %5 / %6"_s.arg(
                                    words.txtTotal, QString::number(folders),
                                    TXT_TextByNum(words.txtFolder, words.txtFolders, folders), QString::number(files),
                                    TXT_TextByNum(words.txtFile, words.txtFiles, files), size),
                                QString(38, u'-')};
    return (header + lines).join(u"\r\n"_s) + u"\r\n"_s;
}

QString deleteQuestion(const FileEntries& entries, bool permanently)
{
    constexpr size_t named = 15;
    QStringList lines = {translated(permanently ? u"Do you really want to DELETE %d selected file(s) permanently?"_s
                                                : u"Do you really want to DELETE %d selected file(s)?"_s)
                             .replace(u"%d"_s, QString::number(entries.size()))};
    for (const FileEntry& entry : entries | std::views::take(named))
        lines += entry.name;
    if (entries.size() > named)
        lines += u"..."_s;
    return lines.join(u'\n');
}

} // namespace galvina
