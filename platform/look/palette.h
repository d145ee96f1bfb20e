// The colours of the suite by number, and pairs of text and ground that can always be read.
#pragma once

#include "platform/look/colour_numbers.h"

#include <QColor>

namespace windows {

struct Colours {
    int text = readableText;
    int ground = windowGround;

    bool operator==(const Colours&) const = default;
};

QColor colour(int number); // an unknown number gives the window background

// The colour to write with: the pair's own text colour, made darker or lighter as far as its ground needs it.
QColor textColour(Colours colours);
QColor readable(const QColor& text, const QColor& ground);

QColor mixed(const QColor& from, const QColor& to, double share); // share 0 = from ... 1 = to

double contrast(const QColor& one, const QColor& other); // 1 = equal ... 21 = black and white; 4.5 reads well

} // namespace windows
