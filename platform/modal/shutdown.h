// Ends the program when the system or the user's session wants it: window after window, from the top, each with its own
// questions.
#pragma once

#include <QObject>
#include <QTimer>

namespace windows {

class Shutdown : public QObject {
public:
    explicit Shutdown(QObject* parent);

    void begin();
    bool isAtWork() const { return closing_.isActive(); }
    bool quitAsked(); // by Qt; true = done, the windows close first
    void allClosed(); // the program ends now, or begins anew

private:
    void closeTop();
    void quit();
    void refused();

    QTimer closing_;
    bool asking_ = false;
    bool terminated_ = false;
    bool askedToQuit_ = false;
};

} // namespace windows
