#include "testing/window_steps.h"

#include "platform/modal/modal.h"
#include "platform/text/literals.h"
#include "testing/fits.h"
#include "testing/picture.h"

#include <QAbstractButton>
#include <QApplication>
#include <QDialog>
#include <QElapsedTimer>
#include <QKeySequence>
#include <QLabel>
#include <QLineEdit>
#include <QOperatingSystemVersion>
#include <QPointer>
#include <QScopedValueRollback>
#include <QTest>
#include <QTimer>
#include <QWindow>

#include <condition_variable>
#include <deque>
#include <thread>

using windows::ModalWindow;

namespace {

// Ends the program when even the event loop hangs.
class Watchdog {
public:
    explicit Watchdog(std::chrono::seconds limit)
        : thread_([this, limit] {
              std::unique_lock lock(mutex_);
              if (!over_.wait_for(lock, limit, [this] { return done_; })) {
                  std::fputs("A window test hangs: no event loop has run for too long.\n", stderr);
                  std::abort();
              }
          })
    {
    }

    ~Watchdog()
    {
        {
            const std::lock_guard lock(mutex_);
            done_ = true;
        }
        over_.notify_all();
        thread_.join();
    }

private:
    std::mutex mutex_;
    std::condition_variable over_;
    bool done_ = false;
    std::thread thread_;
};

// Windows lets a timer of 0 overtake work that waits, and from 20 ms on it fires when nothing else is to be done.
constexpr int idleAfter = QOperatingSystemVersion::currentType() == QOperatingSystemVersion::Windows ? 20 : 0;

// With the sanitizers, on a busy computer, everything takes many times as long.
int patience()
{
    return qEnvironmentVariableIntValue("SLOW_BUILD") ? 5 : 1;
}

void pressKey(QWindow* window, const QString& name)
{
    if (name.size() == 1) {
        const QChar c = name.at(0);
        const int key = c.unicode() < 0x80 ? c.toUpper().unicode() : c.unicode();
        QTest::sendKeyEvent(QTest::Click, window, Qt::Key(key), QString(c),
                            c.isUpper() ? Qt::ShiftModifier : Qt::NoModifier);
        return;
    }
    const QKeySequence sequence = QKeySequence::fromString(name, QKeySequence::PortableText);
    ASSERT_EQ(sequence.count(), 1) << "no such key: " << qPrintable(name);
    // Both Enter keys exist; the large one is Return.
    const Qt::Key key = sequence[0].key() == Qt::Key_Enter ? Qt::Key_Return : sequence[0].key();
    QTest::keyClick(window, key, sequence[0].keyboardModifiers());
}

QAbstractButton* findButton(const QWidget& window, const QString& name)
{
    const QList<QAbstractButton*> buttons = window.findChildren<QAbstractButton*>();
    for (const bool exact : {true, false})
        for (QAbstractButton* button : buttons) {
            const QStringList names = {button->text().replace(u'\n', u' '),
                                       button->accessibleName().replace(u'\n', u' '), button->objectName()};
            for (const QString& own : names)
                if (button->isVisibleTo(&window) && (exact ? own.trimmed() == name : own.contains(name)))
                    return button;
        }
    return nullptr;
}

} // namespace

struct WindowSteps::Impl {
    struct Act {
        QString window;
        QString what;
        std::function<void(QWidget&)> run;
    };

    Impl(std::initializer_list<WindowStep> steps, std::chrono::seconds limit)
        : limit(patience() * limit), before(ModalWindow::top()), watchdog(patience() * std::chrono::minutes(2))
    {
        for (const WindowStep& step : steps)
            take(step);
        comeBack();
        waiting.start();
    }

    void take(const WindowStep& step)
    {
        const auto act = [&](const QString& what, std::function<void(QWidget&)> run) {
            acts.push_back({step.window, what, std::move(run)});
        };
        act(u"to be there"_s, [](QWidget&) {});
        if (!step.picture.isEmpty())
            act(u"picture"_s, [name = step.picture](QWidget& window) {
                if (QWidget* menu = QApplication::activePopupWidget())
                    return savePicture(*menu, name);
                savePicture(window, name);
                EXPECT_TRUE(fitsAndReads(window));
            });
        if (step.look)
            act(u"look"_s, step.look);
        for (qsizetype at = 0; at < step.keys.size(); ++at) {
            QString key = step.keys.mid(at, 1);
            const qsizetype end = key == QLatin1String("{") ? step.keys.indexOf(u'}', at) : -1;
            if (end > at) {
                key = step.keys.mid(at + 1, end - at - 1);
                at = end;
            }
            // Only the first key names its window; the next go where the focus is by then.
            acts.push_back({{}, key, [key](QWidget& window) { pressKey(window.windowHandle(), key); }});
        }
        if (!step.click.isEmpty())
            act(u"click"_s, [this, name = step.click](QWidget& window) { click(window, name); });
    }

