#include "apps/vodevad/period_reports/uncalled.h"

#include "shared/settings/choice_window.h"
#include "shared/settings/settings.h"

namespace period_reports {
namespace {

void HELPPRIKAZ1()
{
    boxes::C__PROCITAJ(u"Print all items from account unit\r\n"
                       "displays full account unit which contains all items posted.\r\n"
                       "\r\n"
                       "Print specify period of account unit\r\n"
                       "displayed portion Account unit includes posting items\r\n"
                       "belonging to a given period of date1 to date2\r\n"
                       "\r\n"
                       "Print specify billing month of account unit\r\n"
                       "displayed portion Account unit includes posting items\r\n"
                       "belonging to a given accounting month 1-12 months\r\n"
                       "\r\n"
                       "\r\n"
                       "Print all items from account unit\r\n"
                       "prikazuje se pun račun aparata koji sadrži sve stavke knjiženja.\r\n"
                       "\r\n"
                       "Print specify period of account unit\r\n"
                       "prikazuje se deo računa aparata koji sadrži stavke knjiženja\r\n"
                       "koje pripadaju zadatom periodu od datuma1 do datuma2\r\n"
                       "\r\n"
                       "Print specify billing month of account unit\r\n"
                       "prikazuje se deo računa aparata koji sadrži stavke knjiženja\r\n"
                       "koje pripadaju zadatom obračunskom mesecu od 1 do 12 meseci\r\n"_s,
                       u"Account All or Period or Bill"_s, {}, u"H"_s, u"B"_s);
}

} // namespace

void RACUN_ALL_PERIOD_BILL()
{
    const auto chosen = settings::choose(
        {.title = u"Show account unit"_s,
         .choices = {{u"0"_s, u"Print all items from account unit"_s,
                      u" Print all items from account unit ; Štampaj sve stavke iz računa aparata "_s},
                     {u"1"_s, u"Print specify period of account unit"_s,
                      u" Print specify period of account unit ; Štampaj zadati period iz računa aparata "_s},
                     {u"2"_s, u"Print specify billing month of account unit"_s,
                      u" Print specify billing month of account unit ; Štampaj zadati obračunski mesec iz računa "
                      "aparata "_s}},
         .help = HELPPRIKAZ1},
        QString::number(settings::periodKind.get()));
    if (chosen)
        settings::setOrReport(settings::periodKind, chosen->toLongLong());
}

} // namespace period_reports
