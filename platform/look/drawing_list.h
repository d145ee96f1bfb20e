// Which drawing stands behind each picture number and name.
#pragma once

#include <span>
#include <vector>

namespace windows {

struct DrawingEntry {
    const char* name;    // "11020", or the file name without folder and ending
    const char* drawing; // file in drawings/, without ending
    int width;           // pixels at scale 1
    int height;
    const char* caption = ""; // written beside the drawing on wide button faces
};

// The entries of one folder. A drawing_list.cpp beside a folder drawings/ holds one as a constant, and suite_drawings()
// in its CMakeLists.txt brings both into every program that links the folder. A drawing that is only asked for by its
// own name needs no entry.
class DrawingList {
public:
    explicit DrawingList(std::span<const DrawingEntry> entries);
};

const std::vector<DrawingEntry>& drawingList(); // of all folders that this program links

} // namespace windows
