#include "apps/vodevad/tree/account_scope.h"

#include "shared/settings/choice_window.h"
#include "shared/settings/settings.h"

namespace tree {
namespace {

const QString title = u"Account Full or Firm"_s;

void HELPPRIKAZ()
{
    boxes::C__PROCITAJ(u"Show full account unit\r\n"
                       "displays full account unit containing items posting counters\r\n"
                       "for all companies in which the unit is operating.\r\n"
                       "\r\n"
                       "Show account unit company\r\n"
                       "displayed portion account unit includes posting items counters\r\n"
                       "only the company in which the unit is currently located.\r\n"
                       "\r\n"
                       "Show full account unit\r\n"
                       "prikazuje se pun račun aparata koji sadrži stavke knjiženja brojača\r\n"
                       "za sve firme u kojima je aparat radio.\r\n"
                       "\r\n"
                       "Show account unit company\r\n"
                       "prikazuje se deo računa aparata koji sadrži stavke knjiženja brojača\r\n"
                       "samo za firmu u kojoj se aparat trenutno nalazi.\r\n"_s,
                       title, {}, u"H"_s, u"B"_s);
}

} // namespace

void RACUN_FULL_FIRM()
{
    const auto chosen =
        settings::choose({.title = title,
                          .choices = {{u"0"_s, u"Show full account unit"_s}, {u"1"_s, u"Show account unit company"_s}},
                          .help = HELPPRIKAZ},
                         QString::number(settings::accountScope.get()));
    if (chosen)
        settings::setOrReport(settings::accountScope, chosen->toLongLong());
}

} // namespace tree
