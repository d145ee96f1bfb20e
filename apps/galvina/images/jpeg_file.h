// Photos on the disk, for the other files of this folder.
#pragma once

#include "apps/galvina/jpeg/segments.h"

#include <QFile>

namespace galvina {

// Refuses pipes and devices, on which reading would never end, and files too large for the memory.
[[nodiscard]] bool openImageFile(QFile& file, QString* reason);

std::optional<jpeg::Segments> readJpegHead(const QString& path, QString* reason);
std::optional<jpeg::File> readJpegFile(const QString& path, QString* reason);

// Writes what was made of the photo `source`, which may be the target itself. Where the old or the new one has no
// date of the camera, the file keeps its time, also beside a typed date, which the user may take away again. Another
// file that has no place for the date of the source gets that as its time.
[[nodiscard]] bool writePhoto(const QString& target, const QByteArray& bytes, const QString& source, QString* reason);

} // namespace galvina
