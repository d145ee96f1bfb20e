// Sees every event of the program before anybody else, and hands it to the one who knows: keyboard.h for keys,
// window_order.h for clicks and all else that comes to a window, shutdown.h when the program is to end.
#include "platform/modal/input_events.h"
#include "platform/modal/keyboard.h"
#include "platform/modal/open_windows.h"
#include "platform/modal/shutdown.h"
#include "platform/modal/window_order.h"

#include <QApplication>
#include <QPointer>
#include <QWindow>

namespace windows {

namespace {

class InputGuard : public QObject {
public:
    InputGuard() : QObject(qApp), shutdown(this) { qApp->installEventFilter(this); }

    static InputGuard& instance()
    {
        static QPointer<InputGuard> guard;
        if (!guard)
            guard = new InputGuard;
        return *guard;
    }

    void pause(int by)
    {
        keyboard.forgetWaiting();
        pauses_ += by;
    }

    bool eventFilter(QObject* object, QEvent* event) override
    {
        if (object == qApp)
            return event->type() == QEvent::Quit && shutdown.quitAsked();
        auto* window = object->isWindowType() ? static_cast<QWindow*>(object) : nullptr;
        if (!isInput(*event))
            return window && windowOrder.toWindow(*window, *event);
        // A list closes already when Qt looks for shortcuts: the press that follows is still for it.
        if (window && event->type() == QEvent::ShortcutOverride)
            isForPopup_ = window->type() == Qt::Popup && window->isVisible();
        const bool isLate = window && !window->isVisible() && !(isForPopup_ && isKey(*event));
        // Windows gives the keys to an open menu or list. What was pressed before it closed is for the window below.
        QWindow* below = QGuiApplication::focusWindow();
        if (isLate && window->type() == Qt::Popup && isKey(*event) && below && below != window) {
            QCoreApplication::sendEvent(below, event);
            return true;
        }
        // Still on its way when the window closed: what it opened would keep the program from ending. Only Qt must know
        // that the mouse has been released.
        if (isLate && !topForm() && event->type() != QEvent::MouseButtonRelease) {
            event->ignore();
            return true;
        }
        if (pauses_ > 0) {
            event->ignore();
            return true;
        }
        if (window && isKey(*event))
            return keyboard.toWindow(*window, static_cast<QKeyEvent&>(*event));
        if (window)
            return windowOrder.toWindow(*window, *event);
        return object->isWidgetType() && isKey(*event)
               && keyboard.toWidget(static_cast<QWidget&>(*object), static_cast<QKeyEvent&>(*event));
    }

    Keyboard keyboard;
    WindowOrder windowOrder;
    Shutdown shutdown;

private:
    int pauses_ = 0;
    bool isForPopup_ = false; // the key that is being pressed
};

} // namespace

void guardInput()
{
    InputGuard::instance();
}

void allClosed()
{
    InputGuard::instance().shutdown.allClosed();
}

void giveNextKey()
{
    InputGuard::instance().keyboard.giveNext();
}

InputPause::InputPause()
{
    InputGuard::instance().pause(1);
}

InputPause::~InputPause()
{
    InputGuard::instance().pause(-1);
}

} // namespace windows
