// Where the main window stands and how large it is.
#pragma once

#include <QRect>
#include <QSize>

namespace session {

struct WindowPlace {
    int width = 0;
    int height = 0;
    int x = 0; // of the lower left corner, counted
    int y = 0; // from the lower left corner of the desktop upwards
    bool operator==(const WindowPlace&) const = default;
};

// As the user has set it: 1024 x 768 in the middle of the desktop, or the whole work area.
WindowPlace APP_WIN_POZICIJA_VELICINA();
WindowPlace mainWindowPlace(bool small, QSize desktop, QRect workArea);

QPoint CENTERPOS(QSize window, QSize area); // negative where the window is larger

} // namespace session
