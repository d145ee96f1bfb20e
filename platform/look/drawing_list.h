// Which drawing stands behind each picture number and name.
#pragma once

#include <span>

namespace windows {

struct DrawingEntry {
    const char* name;    // "11020", or the file name without folder and ending
    const char* drawing; // file in drawings/, without ending
    int width;           // pixels at scale 1
    int height;
    const char* caption = ""; // written beside the drawing on wide button faces
};

std::span<const DrawingEntry> drawingList();

} // namespace windows
