#include "platform/modal/window_order.h"

#include "platform/modal/focus.h"
#include "platform/modal/input_events.h"
#include "platform/modal/open_windows.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPointer>
#include <QTimer>
#include <QWindow>

namespace windows {

namespace {

// Of the widget itself or of the first one around it that takes the focus by a click, as Qt does it.
void giveFocusByClick(QWidget* widget)
{
    for (; widget && !widget->isWindow(); widget = widget->parentWidget())
        if (widget->isEnabled() && (widget->focusPolicy() & Qt::ClickFocus) == Qt::ClickFocus)
            return widget->setFocus(Qt::MouseFocusReason);
}

// A whole click, whatever the mouse does meanwhile.
void click(const QPointer<QWidget>& widget, const QMouseEvent& pressed)
{
    giveFocusByClick(widget);
    for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
        if (!widget || !widget->isVisible())
            return;
        const bool isPress = type == QEvent::MouseButtonPress;
        QMouseEvent event(type, widget->mapFrom(widget->window(), pressed.position()), pressed.scenePosition(),
                          pressed.globalPosition(), pressed.button(), isPress ? pressed.button() : Qt::NoButton,
                          pressed.modifiers());
        QCoreApplication::sendEvent(widget, &event);
    }
}

} // namespace

bool WindowOrder::toWindow(QWindow& window, QEvent& event)
{
    ModalWindow* top = topForm();
    if (!top || !top->windowHandle())
        return false;
    if (event.type() == QEvent::MouseButtonPress)
        isSecondClick_ = isSecondClick(window, static_cast<QMouseEvent&>(event));
    if (isSecondClick_ && (event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick))
        return true;
    if (window.type() == Qt::Popup || window.type() == Qt::ToolTip)
        return false;
    if (belongsTo(*top, window))
        return event.type() == QEvent::MouseButtonPress && &window == top->windowHandle()
               && pressMouse(*top, static_cast<QMouseEvent&>(event));

    // A window that lies below, or one that has just closed.
    switch (event.type()) {
    case QEvent::MouseButtonPress: top->comeToFront(); return true;
    case QEvent::FocusIn:
        QTimer::singleShot(0, top, [top] {
            if (top == topForm() && !top->isActiveWindow() && !top->testAttribute(Qt::WA_ShowWithoutActivating)) {
                ModalWindow::raiseAll();
                giveFocus(*top);
            }
        });
        return false;
    default:
        if (!isInput(event))
            return false;
        event.ignore();
        return true;
    }
}

// The second half of a double click, when the first one has opened or closed a window or a menu.
bool WindowOrder::isSecondClick(const QWindow& window, const QMouseEvent& event)
{
    const QWidget* menu = QApplication::activePopupWidget(); // gets also what comes to other windows
    const QWindow* in = menu ? menu->windowHandle() : &window;
    const QPoint at = event.globalPosition().toPoint();
    const bool second = clickedIn_ && clickedIn_ != in && event.button() == clickedBy_
                        && (at - clickedAt_).manhattanLength() < 8
                        && event.timestamp() - clickedWhen_ < quint64(QApplication::doubleClickInterval());
    clickedIn_ = in;
    clickedBy_ = event.button();
    clickedAt_ = at;
    clickedWhen_ = event.timestamp();
    return second;
}

// Storing the value that was being typed may have shown a box, and the button of the mouse was released there. What was
// clicked gets the click now.
bool WindowOrder::pressMouse(ModalWindow& window, const QMouseEvent& event)
{
    QWidget* child = window.childAt(event.position().toPoint());
    const QPointer<QWidget> on = child ? child : &window;
    const Qt::MouseButtons before = QGuiApplication::mouseButtons();
    if (window.mousePressed(*on))
        return true;
    const bool isOver = before & ~QGuiApplication::mouseButtons();
    if (isOver && topForm() == &window)
        click(on, event);
    return isOver;
}

} // namespace windows
