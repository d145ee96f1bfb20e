// Scales a picture with one of the usual reconstruction filters.
#pragma once

#include <QImage>

namespace galvina {

enum class Filter { Nearest, Draft, Linear, Cosine, Spline, Lanczos, Mitchell }; // stored in the settings as 0 to 6

constexpr qint64 mostPixels = 256 << 20; // a gigabyte in memory; larger pictures are neither read nor made

// Format_RGB32, or Format_ARGB32 for a picture with transparency. Null = an empty size, or too large a one.
QImage resampled(const QImage& image, QSize size, Filter filter);

} // namespace galvina
