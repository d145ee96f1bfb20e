// Ends the program when the system or the user's session wants it: window after window, from the top, each in its own
// event loop and with its own questions. What waits for an answer gets "closed" and goes on. A window that refuses
// stops it.
#pragma once

#include <QObject>
#include <QTimer>

namespace windows {

class Shutdown : public QObject {
public:
    explicit Shutdown(QObject* parent);
    static bool isClosing() { return closesTop_; } // a window now: nobody is there to answer

    bool quitAsked(); // by Qt; true = done, the windows close first
    void allClosed(); // the program ends now, or begins anew

private:
    void begin();
    void closeTop();
    void quit();
    void refused();

    QTimer closing_;
    static inline bool closesTop_ = false;
    bool terminated_ = false;
    bool askedToQuit_ = false;
};

} // namespace windows
