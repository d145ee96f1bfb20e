#include "apps/vodevad/account_window/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/modal/modal.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QKeyEvent>

namespace account_window {

void POSLEEDIT(windows::Form& screen)
{
    screen.refresh();
    const windows::InputPause pause; // drops the keys that wait
    QCoreApplication::processEvents();
}

void VELICINA()
{
    if (const QWidget* window = windows::Form::top())
        boxes::C_PORUKA(u"%1 x %2"_s.arg(window->width()).arg(window->height()));
}

QString SALDO(const tables::Row&)
{
    return {};
}

void ENTER()
{
    QWidget* window = windows::Form::top();
    QWidget* focus = window && window->focusWidget() ? window->focusWidget() : window;
    if (!focus)
        return;
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease})
        QCoreApplication::postEvent(focus, new QKeyEvent(type, Qt::Key_Return, Qt::NoModifier));
}

} // namespace account_window
