#include "testing/window_steps.h"

#include <QApplication>
#include <QTest>
#include <gtest/gtest.h>

namespace {

constexpr int turn = 5; // milliseconds

QWidget* windowOnTop()
{
    QWidget* modal = QApplication::activeModalWidget();
    return modal ? modal : QApplication::activeWindow();
}

QWidget* receiver(QWidget& window)
{
    return window.focusWidget() ? window.focusWidget() : &window;
}

} // namespace

WindowSteps::WindowSteps(int secondsForAStep) : limit_(secondsForAStep * 1000 / turn)
{
    QObject::connect(&timer_, &QTimer::timeout, [this] { next(); });
    timer_.start(turn);
}

WindowSteps::~WindowSteps()
{
    for (const Step& step : steps_)
        ADD_FAILURE() << "No window came for the step in \"" << step.title.toStdString() << "\"";
}

void WindowSteps::in(const QString& title, std::function<void(QWidget&)> step)
{
    steps_.push_back({title, std::move(step)});
}

void WindowSteps::next()
{
    QWidget* window = windowOnTop();
    if (window && !steps_.empty() && window->windowTitle().contains(steps_.front().title)) {
        const Step step = std::move(steps_.front()); // it may open windows in which the next steps run
        steps_.pop_front();
        turns_ = 0;
        step.act(*window);
        turns_ = 0;
    } else if (window && ++turns_ > limit_) {
        turns_ = limit_ / 2; // closing may bring a further window
        ADD_FAILURE() << "Still open: \"" << window->windowTitle().toStdString() << "\", expected: \""
                      << (steps_.empty() ? "nothing" : steps_.front().title.toStdString()) << "\"";
        window->close();
    }
}

void keys(QWidget& window, std::initializer_list<Qt::Key> keys, Qt::KeyboardModifiers modifiers)
{
    for (const Qt::Key key : keys)
        QTest::keyClick(receiver(window), key, modifiers);
}

void typeText(QWidget& window, const QString& text)
{
    for (const QChar letter : text)
        QTest::keyClick(receiver(window), letter.toLatin1());
}
