#include "platform/modal/focus.h"

#include <QGuiApplication>
#include <QWidget>
#include <QWindow>

#include <xcb/xcb.h>

namespace windows {

void giveFocus(QWidget& window)
{
    const auto* x11 = QGuiApplication::platformName() == u"xcb"
                          ? qApp->nativeInterface<QNativeInterface::QX11Application>()
                          : nullptr;
    const QWindow* own = window.windowHandle();
    // Only a program that has the keyboard may move it without asking.
    if (!x11 || !QGuiApplication::focusWindow() || !own || !own->isExposed())
        return window.activateWindow();
    xcb_set_input_focus(x11->connection(), XCB_INPUT_FOCUS_PARENT, xcb_window_t(window.winId()), XCB_CURRENT_TIME);
    xcb_flush(x11->connection());
}

} // namespace windows
