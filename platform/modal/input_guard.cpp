// Watches all input of the program: gives keys to the window on top and keeps everything else from those below.
#include "platform/modal/input_events.h"
#include "platform/modal/latin_key.h"
#include "platform/modal/open_windows.h"
#include "platform/modal/termination.h"
#include "platform/modal/typed_field.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QMenuBar>
#include <QPointer>
#include <QScopedValueRollback>
#include <QSessionManager>
#include <QThread>
#include <QTimer>
#include <QWindow>

#include <algorithm>
#include <iterator>
#include <memory>

// Qt's own way for a key that comes from no keyboard: it looks for shortcuts first, as for any other.
Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key, Qt::KeyboardModifiers modifiers,
                                    const QString& text, bool isAutoRepeat, ushort count);

namespace windows {

namespace {

// The window on top has just ended, and what opened it has not gone on yet: a key would come before its turn, into a
// field that is still being stored.
bool isReturning()
{
    return !opened().empty() && (running().empty() || running().back() != opened().back())
           && !QApplication::activeModalWidget() && !QApplication::activePopupWidget();
}

} // namespace

class InputGuard : public QObject {
public:
    InputGuard() : QObject(qApp)
    {
        qApp->installEventFilter(this);
        closing_.setInterval(20); // what waits for another program closes only when that has ended
        connect(&closing_, &QTimer::timeout, this, [this] { closeTop(); });
        onTermination(this, [this] {
            terminated_ = true;
            closing_.start();
        });
        connect(
            qApp, &QGuiApplication::commitDataRequest, this,
            [this](QSessionManager& session) {
                session.setRestartHint(QSessionManager::RestartNever);
                closing_.start();
            },
            Qt::DirectConnection);
    }

    static InputGuard& instance()
    {
        static QPointer<InputGuard> guard;
        if (!guard)
            guard = new InputGuard;
        return *guard;
    }

    void closeAll() { closing_.start(); }

    // The program ends now, or begins anew. A program that was asked to stop closes whatever it may still open.
    void allClosed()
    {
        if (!terminated_)
            closing_.stop();
    }

    void discardInput()
    {
        waiting_.clear();
        const QScopedValueRollback guard(discardingIn_, thread()->loopLevel());
        QCoreApplication::processEvents(QEventLoop::ExcludeSocketNotifiers);
    }

    void pause(int by)
    {
        pauses_ += by;
        if (pauses_ == 0)
            giveNextKey();
    }

    void typeAgain(TypedKeys keys)
    {
        const bool atWork = !waiting_.empty();
        std::ranges::move(keys, std::inserter(waiting_, waiting_.begin())); // older than any that wait
        if (!atWork)
            giveNextKey();
    }

    // One after the other, each from the event loop: a key may open a window, which then gets the next ones.
    void giveNextKey()
    {
        if (waiting_.empty() || pauses_ > 0)
            return;
        QMetaObject::invokeMethod(
            this,
            [this] {
                if (waiting_.empty() || pauses_ > 0 || isReturning())
                    return;
                const std::unique_ptr<QKeyEvent> key = std::move(waiting_.front());
                waiting_.pop_front();
                giveNextKey();
                if (ModalWindow* top = topForm(); top && top->takesEarlyKeys())
                    forward(*top, *key);
            },
            Qt::QueuedConnection);
    }

