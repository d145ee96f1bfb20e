// What lies in a folder.
#pragma once

#include "platform/text/literals.h"

#include <QDate>
#include <QList>
#include <QString>

namespace files {

struct FolderFile {
    QString name;
    qint64 size = 0;
    QDate date;
    QString time; // "hh:mm:ss"
};

// The ordinary files (no folders, no hidden ones) whose names fit the mask, by name, without regard to letter case.
// "*" is any text and "?" any character; "*.*" means every file. A missing folder has none.
QList<FolderFile> folderList(const QString& folder, const QString& mask = u"*"_s);

} // namespace files
