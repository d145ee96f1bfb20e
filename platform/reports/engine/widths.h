// How wide the columns become, and how large their font.
#pragma once

#include <vector>

namespace reports::engine {

// What the content of a column asks for, in ems.
struct Need {
    double numbers = 0; // the widest number, date or word of the head: never broken
    double word = 0;    // the widest word of a text
    double line = 0;    // the widest text
};

struct Widths {
    static constexpr double padding = 0.3; // ems on each side of a cell

    int fontSize = 0;
    std::vector<double> columns; // units of the page, with the padding; they fill the room
};

// The largest font from 9 down to 7 points at which texts wrap little; a smaller one only where the numbers need it.
// Throws a Failure when they do not fit at any size that can be read.
Widths fitColumns(const std::vector<Need>& needs, double room);

} // namespace reports::engine
