// How long a screen takes to open.
#pragma once

#include "benchmarks/timing.h"
#include "platform/windows/form.h"

#include <QTimer>

// Milliseconds until the window that `run` shows has been drawn; it is then closed.
inline double timeToOpen(const std::function<void()>& run)
{
    QElapsedTimer clock;
    double time = 0;
    QTimer::singleShot(0, [&] {
        QWidget* window = windows::Form::top();
        must(window, "no window opened");
        window->repaint();
        time = double(clock.nsecsElapsed()) / 1e6;
        window->close();
    });
    clock.start();
    run();
    return time;
}
