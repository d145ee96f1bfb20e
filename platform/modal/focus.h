// Which window is in front, and has the keyboard.
#pragma once

class QWidget;
class QWindow;

namespace windows {

// Moves the keyboard from another window of the program to this one, which comes to the front. At once, and in order
// with all that the program does to its windows: a window manager would do it some time later, and what is typed until
// then might go to a window that is gone. Who has gone on in another program keeps the keyboard there, and is told that
// the window waits.
void giveFocus(QWidget& window);

// Keeps a window that has just been shown above its transient parent, which belongs to another program.
void keepAbove(const QWindow& window, const QWindow& parent);

} // namespace windows
