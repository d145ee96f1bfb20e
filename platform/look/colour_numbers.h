// The colours of the suite by name; for code without windows too. What they look like is in palette.h.
#pragma once

namespace windows {

// Every place that takes a palette number also takes rgb(red, green, blue).
constexpr int rgb(int red, int green, int blue)
{
    return 0x1000000 | red << 16 | green << 8 | blue;
}

constexpr int white = -2;
constexpr int black = -1;
constexpr int windowGround = 0;
constexpr int blue = 1;
constexpr int red = 2;
constexpr int pink = 3; // strong, reads as a warning
constexpr int green = 4;
constexpr int cyan = 5;
constexpr int yellow = 6;
constexpr int grey = 7;
constexpr int darkGrey = 8;
constexpr int darkBlue = 9;
constexpr int darkRed = 10;
constexpr int darkPink = 11;
constexpr int darkGreen = 12;
constexpr int darkCyan = 13;
constexpr int brown = 14;
constexpr int paleGrey = 15;
constexpr int toolbarRed = rgb(117, 0, 0);

constexpr int readableText = 0; // as the colour of a text: whatever reads best on its ground

} // namespace windows
