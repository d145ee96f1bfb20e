#include "apps/galvina/file_commands/transfer.h"

#include "apps/galvina/files/file_operations.h"

#include <QDir>
#include <QSet>

namespace galvina {

void transfer(Transfer how, const QStringList& paths, const QString& folder, OverwriteMode mode, FileProgress& progress)
{
    // A list of several folders can hold one name many times: each of these files must arrive.
    QSet<QString> ofThisJob;
    for (const QString& path : paths) {
        if (const QFileInfo source(path); sameFile(source.path(), folder))
            ofThisJob.insert(source.fileName().toUpper());
    }
    TakenNames names;
    for (const QString& path : paths) {
        if (!progress.DoFileProcess(path))
            return;
        const QFileInfo source(path);
        const bool isThere = sameFile(source.path(), folder);
        const bool keepBoth = mode != OverwriteMode::Skip && ofThisJob.contains(source.fileName().toUpper());
        const auto target = isThere && how == Transfer::Move
                                ? std::nullopt
                                : CheckOverwrite(keepBoth ? OverwriteMode::Rename : mode,
                                                 QDir(folder).filePath(source.fileName()), names, &progress);
        QString reason;
        if (!target) {
            progress.skipped();
        } else if (how == Transfer::Move ? MyFile_Move(path, *target, &reason) : MyFile_Copy(path, *target, &reason)) {
            ofThisJob.insert(QFileInfo(*target).fileName().toUpper());
            progress.done();
        } else {
            progress.failed(path, reason);
        }
    }
}

} // namespace galvina
