#include "platform/files/remove_file.h"

#include "platform/files/paths.h"

#include <QFile>

namespace files {

bool removeFile(const QString& path)
{
    return QFile::remove(native(path)) || !exists(path);
}

} // namespace files
