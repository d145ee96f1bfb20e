#include "apps/galvina/batch/convert.h"

#include "apps/galvina/batch/batch.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/images/image_types.h"

namespace galvina {

void convertFiles(const QStringList& files, int format, FileProgress& progress)
{
    const QString extension = Encode_Ext(format);
    TakenNames names;
    for (const QString& source : files) {
        if (!progress.DoFileProcess(source))
            return;
        if (!is_Encoder_Support(source) || FileExt(source) == extension) {
            progress.skipped();
            continue;
        }
        QString reason;
        const std::optional<Picture> picture = Decode_BitMap(source, {}, &reason);
        if (!picture) {
            progress.failed(source, reason);
            continue;
        }
        const std::optional<QString> target =
            CheckOverwrite(OverwriteMode::Ask, withoutExtension(source) + extension, names, &progress);
        if (!target)
            progress.skipped();
        else if (writePicture(*picture, source, *target, source, &reason))
            progress.done();
        else
            progress.failed(source, reason);
    }
}

} // namespace galvina