    bool eventFilter(QObject* object, QEvent* event) override
    {
        if (object->isWindowType() && isKey(*event)) {
            auto& key = static_cast<QKeyEvent&>(*event);
            const bool isRepeat = isUnmarkedRepeat(key);
            if (const int latin = latinKey(key)) {
                sendAsLatin(static_cast<QWindow&>(*object), key, latin, isRepeat);
                return true;
            }
            if (isRepeat) {
                sendAsRepeat(*object, key);
                return true;
            }
        }
        if (discardingIn_ == thread()->loopLevel() && object->isWindowType() && isInput(*event)) {
            event->ignore();
            return true;
        }
        // Until the keys that wait have had their turn, the next ones stand behind them.
        const bool late = object->isWindowType() && isKey(*event) && (!waiting_.empty() || isReturning());
        if (late || (pauses_ > 0 && isInput(*event))) {
            if (event->type() == QEvent::KeyPress && object->isWindowType())
                waiting_.emplace_back(static_cast<QKeyEvent*>(event)->clone());
            event->ignore();
            return true;
        }
        if (event->type() == QEvent::Quit && object == qApp) {
            askedToQuit_ = true;
            if (running().empty())
                return false;
            closing_.start();
            return true;
        }
        if (object->isWindowType())
            return windowEvent(static_cast<QWindow&>(*object), *event);
        if (event->type() == QEvent::KeyPress && object->isWidgetType())
            return keyPress(static_cast<QWidget&>(*object), static_cast<QKeyEvent&>(*event));
        return false;
    }

private:
    // The form on top, unless a dialog of Qt's own lies over it.
    static ModalWindow* topForm()
    {
        ModalWindow* form = running().empty() ? nullptr : running().back();
        QWidget* dialog = QApplication::activeModalWidget();
        return form && dialog && !isOver(form, dialog) ? nullptr : form;
    }

    bool windowEvent(QWindow& window, QEvent& event)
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
        if (&window == top->windowHandle() || top->windowHandle()->isAncestorOf(&window, QWindow::IncludeTransients)) {
            if (event.type() == QEvent::MouseButtonPress && &window == top->windowHandle())
                return mousePress(*top, static_cast<QMouseEvent&>(event));
            return false;
        }

        // A window that lies below, or one that has just closed.
        switch (event.type()) {
        case QEvent::ShortcutOverride: event.accept(); return true;
        case QEvent::KeyPress:
            if (top->takesEarlyKeys())
                forward(*top, static_cast<QKeyEvent&>(event));
            return true;
        case QEvent::MouseButtonPress:
            top->raise();
            top->activateWindow();
            return true;
        case QEvent::FocusIn:
            QTimer::singleShot(0, top, [top] {
                if (top == topForm() && !top->isActiveWindow())
                    top->activateWindow();
            });
            return false;
        default:
            if (!isInput(event))
                return false;
            event.ignore();
            return true;
        }
    }

    // X11 repeats a held key as a release and a press of the same moment. Qt sees that only when both wait in its queue
    // together; an idle program reads the release alone.
    bool isUnmarkedRepeat(const QKeyEvent& event)
    {
        const std::pair stroke(event.key(), event.timestamp());
        if (event.type() == QEvent::KeyRelease)
            released_ = stroke;
        return event.type() == QEvent::KeyPress && !event.isAutoRepeat() && event.nativeScanCode() != 0
               && stroke == released_;
    }

    static void sendAsRepeat(QObject& window, const QKeyEvent& event)
    {
        QKeyEvent repeat(event.type(), event.key(), event.modifiers(), event.text(), true);
        QCoreApplication::sendEvent(&window, &repeat);
    }

    // The text stays what the keyboard types, except for a menu, which finds its letters by it.
    static void sendAsLatin(QWindow& window, QKeyEvent& event, int latin, bool isRepeat)
    {
        event.accept();
        if (event.type() == QEvent::ShortcutOverride)
            return; // no shortcut has the other script's letter; those of the Latin one are looked for with the key
        const bool inMenu = qobject_cast<QMenu*>(QApplication::activePopupWidget())
                            || qobject_cast<QMenuBar*>(QApplication::focusWidget());
        qt_handleKeyEvent(&window, event.type(), latin, event.modifiers(),
                          inMenu ? QString(QChar(latin)) : event.text(), isRepeat || event.isAutoRepeat(), 1);
    }

    // The second half of a double click, when the first one has opened or closed a window or a menu.
    bool isSecondClick(const QWindow& window, const QMouseEvent& event)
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

    static void forward(ModalWindow& top, const QKeyEvent& event)
    {
        QWidget* target = top.focusWidget() ? top.focusWidget() : &top;
        QKeyEvent copy(event.type(), event.key(), event.modifiers(), event.text(), event.isAutoRepeat());
        QCoreApplication::sendEvent(target, &copy);
    }

