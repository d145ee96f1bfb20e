#include "platform/modal/focus.h"

#include <QWidget>
#include <QWindow>

#include <windows.h>

namespace windows {

// Windows gives a key to the window that has the focus when the program takes the key, and paints only when no key
// waits: so a message that takes the focus once it is painted gets none that was pressed before.
void giveFocus(QWidget& window)
{
    window.activateWindow();
}

// Whenever Qt shows a window it takes away an owner that is none of its own.
void keepAbove(const QWindow& window, const QWindow& parent)
{
    SetWindowLongPtrW(HWND(window.winId()), GWLP_HWNDPARENT, LONG_PTR(parent.winId()));
}

} // namespace windows
