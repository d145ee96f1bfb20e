#include "apps/galvina/batch/convert.h"

#include "apps/galvina/batch/batch.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/images/image_types.h"

namespace galvina {

using namespace files::exact;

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
        const auto write = [&](const Place& place) {
            return placeNew(
                place, [&](const QString& path) { return writePicture(*picture, source, path, source, &reason); },
                &reason);
        };
        progress.ended(source,
                       putByRule(OverwriteMode::Ask, withoutExtension(source) + extension, names, &progress, write),
                       reason);
    }
}

} // namespace galvina
