#include "platform/modal/focus.h"

#include <QApplication>
#include <QWidget>
#include <QWindow>

#include <cstdlib>
#include <memory>

#include <xcb/xcb.h>

namespace windows {

namespace {

enum class Keyboard { Here, Elsewhere, Nowhere };

// By what the server says: Qt goes on for a while to name a window that has lost it.
Keyboard whereIsKeyboard(xcb_connection_t* connection)
{
    const std::unique_ptr<xcb_get_input_focus_reply_t, decltype(&std::free)> reply(
        xcb_get_input_focus_reply(connection, xcb_get_input_focus(connection), nullptr), &std::free);
    if (!reply || reply->focus <= XCB_INPUT_FOCUS_POINTER_ROOT
        || reply->focus == xcb_setup_roots_iterator(xcb_get_setup(connection)).data->root)
        return Keyboard::Nowhere;
    return QWidget::find(reply->focus) ? Keyboard::Here : Keyboard::Elsewhere;
}

} // namespace

void giveFocus(QWidget& window)
{
    const auto* x11 = QGuiApplication::platformName() == u"xcb"
                          ? qApp->nativeInterface<QNativeInterface::QX11Application>()
                          : nullptr;
    const QWindow* own = window.windowHandle();
    if (!x11 || !own || !own->isExposed())
        return window.activateWindow();
    const Keyboard keyboard = whereIsKeyboard(x11->connection());
    const QWindow* owner = own->transientParent();
    if (keyboard == Keyboard::Elsewhere && owner && owner->isExposed())
        return QApplication::alert(&window); // the user has left for another program, and types there
    // Qt takes a window for the active one that was closed before it stood on the screen. For the server nothing would
    // change then, and Qt would not hear of it; the window manager always answers.
    const QWindow* active = QGuiApplication::focusWindow();
    if (keyboard != Keyboard::Here || (active && !active->isVisible()))
        return window.activateWindow();
    window.raise(); // the user may have clicked the frame of a larger one
    xcb_set_input_focus(x11->connection(), XCB_INPUT_FOCUS_PARENT, xcb_window_t(window.winId()), XCB_CURRENT_TIME);
    xcb_flush(x11->connection());
}

void keepAbove(const QWindow&, const QWindow&) {} // Qt has told it to the window manager

} // namespace windows
