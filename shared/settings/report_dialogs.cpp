#include "shared/settings/report_dialogs.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/settings/choice_window.h"
#include "shared/settings/settings.h"

namespace settings {
namespace {

void HELPPRIKAZ2()
{
    const QStringList lines = {
        u"From operations:"_s,
        u"UNITS COMPANY is obtained REPORT or PROTOCOL"_s,
        u"for the OBJECT (sala), the CITY and the COMPANY"_s,
        u"This document can be sorted by 8 different data."_s,
        u"This program sets the data at which the sorting will be done."_s,
        {},
        u"Iz operacije:"_s,
        u"UNITS COMPANY dobija se REPORT ili PROTOCOL"_s,
        u"za OBJEKAT (sala), MESTO i FIRMU"_s,
        u"Ova dokumenta mogu biti sortirana po 8 različitih podataka."_s,
        u"Ovaj program postavlja podatak po kome će se vršiti sortiranje."_s,
    };
    boxes::C__PROCITAJ(lines.join("\r\n") + "\r\n", u"Sort Report and Protocol list"_s, {}, u"H"_s, u"B"_s);
}

} // namespace

void SORTSPISAK()
{
    const auto chosen = choose({.title = u"Sort Report and Protocol"_s,
                                .choices = {{"1", u"Sort the list by :   TYPE OF CABINET"_s},
                                            {"2", u"Sort the list by :   TYPE OF COMPUTER"_s},
                                            {"3", u"Sort the list by :   TYPE OF SOFTWARE"_s},
                                            {"4", u"Sort the list by :   OBJECTS (sala)"_s},
                                            {"5", u"Sort the list by :   ID COMPANY"_s},
                                            {"6", u"Sort the list by :   MANUFACTURER"_s},
                                            {"7", u"Sort the list by :   GROUP UNIT"_s},
                                            {"8", u"Sort the list by :   CODE UNIT"_s}},
                                .help = HELPPRIKAZ2},
                               QString::number(reportSorting.get()));
    if (chosen)
        setOrReport(reportSorting, chosen->toLongLong());
}

} // namespace settings
