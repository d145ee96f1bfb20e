#include "platform/modal/focus.h"

#include <QWidget>

namespace windows {

void giveFocus(QWidget& window)
{
    window.activateWindow();
}

} // namespace windows
