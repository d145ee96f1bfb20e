#include "platform/modal/modal.h"

#include "platform/modal/focus.h"
#include "platform/modal/open_windows.h"
#include "platform/modal/typed_field.h"
#include "platform/modal/waiting_window.h"

#include <QApplication>
#include <QCloseEvent>
#include <QEventLoop>
#include <QPointer>
#include <QScopeGuard>
#include <QScreen>
#include <QThread>
#include <QTimer>
#include <QWindow>

#include <algorithm>
#include <deque>
#include <memory>
#include <vector>

namespace windows {

std::vector<ModalWindow*>& running()
{
    static std::vector<ModalWindow*> windows;
    return windows;
}

std::vector<const ModalWindow*>& opened()
{
    static std::vector<const ModalWindow*> windows;
    return windows;
}

bool isOver(const QWidget* window, const QWidget* below)
{
    const QWindow* one = window ? window->windowHandle() : nullptr;
    const QWindow* other = below ? below->windowHandle() : nullptr;
    return one && other && other->isAncestorOf(one, QWindow::IncludeTransients);
}

ModalWindow* topForm()
{
    ModalWindow* form = running().empty() ? nullptr : running().back();
    QWidget* dialog = QApplication::activeModalWidget();
    return form && dialog && !isOver(form, dialog) ? nullptr : form;
}

bool belongsTo(const ModalWindow& top, const QWindow& window)
{
    const QWindow* own = top.windowHandle();
    return own == &window || own->isAncestorOf(&window, QWindow::IncludeTransients);
}

QMargins frameOf(const QWidget* window)
{
    const QRect inner = window ? window->geometry() : QRect(), outer = window ? window->frameGeometry() : QRect();
    const QMargins known(inner.left() - outer.left(), inner.top() - outer.top(), outer.right() - inner.right(),
                         outer.bottom() - inner.bottom());
    return known.isNull() ? QMargins(4, 30, 4, 4) : known;
}

namespace {

// The window of another program that waits for this one; nullptr = none does, or this system cannot tell.
QWindow* waitingWindow()
{
    static const QPointer<QWindow> waiting = []() -> QWindow* {
        const WId number = WId(qgetenv(waitingWindowVariable).toULongLong());
        qunsetenv(waitingWindowVariable); // it does not wait for what this program starts
        qAddPostRoutine([] { delete waitingWindow(); });
        return number != 0 ? QWindow::fromWinId(number) : nullptr;
    }();
    return waiting;
}

} // namespace

ModalWindow::ModalWindow()
{
    numberOfTopWindow = []() -> quintptr { return top() ? top()->winId() : 0; };
    guardInput();
}

ModalWindow::~ModalWindow()
{
    end();
}

void ModalWindow::run(QWidget* owner, const std::function<void()>& shown)
{
    Q_ASSERT(!loop_);
    QWindow* const waiting = owner ? nullptr : waitingWindow();
    if (waiting) // only dialogs are kept above their owner
        setWindowFlag(Qt::Dialog);
    winId(); // there must be a window before it can have an owner
    const QPointer<QWidget> below = owner ? owner->window() : nullptr; // a closed one may be deleted meanwhile
    // One that has ended is deleted some time, and Windows then takes away all that it owns.
    const auto* form = dynamic_cast<const ModalWindow*>(below.data());
    const bool isOwner = below && !below->isMinimized() && (!form || form->isRunning());
    windowHandle()->setTransientParent(isOwner ? below->windowHandle() : waiting);

    const QRect screen = (below ? below->screen() : this->screen())->availableGeometry();
    const QPoint middle =
        below && below->isVisible() && !below->isMinimized() ? below->frameGeometry().center() : screen.center();
    // The frame is not known before the window is shown: it will be like that of the window below.
    const QMargins frame = frameOf(below);
    QRect place = QRect(QPoint(), size()).marginsAdded(frame);
    place.moveCenter(middle);
    place.moveRight(std::min(place.right(), screen.right()));
    place.moveBottom(std::min(place.bottom(), screen.bottom()));
    place.moveTopLeft({std::max(place.left(), screen.left()), std::max(place.top(), screen.top())});
    setGeometry(place.marginsRemoved(frame));

    QEventLoop loop;
    loop_ = &loop;
    setAttribute(Qt::WA_QuitOnClose);
    running().push_back(this);
    opened().push_back(this);
    const auto returned = qScopeGuard([this] {
        opened().pop_back();
        giveNextKey();
        // The only one stays until the program shows its next window or has nothing to do: meanwhile the keyboard would
        // go to another program.
        if (running().empty())
            QTimer::singleShot(0, this, [this] { hideEnded(); });
    });
    try {
        if (windowState() & Qt::WindowMaximized)
            showMaximized();
        else
            show();
        if (waiting)
            keepAbove(*windowHandle(), *waiting);
        if (!testAttribute(Qt::WA_ShowWithoutActivating))
            activateWindow();
        if (shown)
            shown();
        if (loop_)
            loop.exec();
        while (loop_) // somebody ended the application's loops; ours goes on until the window is closed
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    } catch (...) {
        end();
        throw;
    }
    if (below && below->isVisible())
        giveFocus(*below);
    if (running().empty() && thread()->loopLevel() == 0)
        allClosed();
}

void ModalWindow::end()
{
    if (!loop_)
        return;
    std::erase(running(), this);
    loop_->quit();
    loop_ = nullptr;
    setAttribute(Qt::WA_QuitOnClose, false);     // where it still shows, it keeps no program from ending
    windowHandle()->setTransientParent(nullptr); // it is nobody's helper window any more
    giveFocusAndHide();
}

void ModalWindow::comeToFront()
{
    setWindowState(windowState() & ~Qt::WindowMinimized);
    raiseAll();
    activateWindow();
}

// Those below it too: the user may have clicked the lowest one, which the system then lays over the others.
void ModalWindow::raiseAll()
{
    for (ModalWindow* window : running())
        window->raise();
}

// Between a window that is gone and the next one that gets the focus keys are lost: the next one must have it first.
void ModalWindow::giveFocusAndHide()
{
    QWidget* next = running().empty() ? nullptr : running().back();
    if (!next)
        return; // run() will hide it
    if (!next->isVisible() || next->isMinimized() || !QApplication::activeWindow())
        return hide();
    giveFocus(*next);
    if (!isActiveWindow())
        return hide();
    QTimer::singleShot(1000, this, [this] { hideEnded(); }); // some systems refuse
}

void ModalWindow::changeEvent(QEvent* event)
{
    QWidget::changeEvent(event);
    if (event->type() == QEvent::ActivationChange && !loop_ && isVisible() && !isActiveWindow())
        QTimer::singleShot(0, this, [this] { hideEnded(); });
}

void ModalWindow::hideEnded()
{
    if (!loop_)
        hide();
}

QWidget* ModalWindow::top()
{
    QWidget* form = running().empty() ? nullptr : running().back();
    QWidget* dialog = QApplication::activeModalWidget();
    if (dialog && !isOver(form, dialog))
        return dialog;
    return form ? form : QApplication::activeWindow();
}

void ModalWindow::closeEvent(QCloseEvent* event)
{
    if (!loop_)
        return;
    event->ignore(); // end() hides the window when it is time
    tryToClose();
}

bool storeTypedField()
{
    QWidget* top = ModalWindow::top();
    auto* field = top ? dynamic_cast<TypedField*>(top->focusWidget()) : nullptr;
    return !field || field->storeTyped();
}

// Some may go while the others are told: a field takes the word away that stands beside it.
static QList<QPointer<QWidget>> widgetsIn(const QWidget& window)
{
    const QList<QWidget*> widgets = window.findChildren<QWidget*>();
    return {widgets.begin(), widgets.end()};
}

bool storeTypedFields()
{
    if (!storeTypedField())
        return false;
    const QWidget* top = ModalWindow::top();
    if (!top)
        return true;
    for (const QPointer<QWidget>& widget : widgetsIn(*top))
        if (auto* field = dynamic_cast<TypedField*>(widget.data());
            field && widget->isVisible() && !field->storeTyped())
            return false;
    return true;
}

void restoreOldValues(const QWidget& window)
{
    for (const QPointer<QWidget>& widget : widgetsIn(window))
        if (auto* field = dynamic_cast<TypedField*>(widget.data()))
            field->restoreOld();
}

void retire(ModalWindow* window)
{
    static std::deque<std::unique_ptr<ModalWindow>> closed;
    static const bool once = [] {
        qAddPostRoutine([] { closed.clear(); });
        return true;
    }();
    Q_UNUSED(once);
    window->end();
    closed.emplace_back(window);
    if (closed.size() > 4)
        closed.pop_front();
}

} // namespace windows
