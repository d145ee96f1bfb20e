#include "shared/session/database_status.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "shared/session/database_address.h"

#include <QFileInfo>

namespace session {
namespace {

// The share of the computer that serves the files to the others.
const QString serverFirms = QStringLiteral("\\\\SERVER\\KALDERIX\\FIRME");

const QString localLevels[] = {QStringLiteral("LOC • Lokalna Baza Podataka nije nađena"),
                               QStringLiteral("LOC • Lokalna Baza Podataka nije aktivna"),
                               QStringLiteral("LOC • LOKALNA Baza Podataka je Radna Baza Podataka")};
const QString serverLevels[] = {QStringLiteral("ADS • Server Baza Podataka nije nađena"),
                                QStringLiteral("ADS • Server Baza Podataka nije aktivna"),
                                QStringLiteral("ADS • SERVER Baza Podataka je Radna Baza Podataka")};

DatabaseStatus::Level levelOf(const QString& firms, const DataFolder& data)
{
    const QString folder = files::native(firms);
    if (data.folder.contains(folder))
        return DatabaseStatus::Working;
    return QFileInfo(folder).isDir() ? DatabaseStatus::NotActive : DatabaseStatus::NotFound;
}

void show(bool server, const QStringList& lines)
{
    boxes::ALERTBOX({.text = lines.join(u';'),
                     .buttons = QStringList{QStringLiteral("   OK   ")},
                     .icon = 5,
                     .title = server ? QStringLiteral("ADS SERVER • RADNA BAZA PODATAKA")
                                     : QStringLiteral("LOC LOKALNA • RADNA BAZA PODATAKA"),
                     .colour = server ? QStringLiteral("R") : QStringLiteral("B")});
}

} // namespace

DatabaseStatus XSTATUS_BAZE_PODATAKA(const DataFolder& data)
{
    DatabaseStatus status{.localText = QStringLiteral("LOC • LOKALNA Baza Podataka je isključena"),
                          .serverText = QStringLiteral("ADS • SERVER Baza Podataka je isključena ")};
    if (files::exists(QStringLiteral("ADS"))) {
        status.server = levelOf(serverFirms, data);
        status.serverText = serverLevels[status.server];
        status.serverPicture = status.server == DatabaseStatus::Working ? 1059 : 1058;
    } else {
        status.local = levelOf(QStringLiteral("FIRME"), data);
        status.localText = localLevels[status.local];
        status.localPicture = status.local == DatabaseStatus::Working ? 1057 : 1056;
    }
    return status;
}

void __DATABASE__STATUS(const DataFolder& data)
{
    const DatabaseStatus status = XSTATUS_BAZE_PODATAKA(data);
    if (status.server == DatabaseStatus::Working)
        show(true, {QStringLiteral("Status SERVER baze podataka:"), status.serverText, QString(),
                    QStringLiteral("Status LOKALNE  baza podataka:"), status.localText, QString(),
                    QStringLiteral("Baza podataka sa kojom Program radi nalazi se u računaru"),
                    QStringLiteral("Serveru i Program joj pristupa preko LAN (računarske mreže)"),
                    QStringLiteral("posredstvom serverskog programa ( ADS ili ALS servera )"),
                    QStringLiteral("Računar Server je jedan od računara u mreži kome pristupaju"),
                    QStringLiteral("ostali računari Klijenti u mreži i koriste istu bazu podataka.")});
    else
        show(false, {QStringLiteral("Status LOKALNE baze podataka:"), status.localText, QString(),
                     QStringLiteral("Status SERVER  baza podataka:"), status.serverText, QString(),
                     QStringLiteral("Baza podataka sa kojom Program radi nalazi se u ovom"),
                     QStringLiteral("lokalnom računaru i Program joj pristupa direktno a ne"),
                     QStringLiteral("posredstvom serverskog programa (ADS ili ALS servera)"),
                     QStringLiteral("odnosno za pristup ne koristi LAN (računarsku mrežu)")});
}

void TEST__DATABASE__STATUS(int code)
{
    const QString local = code >= 1 && code <= 3 ? localLevels[code - 1] : QStringLiteral("LOC • LOKALNA Baza Podataka");
    const QString server =
        code >= 4 && code <= 6 ? serverLevels[code - 4] : QStringLiteral("ADS • SERVER Baza Podataka ");
    if (code == 6)
        show(true, {QStringLiteral("Status SERVER baze podataka:"), QString(), server, QString(),
                    QStringLiteral("Status LOKALNE  baza podataka:"), QString(), local, QString()});
    else
        show(false, {QStringLiteral("Status LOKALNE baze podataka:"), QString(), local, QString(),
                     QStringLiteral("Status SERVER  baza podataka:"), QString(), server, QString(),
                     QStringLiteral("Baza podataka sa kojom program radi nalazi se"),
                     QStringLiteral("u ovom lokalnom računaru a program joj pristupa"),
                     QStringLiteral("direktno a ne preko ADS servera ili ALS servera"),
                     QStringLiteral("odnosno preko TCPIP mrežnog protokola.")});
}

void C__LISTAJ_FIRME_DBF(const DataFolder& data)
{
    const QString list = files::native(DatabaseAddress(data.folder).firmsFolder() + QStringLiteral("/FIRME.TXT"));
    const QStringList lines = {QStringLiteral("FIRME KLIJENTI AGENCIJE ZA KNJIGOVODSTVO"),
                               QStringLiteral("POPIS FIRMI I NJIHOVIH POSLOVNIH GODINA:"), list};
    if (!boxes::F_ND(lines.join(u'\r'), {}, QStringLiteral("?"), QStringLiteral("SPISAK FIRMI KLIJENATA AGENCIJE")))
        return;
    if (files::exists(list))
        boxes::LISTAJ(list);
    else
        boxes::C_GRESKA(list, QStringLiteral("Nije nađen fajl:"));
}

void TEST1(const QString& title, const DataFolder& data)
{
    const QByteArray computer = files::readWhole(QStringLiteral("server.net")).value_or(QByteArray());
    const QStringList lines = {QStringLiteral("Iz fajla server.net upisani naziv je: "),
                               text::decode(computer).trimmed(),
                               "formirana PUBLIC server_DRIVE  = " + DatabaseAddress(data.folder).baseFolder(),
                               "formirana PUBLIC klijent_DRIVE = " + files::GDE_EXE(),
                               QStringLiteral(" "),
                               QStringLiteral("Iz __DB_PUT() adresa database je"),
                               data.folder};
    boxes::C__PROCITAJ(lines.join(u';'), "TEST | " + title);
}

} // namespace session
