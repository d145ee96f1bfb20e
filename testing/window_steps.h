// Works in windows the way a person does, while they run modally. Each step waits for its window to be on top; one that
// never comes fails the test after a few seconds and closes what is open, so that nothing hangs.
//
//   WindowSteps steps;
//   steps.in("Nova šifra", [](QWidget& window) { keys(window, {Qt::Key_4, Qt::Key_2, Qt::Key_Return}); });
//   EXPECT_EQ(EUPIS(0, 5, "New code:", "Nova šifra"), 42);
#pragma once

#include <QTimer>
#include <QWidget>

#include <deque>
#include <functional>
#include <initializer_list>

class WindowSteps {
public:
    explicit WindowSteps(int secondsForAStep = 10);
    ~WindowSteps(); // fails the test when steps are left

    // `title` is any part of the window's title; empty = whatever window is on top.
    void in(const QString& title, std::function<void(QWidget& window)> step);

private:
    struct Step {
        QString title;
        std::function<void(QWidget&)> act;
    };

    void next();

    std::deque<Step> steps_;
    QTimer timer_;
    const int limit_; // in turns of the timer
    int turns_ = 0;
};

// To the part of the window that has the focus.
void keys(QWidget& window, std::initializer_list<Qt::Key> keys, Qt::KeyboardModifiers modifiers = Qt::NoModifier);
void typeText(QWidget& window, const QString& text);
