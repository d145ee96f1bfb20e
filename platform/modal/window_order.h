// Keeps the window on top: those below take no clicks, and a click acts in one window only.
#pragma once

#include <QPoint>
#include <Qt>

class QEvent;
class QMouseEvent;
class QWindow;

namespace windows {

class ModalWindow;

class WindowOrder {
public:
    bool toWindow(QWindow& window, QEvent& event); // all but keys; true = done

private:
    bool isSecondClick(const QWindow& window, const QMouseEvent& event);
    static bool pressMouse(ModalWindow& window, const QMouseEvent& event);

    const QWindow* clickedIn_ = nullptr; // compared, never used
    Qt::MouseButton clickedBy_ = Qt::NoButton;
    QPoint clickedAt_;
    quint64 clickedWhen_ = 0;
    bool isSecondClick_ = false; // the one that Qt tells of again as a double click
};

} // namespace windows
