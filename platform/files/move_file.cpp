#include "platform/files/move_file.h"

#include "platform/files/paths.h"
#include "platform/files/system.h"

#include <QFileInfo>

namespace files {

bool moveFile(const QString& from, const QString& to, QString* reason)
{
    const QString target = native(to);
    if (!system::moveFile(native(from), target, reason))
        return false;
    const bool isKept = system::flushFolder(QFileInfo(target).path());
    if (!isKept && reason)
        *reason = qt_error_string();
    return isKept;
}

} // namespace files
