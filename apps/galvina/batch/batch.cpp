#include "apps/galvina/batch/batch.h"

#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/files/reason.h"
#include "platform/text/literals.h"

#include <QDir>

namespace galvina {

QString Batch::wantedPath(const QString& source) const
{
    if (options_.FileMode == TChangeFileOptions::Move)
        return QDir(options_.MoveFolder).filePath(QFileInfo(source).fileName());
    const QString name = withoutExtension(source);
    return name + Text_Filter_Filename(options_.RenameText, false, true) + source.mid(name.size());
}

bool Batch::write(const QString& source, const Change& change)
{
    std::optional<QString> target = source;
    if (options_.FileMode != TChangeFileOptions::Replace) {
        const QString wanted = wantedPath(source);
        const bool mayReplace =
            options_.OverWriteMode == OverwriteMode::Ask || options_.OverWriteMode == OverwriteMode::Replace;
        // The user chose to keep the originals; an empty rename text or their own folder must not undo that.
        if (mayReplace && sameFile(source, names_.holder(wanted).value_or(wanted))) {
            progress_.failed(source, u"Source and target are the same."_s);
            return false;
        }
        target = CheckOverwrite(options_.OverWriteMode, wanted, names_, &progress_);
    }
    if (!target) {
        progress_.skipped();
        return false;
    }
    if (onWriting)
        onWriting(source, *target);
    QString reason;
    const bool written = change(*target, &reason);
    if (!written && !QFileInfo::exists(*target))
        names_.remove(*target);
    progress_.ended(source, written, reason);
    return true;
}

bool writePicture(const Picture& picture, const QString& source, const QString& target, const QString& tagSource,
                  QString* reason)
{
    if (picture.damaged)
        return failure(reason, u"The picture is damaged."_s);
    if (picture.animated && sameFile(source, target))
        return failure(reason, u"All frames but the first would be lost."_s);
    return Encode_Bitmap(target, picture.image, tagSource, reason);
}

} // namespace galvina
