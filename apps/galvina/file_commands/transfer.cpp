#include "apps/galvina/file_commands/transfer.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/files/file_texts.h"

#include <QDir>

namespace galvina {

void transfer(Transfer how, const QStringList& paths, const QString& folder, OverwriteMode mode, LongJob& job)
{
    JobTargets targets(mode, paths, &job);
    for (const QString& path : paths) {
        if (!job.DoFileProcess(path))
            return;
        const QString wanted = QDir(folder).filePath(nameOfCopy(path));
        const bool isThere = how == Transfer::Move && sameFile(path, wanted);
        const std::optional<Target> target = isThere ? std::nullopt : targets.CheckOverwrite(wanted);
        if (!target) {
            job.skipped();
            continue;
        }
        QString reason;
        const bool isCarried = job.inBackground([&](const GoOn& goOn) {
            return (how == Transfer::Move ? MyFile_Move : MyFile_Copy)(path, *target, &reason, goOn);
        });
        job.ended(path, isCarried, reason);
    }
}

} // namespace galvina
