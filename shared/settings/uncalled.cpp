#include "shared/settings/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/settings/choice_window.h"
#include "shared/settings/settings.h"

namespace settings {

namespace {

void HELPPRIKAZ1()
{
    boxes::C__PROCITAJ(u"\r\n"_s, u"Help"_s, {}, u"H"_s, u"B"_s);
}

} // namespace

void PROTOCOLBROJ_()
{
    const QString text = u"Manually enter number of protocol for object "_s;
    const auto chosen = choose(
        {.title = u"Protocol for object"_s, .choices = {{"1", text + "ON"}, {"0", text + "OFF"}}, .help = HELPPRIKAZ1},
        askProtocolNumber.get() ? u"1"_s : u"0"_s);
    if (chosen)
        setOrReport(askProtocolNumber, *chosen == u"1");
}

} // namespace settings
