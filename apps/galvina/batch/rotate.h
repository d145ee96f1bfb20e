// Turns or mirrors many photos, each in its own way; JPEG files without loss.
#pragma once

#include "apps/galvina/batch/batch.h"

#include <span>

namespace galvina {

struct FileToRotate {
    QString path;
    Angle angle = Angle::None; // of the picture as it is shown
};

// Nothing is written for a file at None. One that cannot be written in its format, or that the overwrite rule leaves
// out, is set to None.
void rotateFiles(std::span<FileToRotate> files, Batch& batch);

} // namespace galvina
