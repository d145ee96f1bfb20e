// Reads what a folder holds.
#pragma once

#include <QStringList>

#include <functional>
#include <vector>

class QFileInfo;

namespace galvina {

struct FileEntry {
    QString path;
    QString name;
    qint64 size = 0;     // 0 for a folder
    qint64 modified = 0; // milliseconds since 1970
    bool isFolder = false;
    bool isImage = false;

    bool operator==(const FileEntry&) const = default;
};
using FileEntries = std::vector<FileEntry>;

// Is asked at every entry; false ends the reading with what has been found so far.
using GoOn = std::function<bool(const QString& path)>;

FileEntries readFolder(const QString& folder, const GoOn& goOn);     // hidden entries too
FileEntries readEntries(const QStringList& paths, const GoOn& goOn); // those that exist

// The image files of a folder, then those of its subfolders, depth first. Links to folders are not followed.
QStringList FindFiles(const QString& folder, bool subfolders, const GoOn& goOn);

qint64 totalSize(const FileEntries& entries);
QString typeDescription(const FileEntry& entry); // "JPEG image"

} // namespace galvina
