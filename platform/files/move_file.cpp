#include "platform/files/move_file.h"

#include "platform/files/paths.h"
#include "platform/files/system.h"

#include <QFile>
#include <QFileInfo>

namespace files {

bool moveFile(const QString& from, const QString& to, QString* reason)
{
    QFile file(native(from));
    const bool renamed = file.rename(native(to));
    if (renamed && system::flushFolder(QFileInfo(file).path()))
        return true;
    if (reason)
        *reason = renamed ? qt_error_string() : file.errorString();
    return false;
}

} // namespace files
