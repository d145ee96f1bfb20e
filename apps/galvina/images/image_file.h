// The pixels of image files. Nothing here keeps state, so any thread may call it. Paths are paths of the system.
#pragma once

#include "apps/galvina/images/orientation.h"
#include "apps/galvina/images/resample.h"

#include <functional>
#include <optional>

namespace galvina {

struct Picture {
    QImage image;            // as it is shown: its EXIF orientation is applied. Format_RGB32, or Format_ARGB32
    QSize fullSize;          // as it is shown, and before any reduction
    Orientation orientation; // turns the stored pixels into those shown
    bool damaged = false;    // a part of the picture is missing: fit to be looked at, not to be written anywhere
    QString lossIfReplaced;  // what the file holds beyond this picture, in words; empty = nothing
};

bool holdsJpeg(const QString& path); // whatever its extension says

// With a box, a JPEG file is decoded at 1/2, 1/4 or 1/8 as long as it stays larger than the box on both sides.
// Nothing = no picture can be read.
std::optional<Picture> Decode_BitMap(const QString& path, QSize box = {}, QString* reason = nullptr);

// The picture at the size that `newSize` makes of its full one; much faster than decoding all of it first.
std::optional<Picture> decodeResized(const QString& path, const std::function<QSize(QSize)>& newSize, Filter filter,
                                     QString* reason = nullptr);

// A thumbnail: the picture fitted into the box, never enlarged.
std::optional<Picture> Get_Preview_BitMap(const QString& path, QSize box, QString* reason = nullptr);

// Writes a picture, given as it is to be shown, in the format of the target's extension. It keeps the colour profile of
// the image. A JPEG or PNG target takes over the tags of a `source` in its own format, which may be the target itself;
// the pixels of a JPEG file are then stored in that file's orientation, and at its size keep what lies behind its
// picture, such as a short film. Where the new tags tell no date, the file gets that of the source.
// False = an existing target is as it was.
[[nodiscard]] bool Encode_Bitmap(const QString& target, const QImage& image, const QString& source = {},
                                 QString* reason = nullptr);

QImage blendedOver(const QImage& image, QColor background); // without transparency

// Turns a JPEG file without decoding it, so that it is shown changed by `turn`. Its tags stay byte for byte; an edge of
// up to 15 pixels can be cut off. Of a photo with further pictures, which have to fit it, only the orientation changes.
// Source and target may be one file.
[[nodiscard]] bool Jpeg_Loseless_Rotate_Make(const QString& source, const QString& target, Orientation turn,
                                             QString* reason = nullptr);

} // namespace galvina
