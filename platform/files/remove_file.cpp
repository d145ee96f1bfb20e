#include "platform/files/remove_file.h"

#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"

#include <QDirIterator>

namespace files {
namespace {

bool removeEntry(const QString& nativePath, QString* reason)
{
    if (system::remove(nativePath))
        return true;
    const QString why = reason ? refusal(nativePath) : QString();
    if (!exact::isThere(nativePath))
        return true;
    if (reason)
        *reason = why;
    return false;
}

bool removeAll(const QFileInfo& entry, QString* reason)
{
    if (entry.isDir() && !entry.isSymbolicLink() && !entry.isJunction())
        for (QDirIterator below(entry.filePath(),
                                QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot);
             below.hasNext();)
            if (!removeAll(below.nextFileInfo(), reason))
                return false;
    return removeEntry(entry.filePath(), reason);
}

} // namespace

bool removeFile(const QString& path, QString* reason)
{
    return removeEntry(native(path), reason);
}

bool removeFolder(const QString& path, QString* reason)
{
    return removeAll(QFileInfo(native(path)), reason);
}

} // namespace files
