// The colours of the suite by number, and pairs of text and ground that can always be read.
#pragma once

#include <QColor>

namespace windows {

// -2 white, -1 black, 0 window background, 1 blue, 2 red, 3 pink, 4 green, 5 cyan, 6 yellow, 7 neutral grey,
// 8 dark grey, 9 dark blue, 10 dark red, 11 dark pink, 12 dark green, 13 dark cyan, 14 brown, 15 pale grey.
// Every place that takes a palette number also takes rgb(red, green, blue).
constexpr int rgb(int red, int green, int blue)
{
    return 0x1000000 | red << 16 | green << 8 | blue;
}

constexpr int white = -2;
constexpr int black = -1;
constexpr int windowGround = 0;
constexpr int toolbarRed = rgb(117, 0, 0);

struct Colours {
    int text = 0; // 0 = whatever reads best on the ground
    int ground = 0;

    bool operator==(const Colours&) const = default;
};

QColor colour(int number); // an unknown number gives the window background

// The colour to write with: the pair's own text colour, made darker or lighter as far as its ground needs it.
QColor textColour(Colours colours);
QColor readable(const QColor& text, const QColor& ground);

QColor mixed(const QColor& from, const QColor& to, double share); // share 0 = from ... 1 = to

double contrast(const QColor& one, const QColor& other); // 1 = equal ... 21 = black and white; 4.5 reads well

} // namespace windows
