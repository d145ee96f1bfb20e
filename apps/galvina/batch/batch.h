// Where the results of a batch tool go, and the rules that all such tools share.
#pragma once

#include "apps/galvina/files/file_progress.h"
#include "apps/galvina/files/overwrite.h"
#include "apps/galvina/images/image_file.h"

#include <QSet>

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

    // With the names of the folder as it was when the user chose it.
    Batch(TChangeFileOptions options, FileProgress& progress, TakenNames names = {})
        : options_(std::move(options)), progress_(progress), names_(std::move(names))
    {
    }

    FileProgress& progress() const { return progress_; }

    // To be told of all files before the first is written. A list of several folders can hold one name many times:
    // no result may replace another photo of the list, or another result.
    void keepOriginal(const QString& source);

    // Finds the file's target, has it written, and tells the progress how that went. False = the overwrite rule left
    // the file out.
    bool write(const QString& source, const Change& change);

    std::function<void(const QString& source, const QString& target)> onWriting;

private:
    QString wantedPath(const QString& source) const;

    TChangeFileOptions options_;
    FileProgress& progress_;
    TakenNames names_;
    QSet<QString> kept_; // by their real paths
};

// Writes a picture that was decoded from `source`, unless that would lose what the decoder could not read.
[[nodiscard]] bool writePicture(const Picture& picture, const QString& source, const QString& target,
                                const QString& tagSource, QString* reason);

} // namespace galvina
