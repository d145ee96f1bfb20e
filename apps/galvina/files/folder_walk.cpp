#include "apps/galvina/files/folder_walk.h"

#include <QDirIterator>

namespace galvina {

void walkFolder(const QString& folder, Subfolders subfolders, const std::function<bool(const QFileInfo&)>& visit)
{
    QStringList waiting = {folder}; // the next one is the last
    while (!waiting.isEmpty()) {
        QStringList below;
        for (QDirIterator entries(waiting.takeLast(), QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
             entries.hasNext();) {
            const QFileInfo entry = entries.nextFileInfo();
            if (!visit(entry))
                return;
            if (subfolders != Subfolders::None && entry.isDir() && !entry.isSymbolicLink() && !entry.isJunction()
                && (subfolders == Subfolders::All || !entry.isHidden()))
                below.prepend(entry.filePath());
        }
        waiting += below;
    }
}

} // namespace galvina
