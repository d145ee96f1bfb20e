#include "platform/modal/shutdown.h"

#include "platform/modal/open_windows.h"
#include "platform/modal/termination.h"
#include "platform/modal/typed_field.h"
#include "platform/modal/waiting_window.h"

#include <QApplication>
#include <QPointer>
#include <QScopedValueRollback>

#include <algorithm>

namespace windows {

Shutdown::Shutdown(QObject* parent) : QObject(parent)
{
    closing_.setInterval(20); // what waits for another program closes only when that has ended
    connect(&closing_, &QTimer::timeout, this, [this] { closeTop(); });
    onTermination(this, [this] {
        terminated_ = true;
        begin();
    });
}

void Shutdown::begin()
{
    if (closeWaitedProgram)
        closeWaitedProgram();
    closing_.start();
}

bool Shutdown::quitAsked()
{
    askedToQuit_ = true;
    if (running().empty())
        return false;
    begin();
    return true;
}

// A program that was asked to stop closes whatever it may still open.
void Shutdown::allClosed()
{
    if (!terminated_)
        closing_.stop();
}

void Shutdown::closeTop()
{
    if (closesTop_)
        return; // the window on top asks something; only the user answers that
    const QScopedValueRollback guard(closesTop_, true);
    if (closeSystemDialog())
        return;
    if (QWidget* popup = QApplication::activePopupWidget()) {
        popup->close();
        return;
    }
    const QPointer<QWidget> top = ModalWindow::top();
    if (!top || (running().empty() && !QApplication::activeModalWidget()))
        return quit();
    storeTypedField();
    if (top)
        restoreOldValues(*top); // instead of refused ones: nobody is there to put them right
    if (auto* modal = dynamic_cast<ModalWindow*>(top.data()))
        modal->tryToClose();
    else
        top->close();
    auto* modal = dynamic_cast<ModalWindow*>(top.data());
    if (modal ? modal->isRunning() : top && top->isVisible())
        refused();
}

// Closes the ordinary windows. Does nothing unless the program runs in the application's own loop.
void Shutdown::quit()
{
    askedToQuit_ = false;
    QCoreApplication::quit();
    if (askedToQuit_ && running().empty() && std::ranges::any_of(QApplication::topLevelWidgets(), &QWidget::isVisible))
        refused();
}

void Shutdown::refused()
{
    terminated_ = false;
    closing_.stop();
}

} // namespace windows
