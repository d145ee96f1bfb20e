#include "shared/session/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/session/database_address.h"
#include "shared/session/database_status.h"
#include "shared/session/session_row.h"

#include <algorithm>

namespace session {

QString FI_SERVER_PARSIRAJ(const QString& part, const QString& text)
{
    const DatabaseAddress address(text);
    const QString base = address.baseFolder();
    const QString above = base.first(std::max<qsizetype>(0, std::max(base.lastIndexOf(u'\\'), base.lastIndexOf(u'/'))));
    const QString name = part.toUpper();
    const QString value = name == u"GODINA"     ? address.year()
                          : name == u"FIRMA"    ? address.firm()
                          : name == u"DIRFIRME" ? address.firmFolder()
                          : name == u"DIRFIRMI" ? address.firmsFolder()
                          : name == u"DIRBAZE"  ? base
                          : name == u"DIR"      ? above
                          : name == u"DRAJV"    ? above.first(qMin<qsizetype>(1, above.size()))
                                                : address.text();
    return text::upper(value);
}

QString FI_GODINA(const QString& address)
{
    return FI_SERVER_PARSIRAJ(u"GODINA"_s, address);
}

QString FI_FIRMA(const QString& address)
{
    return FI_SERVER_PARSIRAJ(u"FIRMA"_s, address);
}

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

void TEST__DATABASE__STATUS(int code)
{
    const QString local = code >= 1 && code <= 3 ? levelText(Mode::Local, DatabaseStatus::Level(code - 1))
                                                 : u"LOC • LOKALNA Baza Podataka"_s;
    const QString server = code >= 4 && code <= 6 ? levelText(Mode::Server, DatabaseStatus::Level(code - 4))
                                                  : u"ADS • SERVER Baza Podataka "_s;
    if (code == 6)
        showStatus(Mode::Server, {u"Status SERVER baze podataka:"_s, QString(), server, QString(),
                                  u"Status LOKALNE  baza podataka:"_s, QString(), local, QString()});
    else
        showStatus(Mode::Local,
                   {u"Status LOKALNE baze podataka:"_s, QString(), local, QString(), u"Status SERVER  baza podataka:"_s,
                    QString(), server, QString(), u"Baza podataka sa kojom program radi nalazi se"_s,
                    u"u ovom lokalnom računaru a program joj pristupa"_s,
                    u"direktno a ne preko ADS servera ili ALS servera"_s, u"odnosno preko TCPIP mrežnog protokola."_s});
}

std::optional<DataFolder> FI_SERVER_CITANJE()
{
    const StoredSession stored = readSessionRow();
    if (!sessionRowOkOrReport(stored.result, u"Oštećen fajl:"_s))
        return {};
    return stored.data;
}

} // namespace session
