#include "apps/galvina/batch/rotate.h"

#include "apps/galvina/images/image_types.h"

namespace galvina {
namespace {

bool rotate(const FileToRotate& file, const QString& target, QString* reason)
{
    if (holdsJpeg(file.path))
        return Jpeg_Loseless_Rotate_Make(file.path, target, file.angle, reason);
    std::optional<Picture> picture = Decode_BitMap(file.path, {}, reason);
    if (!picture)
        return false;
    picture->image = Orientation(file.angle).applied(picture->image);
    return writePicture(*picture, file.path, target, file.path, reason);
}

} // namespace

void rotateFiles(std::span<FileToRotate> files, Batch& batch)
{
    for (FileToRotate& file : files) {
        if (!batch.progress().DoFileProcess(file.path))
            return;
        if (!is_Encoder_Support(file.path))
            file.angle = Angle::None;
        if (file.angle == Angle::None)
            batch.progress().skipped();
        else if (!batch.write(file.path, std::bind_front(rotate, file)))
            file.angle = Angle::None;
    }
}

} // namespace galvina
