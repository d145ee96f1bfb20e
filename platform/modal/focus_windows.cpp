#include "platform/modal/focus.h"

#include <QWidget>

namespace windows {

// Windows gives a key to the window that has the focus when the program takes the key, and paints only when no key
// waits: so a message that takes the focus once it is painted gets none that was pressed before.
void giveFocus(QWidget& window)
{
    window.activateWindow();
}

} // namespace windows
