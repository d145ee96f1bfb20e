// Where each key goes: to the window on top, in the order in which the keys were pressed.
//
// A key is meant for the window that had the focus when it was pressed, and a message takes the focus only when it
// stands on the screen: so what was pressed before does not answer it.
#pragma once

#include "platform/modal/modal.h"

#include <QKeyEvent>
#include <QPointer>

#include <deque>
#include <memory>
#include <utility>

class QWindow;

namespace windows {

class Keyboard : public QObject {
public:
    // Each key comes twice: on its way to a window, then to the widget there that has the focus, and its parents as
    // long as nobody takes it. True = done.
    bool toWindow(QWindow& window, QKeyEvent& event);
    bool toWidget(QWidget& widget, QKeyEvent& event);

    void giveNext(); // of those that wait
    void forgetWaiting() { waiting_.clear(); }

private:
    struct Key {
        std::unique_ptr<QKeyEvent> event;
        const QWindow* in; // had the focus; compared, never used
    };
    static void give(const QKeyEvent& event, const QWindow* pressedIn);
    bool sendAsMeant(QWindow& window, QKeyEvent& event);
    bool isUnmarkedRepeat(const QKeyEvent& event);

    std::deque<Key> waiting_;
    QPointer<QWidget> pressedIn_;
    std::pair<int, quint64> released_; // the last key, and when
};

} // namespace windows
