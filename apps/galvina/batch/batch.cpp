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
    const std::optional<Target> target = options_.FileMode == TChangeFileOptions::Replace
                                             ? Target{source, true}
                                             : targets_.CheckOverwrite(wantedPath(source));
    if (!target) {
        progress_.skipped();
        return false;
    }
    if (onWriting)
        onWriting(source, target->path);
    QString reason;
    const bool written = writeTo(
        *target, [&](const QString& path) { return change(path, &reason); }, &reason);
    progress_.ended(source, written, reason);
    return true;
}

bool writePicture(const Picture& picture, const QString& source, const QString& target, const QString& tagSource,
                  QString* reason)
{
    if (picture.damaged)
        return failure(reason, u"The picture is damaged."_s);
    const bool replaces = source == target || sameFile(source, target); // the file may have gone meanwhile
    if (!picture.lossIfReplaced.isEmpty() && replaces)
        return failure(reason, picture.lossIfReplaced);
    return Encode_Bitmap(target, picture.image, tagSource, reason);
}

} // namespace galvina
