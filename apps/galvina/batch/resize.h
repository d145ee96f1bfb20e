// Scales many photos, by a percentage or into a box.
#pragma once

#include "apps/galvina/batch/batch.h"

namespace galvina {

// The numbers of the enums are the rows of the dialog's lists, and are stored in the settings.
struct ResizeOptions {
    enum class Type { Percentage, Pixels };
    enum class Sides { Both, Width, Height };
    enum class Direction { Either, Enlarge, Reduce };

    Type type = Type::Pixels;
    int percent = 50;
    Sides applyTo = Sides::Both;
    QSize box = {640, 480};
    Direction direction = Direction::Either;
    bool lockRatio = true; // a picture then changes only when both sides are too large, or both too small
    Filter filter = Filter::Linear;
};

QSize parse_sizes(QSize picture, const ResizeOptions& options); // at least 1 x 1

// What is no image is skipped. The tags stay. What is transparent becomes grey in a new file. A file that would replace
// itself at its own size is left alone.
void resizeFiles(const QStringList& files, const ResizeOptions& options, Batch& batch);

} // namespace galvina
