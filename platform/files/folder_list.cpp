#include "platform/files/folder_list.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QDateTime>
#include <QDir>

namespace files {

QList<FolderFile> folderList(const QString& folder, const QString& mask)
{
    const QString path = native(folder);
    if (path.isEmpty())
        return {};
    // "[" is a character like others in the suite's masks.
    const QString filter = mask == u"*.*"_s ? u"*"_s : QString(mask).replace('[', "[[]");
    QList<FolderFile> files;
    for (const QFileInfo& info : QDir(path).entryInfoList({filter}, QDir::Files, QDir::Name | QDir::IgnoreCase)) {
        const QDateTime changed = info.lastModified();
        files += {info.fileName(), info.size(), changed.date(), changed.time().toString(u"hh:mm:ss"_s)};
    }
    return files;
}

} // namespace files