    // The receiver is the widget with the focus first, then its parents as long as nobody takes the key.
    bool keyPress(QWidget& widget, QKeyEvent& event)
    {
        QWidget* window = widget.window();
        if (QApplication::activePopupWidget() || &widget != (window->focusWidget() ? window->focusWidget() : window))
            return false;
        // A key that is held down acts only in the window in which it was pressed.
        if (!event.isAutoRepeat())
            pressedIn_ = window;
        else if (pressedIn_ != window)
            return true;
        auto* modal = dynamic_cast<ModalWindow*>(window);
        return modal && modal->isRunning() && (modal->keyPressed(event) || isNoText(widget, event));
    }

    // Alt and a letter that no button has: a field would take it for text, and replace the old value by it.
    static bool isNoText(const QWidget& widget, const QKeyEvent& event)
    {
        return widget.testAttribute(Qt::WA_InputMethodEnabled) && event.text() > u" "
               && event.modifiers() & Qt::AltModifier && !(event.modifiers() & Qt::ControlModifier);
    }

    static bool mousePress(ModalWindow& window, QMouseEvent& event)
    {
        QWidget* on = window.childAt(event.position().toPoint());
        const Qt::MouseButtons before = QGuiApplication::mouseButtons();
        if (window.mousePressed(on ? *on : window))
            return true;
        // Storing a value may have shown a box; then the click is over, and must not press a button now.
        return before & ~QGuiApplication::mouseButtons();
    }

    void closeTop()
    {
        if (asking_)
            return; // the window on top asks something; only the user answers that
        const QScopedValueRollback guard(asking_, true);
        if (QWidget* popup = QApplication::activePopupWidget()) {
            popup->close();
            return;
        }
        const QPointer<QWidget> top = ModalWindow::top();
        if (!top || (running().empty() && !QApplication::activeModalWidget()))
            return quit();
        auto* field = dynamic_cast<TypedField*>(top->focusWidget());
        if (field && !field->storeTyped())
            field->restoreOld(); // nobody is there to put it right
        if (auto* modal = dynamic_cast<ModalWindow*>(top.data()))
            modal->tryToClose();
        else
            top->close();
        auto* modal = dynamic_cast<ModalWindow*>(top.data());
        if (modal ? modal->isRunning() : top && top->isVisible())
            closingRefused();
    }

    // Closes the ordinary windows. Does nothing unless the program runs in the application's own loop.
    void quit()
    {
        askedToQuit_ = false;
        QCoreApplication::quit();
        if (askedToQuit_ && running().empty()
            && std::ranges::any_of(QApplication::topLevelWidgets(), &QWidget::isVisible))
            closingRefused();
    }

    void closingRefused()
    {
        terminated_ = false;
        closing_.stop();
    }

    QTimer closing_;
    QPointer<QWidget> pressedIn_;
    const QWindow* clickedIn_ = nullptr; // compared, never used
    Qt::MouseButton clickedBy_ = Qt::NoButton;
    QPoint clickedAt_;
    quint64 clickedWhen_ = 0;
    bool isSecondClick_ = false;       // the one that Qt tells of again as a double click
    std::pair<int, quint64> released_; // the last key, and when
    TypedKeys waiting_;
    int pauses_ = 0;
    bool terminated_ = false;
    bool asking_ = false;
    bool askedToQuit_ = false;
    int discardingIn_ = -1; // the event loop; a window that a timer opens meanwhile has its own, and takes input
};

void guardInput()
{
    InputGuard::instance();
}

void allClosed()
{
    InputGuard::instance().allClosed();
}

void giveNextKey()
{
    InputGuard::instance().giveNextKey();
}

void closeAllWindows()
{
    InputGuard::instance().closeAll();
}

void discardWaitingInput()
{
    InputGuard::instance().discardInput();
}

void typeAgain(TypedKeys keys)
{
    InputGuard::instance().typeAgain(std::move(keys));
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
