#include "platform/modal/keyboard.h"

#include "platform/modal/latin_key.h"
#include "platform/modal/open_windows.h"

#include <QApplication>
#include <QMenu>
#include <QMenuBar>
#include <QWindow>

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

void type(ModalWindow& top, const QKeyEvent& event)
{
    QWidget* target = top.focusWidget() ? top.focusWidget() : &top;
    QKeyEvent copy(event.type(), event.key(), event.modifiers(), event.text(), event.isAutoRepeat());
    QCoreApplication::sendEvent(target, &copy);
}

// Alt and a letter that no button has: a field would take it for text, and replace the old value by it.
bool isNoText(const QWidget& widget, const QKeyEvent& event)
{
    return widget.testAttribute(Qt::WA_InputMethodEnabled) && event.text() > u" " && event.modifiers() & Qt::AltModifier
           && !(event.modifiers() & Qt::ControlModifier);
}

} // namespace

bool Keyboard::toWindow(QWindow& window, QKeyEvent& event)
{
    if (sendAsMeant(window, event))
        return true;

    // Until the keys that wait have had their turn, the next ones stand behind them.
    const bool isPress = event.type() == QEvent::KeyPress;
    if (!waiting_.empty() || isReturning()) {
        if (isPress)
            waiting_.push_back({std::unique_ptr<QKeyEvent>(event.clone()), &window});
        event.ignore();
        return true;
    }

    ModalWindow* top = topForm();
    if (!top || !top->windowHandle() || window.type() == Qt::Popup || window.type() == Qt::ToolTip)
        return false;
    if (belongsTo(*top, window) && !top->isMinimized()) // on Windows a minimized one may keep the keyboard
        return false;
    // It was on its way to a window that lies below, or to one that has just closed.
    if (isPress)
        give(event, &window);
    event.accept();
    return true;
}

void Keyboard::give(const QKeyEvent& event, const QWindow* pressedIn)
{
    ModalWindow* top = topForm();
    if (top && top->isMinimized())
        return top->comeToFront(); // nobody would see what the key changes there
    if (top && (pressedIn == top->windowHandle() || !top->dropsEarlierKeys()))
        type(*top, event);
}

bool Keyboard::toWidget(QWidget& widget, QKeyEvent& event)
{
    QWidget* window = widget.window();
    if (event.type() != QEvent::KeyPress || &widget != (window->focusWidget() ? window->focusWidget() : window))
        return false;
    // A key that is held down acts only in the window in which it was pressed, and in a menu or list that it opens.
    if (!event.isAutoRepeat())
        pressedIn_ = window;
    else if (pressedIn_ != window && !QApplication::activePopupWidget())
        return true;
    auto* modal = dynamic_cast<ModalWindow*>(window);
    return modal && modal->isRunning() && (modal->keyPressed(event) || isNoText(widget, event));
}

// One after the other, each from the event loop: a key may open a window, which then gets the next ones.
void Keyboard::giveNext()
{
    if (waiting_.empty())
        return;
    QMetaObject::invokeMethod(
        this,
        [this] {
            if (waiting_.empty() || isReturning())
                return;
            const Key key = std::move(waiting_.front());
            waiting_.pop_front();
            giveNext();
            give(*key.event, key.in);
        },
        Qt::QueuedConnection);
}

// Puts right what the system tells of a key: the letter of another script becomes the Latin one of that key, by which
// buttons and menus are named; and a held key is marked as such.
bool Keyboard::sendAsMeant(QWindow& window, QKeyEvent& event)
{
    const bool isRepeat = isUnmarkedRepeat(event);
    if (const int latin = latinKey(event)) {
        event.accept();
        if (event.type() == QEvent::ShortcutOverride)
            return true; // no shortcut has the other script's letter; those of the Latin one are looked for with the
                         // key
        // The text stays what the keyboard types, except for a menu, which finds its letters by it.
        const bool inMenu = qobject_cast<QMenu*>(QApplication::activePopupWidget())
                            || qobject_cast<QMenuBar*>(QApplication::focusWidget());
        qt_handleKeyEvent(&window, event.type(), latin, event.modifiers(),
                          inMenu ? QString(QChar(latin)) : event.text(), isRepeat || event.isAutoRepeat(), 1);
        return true;
    }
    if (isRepeat) {
        QKeyEvent repeat(event.type(), event.key(), event.modifiers(), event.text(), true);
        QCoreApplication::sendEvent(&window, &repeat);
    }
    return isRepeat;
}

// X11 repeats a held key as a release and a press of the same moment. Qt sees that only when both wait in its queue
// together; an idle program reads the release alone. Windows marks what it repeats, and its clock is so coarse that two
// quick strokes may bear one time.
bool Keyboard::isUnmarkedRepeat(const QKeyEvent& event)
{
    const std::pair stroke(event.key(), event.timestamp());
    if (event.type() == QEvent::KeyRelease)
        released_ = stroke;
    return event.type() == QEvent::KeyPress && !event.isAutoRepeat() && event.nativeScanCode() != 0
           && stroke == released_ && QGuiApplication::platformName() != u"windows";
}

} // namespace windows
