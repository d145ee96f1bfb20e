// Decodes, encodes and turns JPEG data through TurboJPEG. The pixels are the stored ones: no EXIF orientation here.
#pragma once

#include "apps/galvina/images/orientation.h"
#include "apps/galvina/jpeg/segments.h"

namespace galvina::jpeg {

struct Decoded {
    QImage image; // Format_RGB32
    bool damaged = false;
};
std::optional<Decoded> decode(const File& file, int divisor, QString* reason); // at 1/1, 1/2, 1/4 or 1/8 of the size

std::optional<File> encode(const QImage& image, QString* reason);

// Moves the coefficients without decoding them, and cuts off an edge of partial blocks that would come to lie inside.
// The metadata and the bytes behind the picture's end stay as they are. A damaged picture is refused.
std::optional<File> Transform(const File& file, Orientation turn, QString* reason);

} // namespace galvina::jpeg
