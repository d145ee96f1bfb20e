// Where the results of a batch tool go, and the rules that all such tools share.
#pragma once

#include "apps/galvina/files/file_progress.h"
#include "apps/galvina/files/job_targets.h"
#include "apps/galvina/images/image_file.h"

namespace galvina {

struct TChangeFileOptions {
    enum Mode { Replace = 1, Rename, Move }; // Move writes into the folder; the originals stay

    Mode FileMode = Rename;
    QString MoveFolder = {}; // a path of the system; it exists
    OverwriteMode OverWriteMode = OverwriteMode::Ask;
    QString RenameText = {};
};

// One run of a tool.
class Batch {
public:
    using Change = std::function<bool(const QString& target, QString* reason)>;

    Batch(const TChangeFileOptions& options, const QStringList& sources, FileProgress& progress)
        : options_(options), progress_(progress), targets_(options.OverWriteMode, sources, &progress)
    {
    }

    FileProgress& progress() const { return progress_; }

    // Finds the file's target, has it written, and tells the progress how that went. False = the overwrite rule left
    // the file out.
    bool write(const QString& source, const Change& change);

    std::function<void(const QString& source, const QString& target)> onWriting;

private:
    QString wantedPath(const QString& source) const;

    TChangeFileOptions options_;
    FileProgress& progress_;
    JobTargets targets_;
};

// Writes a picture that was decoded from `source`, unless that would lose what the decoder could not read.
[[nodiscard]] bool writePicture(const Picture& picture, const QString& source, const QString& target,
                                const QString& tagSource, QString* reason);

} // namespace galvina
