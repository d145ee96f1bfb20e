#include "apps/galvina/file_commands/transfer.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/files/reason.h"
#include "apps/galvina/language/language.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QSet>
#include <QStorageInfo>

namespace galvina {

void transfer(Transfer how, const QStringList& paths, const QString& folder, OverwriteMode mode, LongJob& job,
              TakenNames names)
{
    // A list of several folders can hold one name many times: each of these files must arrive.
    QSet<QString> ofThisJob;
    for (const QString& path : paths) {
        if (const QFileInfo source(path); sameFile(source.path(), folder))
            ofThisJob.insert(source.fileName().toUpper());
    }
    const QStorageInfo disk(folder);
    for (const QString& path : paths) {
        if (!job.DoFileProcess(path))
            return;
        const QFileInfo source(path);
        const bool isThere = sameFile(source.path(), folder);
        const bool keepBoth =
            mode != OverwriteMode::Skip && (source.isDir() || ofThisJob.contains(source.fileName().toUpper()));
        if (isThere && how == Transfer::Move) {
            job.skipped();
            continue;
        }
        QString reason;
        const auto carry = [&](const Place& place) {
            // Where a card was pulled out, an empty folder may stay, whose files nobody sees when the card is back.
            if (QStorageInfo(folder) != disk) {
                failure(&reason, u"The folder is no longer there."_s);
                return Placed::No;
            }
            const Placed placed = job.inBackground([&](const GoOn& goOn) {
                return (how == Transfer::Move ? MyFile_Move : MyFile_Copy)(path, place, &reason, goOn);
            });
            if (placed == Placed::Yes)
                ofThisJob.insert(QFileInfo(place.path).fileName().toUpper());
            return placed;
        };
        job.ended(path,
                  putByRule(keepBoth ? OverwriteMode::Rename : mode, QDir(folder).filePath(nameOfCopy(path)), names,
                            &job, carry),
                  reason);
    }
}

} // namespace galvina
