#include "platform/files/lock_file.h"

#include "platform/files/system.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QLockFile>
#include <QSysInfo>
#include <QThread>

namespace files {
namespace {

// QLockFile leaves its file behind when another program looks into it for long, and then takes it for held as long as
// this program runs. The system refuses to remove one that is held.
void removeOwnLeftover(QLockFile& lock)
{
    qint64 process = 0;
    QString computer, program;
    if (lock.getLockInfo(&process, &computer, &program) && process == QCoreApplication::applicationPid()
        && computer.compare(QSysInfo::machineHostName(), Qt::CaseInsensitive) == 0)
        lock.removeStaleLockFile();
}

} // namespace

bool tryLock(QLockFile& lock, int milliseconds)
{
    // QLockFile itself doubles its pauses: the longer somebody has waited, the likelier others go before him.
    if (!lock.tryLock(0) && lock.error() == QLockFile::LockFailedError)
        removeOwnLeftover(lock);
    for (const QDeadlineTimer patience(milliseconds); !lock.isLocked() && !lock.tryLock(0); QThread::msleep(20))
        if (lock.error() != QLockFile::LockFailedError || patience.hasExpired())
            return false;
    system::settleRights(lock.fileName());
    return true;
}

} // namespace files
