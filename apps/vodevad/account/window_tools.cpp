#include "apps/vodevad/account/window_tools.h"

#include "platform/boxes/boxes.h"
#include "platform/windows/modal/modal.h"

#include <QCoreApplication>
#include <QKeyEvent>

namespace account {

void POSLEEDIT(windows::Form& screen)
{
    screen.refresh();
    windows::discardWaitingKeys();
}

void VELICINA()
{
    if (const QWidget* window = windows::Form::top())
        boxes::C_PORUKA(QStringLiteral("%1 x %2").arg(window->width()).arg(window->height()));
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

} // namespace account
