// Where the toolbar and the status bar of the main window stand, in pixels of its drawing area.
#pragma once

#include <QRectF>

#include <array>

namespace main_window {

struct Places {
    std::array<QRectF, 4> columnButtons; // on the left, below each other
    QRectF strip;                        // across the window, above the status bar
    double stripButtonWidth = 0;

    std::array<QRectF, 4> logos; // left end of the lower row
    QRectF date, firm, year;     // the rest of it
    std::array<QRectF, 8> tools; // left end of the upper row
    QRectF period, disk;         // the rest of it
    QRectF maker;                // right of both rows
    QRectF bar;                  // the whole status bar

    QRectF cyrillic; // the button in the upper right corner
    QRectF free;     // between all of them

    // A picture in its own size, or smaller where there is no room, in the middle above the status bar.
    QRectF title(QSizeF picture) const;
};

// `height` is that of the drawing area and 48 more, which stand for title and menu: the bar ends with the drawing area.
Places placesFor(double width, double height);

} // namespace main_window