    void click(QWidget& window, const QString& name)
    {
        QAbstractButton* button = findButton(window, name);
        if (!button)
            return fail(u"\"%1\" has no button \"%2\""_s.arg(window.windowTitle(), name));
        const QPoint at = button->mapTo(&window, button->rect().center());
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, at);
    }

    // When the event queue is empty. A new timer each time: one whose step has opened a window stays still as long as
    // that window runs.
    void comeBack()
    {
        auto* idle = new QTimer(&alive);
        idle->setSingleShot(true);
        QObject::connect(idle, &QTimer::timeout, idle, [this, idle] {
            idle->deleteLater();
            comeBack();
            failed ? endTop() : next();
        });
        idle->start(idleAfter);
    }

    void next()
    {
        QWidget* top = ModalWindow::top();
        const bool late = waiting.elapsed() > std::chrono::milliseconds(limit).count();
        // A step is still at work: only a window or menu that it has opened may go on.
        if (working && !QApplication::activePopupWidget()
            && (!workingIn || !workingIn->isVisible() || top == workingIn)) {
            if (late)
                fail(u"a step does not end in \"%1\""_s.arg(top ? top->windowTitle() : QString()));
            return;
        }
        if (acts.empty()) {
            if (top && top != before && late)
                fail(u"\"%1\" is still open after the last step"_s.arg(top->windowTitle()));
            return;
        }
        const Act act = acts.front();
        if (!top || !top->windowHandle() || !top->isVisible() || !top->windowTitle().contains(act.window)) {
            if (late)
                fail(u"\"%1\" (%2) does not come; on top is \"%3\""_s.arg(act.window, act.what,
                                                                          top ? top->windowTitle() : u"nothing"_s));
            return;
        }
        // Off the list before it runs: it may open a window, in whose event loop the next one comes.
        acts.pop_front();
        waiting.restart();
        {
            const QScopedValueRollback atWork(working, true);
            const QScopedValueRollback where(workingIn, QPointer<QWidget>(top));
            act.run(*top);
        }
        waiting.restart();
    }

    void fail(const QString& what)
    {
        ADD_FAILURE() << qPrintable(what);
        acts.clear();
        failed = true;
        if (QWidget* top = ModalWindow::top())
            savePicture(*top, u"failed"_s);
    }

    // Without questions, one after the other, each in its own event loop.
    void endTop() const
    {
        QWidget* top = ModalWindow::top();
        if (QWidget* popup = QApplication::activePopupWidget())
            popup->close();
        else if (auto* window = dynamic_cast<ModalWindow*>(top); window && window->isRunning())
            window->end();
        else if (auto* dialog = qobject_cast<QDialog*>(top))
            dialog->done(0);
        else if (top && top != before)
            top->close();
    }

    std::chrono::seconds limit;
    QPointer<QWidget> before;
    std::deque<Act> acts;
    QObject alive;
    QElapsedTimer waiting;
    bool working = false;
    QPointer<QWidget> workingIn;
    bool failed = false;
    Watchdog watchdog;
};

WindowSteps::WindowSteps(std::initializer_list<WindowStep> steps, std::chrono::seconds limit)
    : impl_(std::make_unique<Impl>(steps, limit))
{
}

WindowSteps::~WindowSteps()
{
    if (!impl_->failed && !impl_->acts.empty())
        ADD_FAILURE() << "the windows closed before \"" << qPrintable(impl_->acts.front().window) << "\" ("
                      << qPrintable(impl_->acts.front().what) << ")";
}

void WindowSteps::in(const QString& title, std::function<void(QWidget&)> step)
{
    impl_->acts.push_back({title, u"step"_s, std::move(step)});
}

void keys(QWidget& window, std::initializer_list<Qt::Key> keys, Qt::KeyboardModifiers modifiers)
{
    for (const Qt::Key key : keys)
        QTest::keyClick(window.windowHandle(), key, modifiers);
}

QString wordsOf(const QWidget& window)
{
    QStringList words;
    for (const QLineEdit* field : window.findChildren<QLineEdit*>())
        words += field->text();
    for (const QLabel* label : window.findChildren<QLabel*>())
        words += label->text();
    return words.join(u' ');
}

void typeText(QWidget& window, const QString& text)
{
    for (const QChar letter : text)
        pressKey(window.windowHandle(), letter);
}
