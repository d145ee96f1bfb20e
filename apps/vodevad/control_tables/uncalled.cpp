#include "apps/vodevad/control_tables/uncalled.h"

#include "platform/boxes/boxes.h"

namespace control_tables {

void REKONSTRUKCIJABROWSERA(tables::Table& table, Kind kind)
{
    const QString what = u"Rekonstrukcija podataka"_s;
    const QString ofWhat = u"Registra ili Šifarnika"_s;
    if (!boxes::F_ND(what, ofWhat))
        return;
    table = {};
    table = START_VODEVAD_DBF(kind);
    if (table)
        boxes::C_PROCITAJ(what + u'\r' + ofWhat, u"GOTOVO"_s);
}

} // namespace control_tables
