#include "apps/galvina/batch/convert.h"

#include "apps/galvina/batch/batch.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/images/image_types.h"

namespace galvina {

void convertFiles(const QStringList& files, int format, FileProgress& progress)
{
    const QString extension = Encode_Ext(format);
    JobTargets targets(OverwriteMode::Ask, files, &progress);
    for (const QString& source : files) {
        if (!progress.DoFileProcess(source))
            return;
        const bool isToDo = is_Encoder_Support(source) && FileExt(source) != extension;
        const std::optional<Target> target =
            isToDo ? targets.CheckOverwrite(withoutExtension(source) + extension) : std::nullopt;
        if (!target) {
            progress.skipped();
            continue;
        }
        QString reason;
        const std::optional<Picture> picture = Decode_BitMap(source, {}, &reason);
        const auto write = [&](const QString& path) { return writePicture(*picture, source, path, source, &reason); };
        progress.ended(source, picture && writeTo(*target, write, &reason), reason);
    }
}

} // namespace galvina
