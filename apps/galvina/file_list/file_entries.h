// Reads what a folder holds.
#pragma once

#include "apps/galvina/files/file_progress.h"

#include <QStringList>

#include <vector>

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

FileEntries readFolder(const QString& folder, const GoOn& goOn);     // hidden entries too
FileEntries readEntries(const QStringList& paths, const GoOn& goOn); // those that exist

// The image files of a folder, then those of its subfolders, depth first. Links to folders are not followed.
QStringList FindFiles(const QString& folder, bool subfolders, const GoOn& goOn);

qint64 totalSize(const FileEntries& entries);
QString typeDescription(const FileEntry& entry); // "JPEG image"

} // namespace galvina
