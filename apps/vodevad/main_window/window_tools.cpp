#include "apps/vodevad/main_window/window_tools.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "shared/session/location_dialog.h"

namespace main_window {

void OBNOVA(Desk& desk, windows::Form& screen)
{
    desk.form.refresh();
    screen.refresh();
}

void SIZE_WINDOW(const QWidget& window)
{
    const auto sizeOf = [](const QWidget& of) {
        return QStringLiteral("%1 %2\r").arg(of.width(), 10).arg(of.height(), 10);
    };
    const QWidget* top = windows::Form::top();
    boxes::confirmation(sizeOf(top ? *top : window) + sizeOf(window) + ' ', QStringLiteral("WinSize"));
}

void FAJLSERVERDLL(Desk& desk)
{
    // The file only marks such an installation: nothing of it is run.
    if (files::exists(QStringLiteral("KALDERIXS.DLL")))
        session::LOKACIJA_PROGRAMA_DATABASE(desk.session);
    else
        boxes::C_GRESKA(QStringLiteral("Nema fajla KALDERIXS.DLL"), QStringLiteral("STOP"));
}

void NAPRAVICRTU()
{
    boxes::confirmation(QStringLiteral("ukinuto"), QStringLiteral("NAPRAVICRTU"));
}

} // namespace main_window
