#include "platform/files/lock_file.h"

#include "platform/files/system.h"

#include <QDeadlineTimer>
#include <QLockFile>
#include <QThread>

namespace files {

bool tryLock(QLockFile& lock, int milliseconds)
{
    // QLockFile itself doubles its pauses: the longer somebody has waited, the likelier others go before him.
    for (const QDeadlineTimer patience(milliseconds); !lock.tryLock(0); QThread::msleep(20))
        if (lock.error() != QLockFile::LockFailedError || patience.hasExpired())
            return false;
    system::settleRights(lock.fileName());
    return true;
}

} // namespace files
