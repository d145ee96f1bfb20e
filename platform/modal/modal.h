// Windows that lie modally on top of each other. Only the one on top takes input, and they close from the top one by
// one, also when the session ends or the system asks the program to stop.
//
// They are not modal in Qt's sense: there, keys typed while a window is still opening or already closing are lost. Here
// they go to the window on top, so that fast typing always arrives where the focus will be.
#pragma once

#include <QWidget>

#include <functional>

class QEventLoop;
class QKeyEvent;

namespace windows {

class ModalWindow : public QWidget {
public:
    ModalWindow();
    ~ModalWindow() override;

    // Shows the window over its owner and returns when it has ended. `shown` runs before the first event.
    void run(QWidget* owner, const std::function<void()>& shown = {});
    bool isRunning() const { return loop_ != nullptr; }
    void end(); // without a question

    static QWidget* top(); // the window on top, whoever made it; nullptr = none

protected:
    // However the user, an action or the system wants to close the window: end() or refuse.
    virtual void tryToClose() { end(); }

    // Before the widget with the focus gets it; true = done.
    virtual bool keyPressed(QKeyEvent&) { return false; }
    // Before the widget below the pointer gets it and the focus moves; true = done.
    virtual bool mousePressed(QWidget&) { return false; }

    // What becomes of a key that was pressed before the window had the focus. False = it is typed into the window like
    // any other, so that fast typing reaches the next form.
    virtual bool dropsEarlierKeys() const { return false; }

    void closeEvent(QCloseEvent* event) override;
    void changeEvent(QEvent* event) override;

private:
    void comeToFront(); // also when it was minimized
    static void raiseAll();
    void giveFocusAndHide();
    void hideEnded();

    friend class Keyboard;
    friend class WindowOrder;
    friend class Shutdown;
    QEventLoop* loop_ = nullptr;
};

// What the system draws around it. Some do so only a while after the window is shown: until then a usual frame.
QMargins frameOf(const QWidget* window);

// Deletes a closed window a little later: keys that were typed in it and are still on their way go to the one on top.
void retire(ModalWindow* window);

// As long as it lives, windows paint but take no input: keys and clicks are dropped.
class InputPause {
public:
    InputPause();
    ~InputPause();
    InputPause(const InputPause&) = delete;
    InputPause& operator=(const InputPause&) = delete;
};

} // namespace windows
