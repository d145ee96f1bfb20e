// Drives windows as a person would: real keys and clicks, each when nothing else is left to do.
//
//   WindowSteps steps{
//       {.window = "Ratio", .picture = "ratio", .keys = "12,5{Enter}{Alt+D}"},
//       {.window = "Clients", .click = "Exit"},
//       {.window = "Ratio", .keys = "{Esc}"}};
//   form.run();
//
// A step may also be any function of its window:
//
//   WindowSteps steps;
//   steps.in("Nova šifra", [](QWidget& window) { keys(window, {Qt::Key_4, Qt::Key_2, Qt::Key_Return}); });
//
// A window that does not come, a button that is not there and a window that stays open fail the test and end all
// windows, so that no test hangs.
#pragma once

#include <QString>

#include <chrono>
#include <functional>
#include <initializer_list>
#include <memory>
#include <vector>

class QWidget;

struct WindowStep {
    QString window = {};                     // part of the title of the window that must be on top
    QString picture = {};                    // left in build/screens/, and the window is looked over by fitsAndReads()
    std::function<void(QWidget&)> look = {}; // anything else to check before the keys
    QString keys = {};                       // "12,5{Enter}{Alt+D}"
    QString click = {};                      // part of a button's caption, or its picture's name
};

class WindowSteps {
public:
    explicit WindowSteps(std::initializer_list<WindowStep> steps = {},
                         std::chrono::seconds limit = std::chrono::seconds(5)); // for each step; more with SLOW_BUILD=1
    ~WindowSteps(); // fails the test when a step did not come
    WindowSteps(const WindowSteps&) = delete;
    WindowSteps& operator=(const WindowSteps&) = delete;

    // `title` is any part of the window's title; empty = whatever window is on top.
    void in(const QString& title, std::function<void(QWidget& window)> step);

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

// To the part of the window that has the focus.
void keys(QWidget& window, std::initializer_list<Qt::Key> keys, Qt::KeyboardModifiers modifiers = Qt::NoModifier);
void typeText(QWidget& window, const QString& text);

QString wordsOf(const QWidget& window); // in its fields and labels, with blanks between them
