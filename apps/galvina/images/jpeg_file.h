// Photos on the disk, for the other files of this folder.
#pragma once

#include "apps/galvina/jpeg/segments.h"

#include <QFile>

namespace galvina {

// Refuses pipes and devices, on which reading would never end, and files too large for the memory.
[[nodiscard]] bool openImageFile(QFile& file, QString* reason);

std::optional<jpeg::Segments> readJpegHead(const QString& path, QString* reason);
std::optional<jpeg::File> readJpegFile(const QString& path, QString* reason);

// Writes what was made of the photo `source`, which may be the target itself. Where the new tags tell no date, the file
// gets that of the source: what its tags tell, else its file's.
[[nodiscard]] bool writePhoto(const QString& target, const QByteArray& bytes, const QString& source, QString* reason);

} // namespace galvina
