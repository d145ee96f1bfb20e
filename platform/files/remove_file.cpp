#include "platform/files/remove_file.h"

#include "platform/files/paths.h"
#include "platform/files/system.h"

namespace files {

bool removeFile(const QString& path)
{
    return system::removeFile(native(path)) || !exists(path);
}

} // namespace files
