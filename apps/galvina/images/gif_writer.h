// Encodes a picture as a GIF file, which Qt only reads.
#pragma once

#include <QImage>

#include <optional>

namespace galvina {

// Up to 256 colours are kept exactly; more are reduced by median cut. What is more than half transparent becomes
// transparent. Nothing = a side is longer than the format allows.
std::optional<QByteArray> encodeGif(const QImage& image);

} // namespace galvina
