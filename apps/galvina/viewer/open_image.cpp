#include "apps/galvina/viewer/open_image.h"

#include "apps/galvina/batch/batch.h"

#include <QFileInfo>

namespace galvina {

std::optional<OpenImage> OpenImage::load(const QString& path, QString* reason)
{
    OpenImage image;
    image.path_ = path;
    std::optional<Picture> picture = Decode_BitMap(path, {}, reason);
    if (!picture)
        return std::nullopt;
    image.picture_ = std::move(*picture);
    image.fileSize_ = QFileInfo(path).size();
    return image;
}

void OpenImage::turn(Orientation turn)
{
    picture_.image = turn.applied(picture_.image);
    turn_ = turn_.then(turn);
    stored_ = false;
}

void OpenImage::setPixels(const QImage& pixels)
{
    if (pixels == picture_.image)
        return;
    picture_.image = pixels;
    edited_ = true;
    stored_ = false;
}

bool OpenImage::savesLosslessly() const
{
    return !edited_ && holdsJpeg(path_);
}

bool OpenImage::save(QString* reason) const
{
    if (savesLosslessly() && !isDamaged())
        return Jpeg_Loseless_Rotate_Make(path_, path_, turn_, reason);
    return writePicture(picture_, path_, path_, path_, reason);
}

bool OpenImage::saveAs(const QString& target, QString* reason)
{
    const bool isWritten = writePicture(picture_, path_, target, path_, reason);
    stored_ = stored_ || isWritten;
    return isWritten;
}

} // namespace galvina
