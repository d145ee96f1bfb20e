#include "apps/vodevad/main_window/uncalled.h"

#include "apps/vodevad/main_window/menu_actions.h"
#include "apps/vodevad/main_window/texts.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/session/location_dialog.h"

namespace main_window {

void OBNOVA(Desk& desk, windows::Form& screen)
{
    desk.form.refresh();
    screen.refresh();
}

void SIZE_WINDOW(const QWidget& window)
{
    const auto sizeOf = [](const QWidget& of) { return u"%1 %2\r"_s.arg(of.width(), 10).arg(of.height(), 10); };
    const QWidget* top = windows::Form::top();
    boxes::confirmation(sizeOf(top ? *top : window) + sizeOf(window) + ' ', u"WinSize"_s);
}

void FAJLSERVERDLL(Desk& desk)
{
    // The file only marks such an installation: nothing of it is run.
    if (files::exists(u"KALDERIXS.DLL"_s))
        session::LOKACIJA_PROGRAMA_DATABASE(desk.session);
    else
        boxes::C_GRESKA(u"Nema fajla KALDERIXS.DLL"_s, u"STOP"_s);
}

void NAPRAVICRTU()
{
    boxes::confirmation(u"ukinuto"_s, u"NAPRAVICRTU"_s);
}

void C_OBJEKTI_EXE() {}

void GLAVNI_DISPLAY_OBJEKTA() {}

void PPP(const windows::Item&) {}

void KRAJ(Desk& desk)
{
    desk.close();
}

void APPEARANCE(Desk& desk)
{
    XPMANIFEST(desk);
}

void RESTART(Desk& desk)
{
    boxes::confirmation(u"RESTART APLIKACIJE"_s, u"OK"_s);
    desk.restart();
}

void ARHIVIRANJE_PODATAKA(Desk&)
{
    boxes::C_PORUKA(onRequest, u"Data archiving"_s);
}

void NIL1(Desk&)
{
    boxes::C__PROCITAJ(madeOnRequest.toString(), u"The program is not defined"_s, boxes::icons::stop, u"H"_s, u"R"_s);
}

} // namespace main_window
