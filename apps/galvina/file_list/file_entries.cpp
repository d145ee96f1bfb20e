#include "apps/galvina/file_list/file_entries.h"

#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/files/folder_walk.h"
#include "apps/galvina/images/image_types.h"
#include "platform/text/literals.h"

#include <QDateTime>
#include <QDirIterator>
#include <QMimeDatabase>

namespace galvina {

namespace {

constexpr QDir::Filters everything = QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot;

FileEntry entryOf(const QFileInfo& file)
{
    const bool isFolder = file.isDir();
    return {.path = file.filePath(),
            .name = file.fileName(),
            .size = isFolder ? 0 : file.size(),
            .modified = file.lastModified().toMSecsSinceEpoch(),
            .isFolder = isFolder,
            .isImage = !isFolder && IsSupportedFile(file.fileName())};
}

} // namespace

FileEntries readFolder(const QString& folder, const GoOn& goOn)
{
    FileEntries entries;
    for (QDirIterator files(folder, everything); files.hasNext() && goOn(files.next());)
        entries.push_back(entryOf(files.fileInfo()));
    return entries;
}

FileEntries readEntries(const QStringList& paths, const GoOn& goOn)
{
    FileEntries entries;
    for (const QString& path : paths) {
        if (!goOn(path))
            break;
        if (const QFileInfo file(path); file.exists())
            entries.push_back(entryOf(file));
    }
    return entries;
}

QStringList FindFiles(const QString& folder, bool subfolders, const GoOn& goOn)
{
    QStringList images;
    walkFolder(folder, subfolders ? Subfolders::All : Subfolders::None, [&](const QFileInfo& file) {
        if (!goOn(file.filePath()))
            return false;
        if (!file.isDir() && IsSupportedFile(file.fileName()))
            images += file.filePath();
        return true;
    });
    return images;
}

qint64 totalSize(const FileEntries& entries)
{
    qint64 sum = 0;
    for (const FileEntry& entry : entries)
        sum += entry.size;
    return sum;
}

QString typeDescription(const FileEntry& entry)
{
    thread_local QHash<QString, QString> known; // asking the system takes too long for every file of a folder
    const QString extension = entry.isFolder ? u"/"_s : FileExt(entry.name);
    auto found = known.constFind(extension);
    if (found == known.constEnd()) {
        const QMimeDatabase types;
        const QMimeType type = entry.isFolder ? types.mimeTypeForName(u"inode/directory"_s)
                                              : types.mimeTypeForFile(u'a' + extension, QMimeDatabase::MatchExtension);
        found = known.insert(extension, type.comment());
    }
    return *found;
}

} // namespace galvina
