// Moves the keyboard from one window of the program to another, which comes to the front.
#pragma once

class QWidget;

namespace windows {

// At once, and in order with all that the program does to its windows: a window manager would do it some time later,
// and what is typed until then might go to a window that is gone. Who has gone on in another program keeps the keyboard
// there, and is told that the window waits.
void giveFocus(QWidget& window);

} // namespace windows
