#include "shared/session/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "shared/session/database_address.h"

namespace session {

void C__LISTAJ_FIRME_DBF(const DataFolder& data)
{
    const QString list = files::native(DatabaseAddress(data.folder).firmsFolder() + u"/FIRME.TXT"_s);
    const QStringList lines = {u"FIRME KLIJENTI AGENCIJE ZA KNJIGOVODSTVO"_s,
                               u"POPIS FIRMI I NJIHOVIH POSLOVNIH GODINA:"_s, list};
    if (!boxes::F_ND(lines.join(u'\r'), {}, u"?"_s, u"SPISAK FIRMI KLIJENATA AGENCIJE"_s))
        return;
    if (files::exists(list))
        boxes::LISTAJ(list);
    else
        boxes::C_GRESKA(list, u"Nije nađen fajl:"_s);
}

void TEST1(const QString& title, const DataFolder& data)
{
    const QByteArray computer = files::readWhole(u"server.net"_s).value_or(QByteArray());
    const QStringList lines = {u"Iz fajla server.net upisani naziv je: "_s,
                               text::decode(computer).trimmed(),
                               "formirana PUBLIC server_DRIVE  = " + DatabaseAddress(data.folder).baseFolder(),
                               "formirana PUBLIC klijent_DRIVE = " + files::GDE_EXE(),
                               u" "_s,
                               u"Iz __DB_PUT() adresa database je"_s,
                               data.folder};
    boxes::C__PROCITAJ(lines.join(u';'), "TEST | " + title);
}

} // namespace session
