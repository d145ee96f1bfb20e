// Changes the colours of a picture in Format_RGB32 or Format_ARGB32. Each pixel keeps its transparency.
#pragma once

#include <QImage>

namespace galvina {

void contrast(QImage& image, double change);   // -1 = all grey, 0 = none
void brightness(QImage& image, double change); // -1 = black, 1 = white
void gammaCurve(QImage& image, double gamma);  // 0 to 5; above 1 darkens

// Changes from -255 to 255. The hue goes round; all others stop at their ends.
void Effect_IncDecRGB(QImage& image, int red, int green, int blue);
void Effect_IncDecHSL(QImage& image, int hue, int saturation, int lightness);
void Effect_IncDecCMYK(QImage& image, int cyan, int magenta, int yellow, int black);

} // namespace galvina
