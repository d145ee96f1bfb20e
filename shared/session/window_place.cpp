#include "shared/session/window_place.h"

#include "shared/settings/settings.h"

#include <QGuiApplication>
#include <QScreen>

namespace session {

WindowPlace APP_WIN_POZICIJA_VELICINA()
{
    const QScreen* screen = QGuiApplication::primaryScreen();
    const bool small = settings::windowSize.get() == 1;
    return mainWindowPlace(small, screen->size(), screen->availableGeometry());
}

QPoint CENTERPOS(QSize window, QSize area)
{
    return {(area.width() - window.width()) / 2, (area.height() - window.height()) / 2};
}

WindowPlace mainWindowPlace(bool small, QSize desktop, QRect workArea)
{
    if (!small)
        return {workArea.width(), workArea.height(), workArea.left(),
                desktop.height() - workArea.top() - workArea.height()};
    const QSize size(1024, 768);
    const QPoint place = CENTERPOS(size, desktop);
    return {size.width(), size.height(), place.x(), place.y()};
}

} // namespace session
