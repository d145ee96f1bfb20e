// The tags of a PNG file (texts, XMP, EXIF, colour profile), which Qt keeps only in part.
#pragma once

#include <QByteArray>

class QIODevice;

namespace galvina::png {

bool isAnimated(QIODevice& file); // Qt sees only the first frame

// The newly encoded picture with the tags of its source, byte for byte. A source that is no PNG file changes nothing.
QByteArray withTagsOf(QIODevice& source, const QByteArray& encoded);

} // namespace galvina::png
