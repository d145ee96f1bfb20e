#include "apps/galvina/batch/batch.h"

#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/files/reason.h"
#include "platform/text/literals.h"

#include <QDir>

namespace galvina {

using namespace files::exact;

void Batch::keepOriginal(const QString& source)
{
    // Under a new name the result is meant to replace that of an earlier run, which "Select All" takes along.
    if (options_.FileMode == TChangeFileOptions::Move && QFileInfo::exists(source))
        kept_.insert(QFileInfo(source).canonicalFilePath());
}

QString Batch::wantedPath(const QString& source) const
{
    if (options_.FileMode == TChangeFileOptions::Move)
        return QDir(options_.MoveFolder).filePath(QFileInfo(source).fileName());
    const QString name = withoutExtension(source);
    return name + Text_Filter_Filename(options_.RenameText, false, true) + source.mid(name.size());
}

bool Batch::write(const QString& source, const Change& change)
{
    QString reason;
    const auto writeTo = [&](const Place& place) {
        if (onWriting)
            onWriting(source, place.path);
        const Placed written = placeNew(
            place, [&](const QString& path) { return change(path, &reason); }, &reason);
        if (written == Placed::Yes)
            kept_.insert(QFileInfo(place.path).canonicalFilePath());
        return written;
    };
    if (options_.FileMode == TChangeFileOptions::Replace) {
        if (onWriting)
            onWriting(source, source);
        const bool written = change(source, &reason);
        progress_.ended(source, written, reason);
        return true;
    }
    const QString wanted = wantedPath(source);
    const QString existing = names_.holder(wanted).value_or(wanted);
    const bool mayReplace =
        options_.OverWriteMode == OverwriteMode::Ask || options_.OverWriteMode == OverwriteMode::Replace;
    // The user chose to keep the originals; an empty rename text or their own folder must not undo that.
    if (mayReplace && sameFile(source, existing)) {
        progress_.failed(source, u"Source and target are the same."_s);
        return false;
    }
    const bool keepBoth = mayReplace && kept_.contains(QFileInfo(existing).canonicalFilePath());
    const std::optional<bool> written =
        putByRule(keepBoth ? OverwriteMode::Rename : options_.OverWriteMode, wanted, names_, &progress_, writeTo);
    progress_.ended(source, written, reason);
    return written.has_value();
}

bool writePicture(const Picture& picture, const QString& source, const QString& target, const QString& tagSource,
                  QString* reason)
{
    if (picture.damaged)
        return failure(reason, u"The picture is damaged."_s);
    const bool replaces = source == target || sameFile(source, target); // the file may have gone meanwhile
    if (!picture.lossIfReplaced.isEmpty() && replaces)
        return failure(reason, picture.lossIfReplaced);
    return Encode_Bitmap(target, picture.image, tagSource, reason, replaces ? &picture.file : nullptr);
}

} // namespace galvina
