// The scales at which the viewer shows a picture; 1 is its full size.
#pragma once

#include <QSize>

namespace galvina {

constexpr double smallestScale = 0.001;
constexpr double largestScale = 60;
constexpr int fitMargin = 7; // pixels of the view that a fitted picture leaves free

enum class Zoom { In, Out, FitImage, FullSize, FitWidth, FitHeight };

int percentOf(double scale);
double defaultScale(QSize picture, QSize view);                    // all of the picture, never enlarged
double zoomed(Zoom zoom, double scale, QSize picture, QSize view); // to a whole percent
double draggedScale(double atPress, int pixelsLeft);

} // namespace galvina
