#include "platform/files/lock_file.h"

#include "platform/files/system.h"

#include <QLockFile>

namespace files {

bool tryLock(QLockFile& lock, int milliseconds)
{
    const bool isOurs = lock.tryLock(milliseconds);
    if (isOurs)
        system::settleRights(lock.fileName());
    return isOurs;
}

} // namespace files
