#include "shared/session/database_status.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace session {
namespace {

// The share of the computer that serves the files to the others.
const QString serverFirms = u"\\\\SERVER\\KALDERIX\\FIRME"_s;

const QString localLevels[] = {u"LOC • Lokalna Baza Podataka nije nađena"_s,
                               u"LOC • Lokalna Baza Podataka nije aktivna"_s,
                               u"LOC • LOKALNA Baza Podataka je Radna Baza Podataka"_s};
const QString serverLevels[] = {u"ADS • Server Baza Podataka nije nađena"_s,
                                u"ADS • Server Baza Podataka nije aktivna"_s,
                                u"ADS • SERVER Baza Podataka je Radna Baza Podataka"_s};

DatabaseStatus::Level levelOf(const QString& firms, const DataFolder& data)
{
    const QString folder = files::native(firms);
    if (data.folder.contains(folder))
        return DatabaseStatus::Working;
    return QFileInfo(folder).isDir() ? DatabaseStatus::NotActive : DatabaseStatus::NotFound;
}

} // namespace

QString levelText(Mode database, DatabaseStatus::Level level)
{
    return (database == Mode::Server ? serverLevels : localLevels)[level];
}

void showStatus(Mode working, const QStringList& lines)
{
    const bool server = working == Mode::Server;
    boxes::ALERTBOX({.text = lines.join(u';'),
                     .buttons = QStringList{u"   OK   "_s},
                     .icon = boxes::icons::database,
                     .title = server ? u"ADS SERVER • RADNA BAZA PODATAKA"_s : u"LOC LOKALNA • RADNA BAZA PODATAKA"_s,
                     .colour = server ? u"R"_s : u"B"_s});
}

DatabaseStatus XSTATUS_BAZE_PODATAKA(const DataFolder& data)
{
    DatabaseStatus status{.localText = u"LOC • LOKALNA Baza Podataka je isključena"_s,
                          .serverText = u"ADS • SERVER Baza Podataka je isključena "_s};
    if (files::exists(u"ADS"_s)) {
        status.server = levelOf(serverFirms, data);
        status.serverText = serverLevels[status.server];
        status.serverPicture = status.server == DatabaseStatus::Working ? 1059 : 1058;
    } else {
        status.local = levelOf(u"FIRME"_s, data);
        status.localText = localLevels[status.local];
        status.localPicture = status.local == DatabaseStatus::Working ? 1057 : 1056;
    }
    return status;
}

void __DATABASE__STATUS(const DataFolder& data)
{
    const DatabaseStatus status = XSTATUS_BAZE_PODATAKA(data);
    if (status.server == DatabaseStatus::Working)
        showStatus(Mode::Server, {u"Status SERVER baze podataka:"_s, status.serverText, QString(),
                                  u"Status LOKALNE  baza podataka:"_s, status.localText, QString(),
                                  u"Baza podataka sa kojom Program radi nalazi se u računaru"_s,
                                  u"Serveru i Program joj pristupa preko LAN (računarske mreže)"_s,
                                  u"posredstvom serverskog programa ( ADS ili ALS servera )"_s,
                                  u"Računar Server je jedan od računara u mreži kome pristupaju"_s,
                                  u"ostali računari Klijenti u mreži i koriste istu bazu podataka."_s});
    else
        showStatus(Mode::Local,
                   {u"Status LOKALNE baze podataka:"_s, status.localText, QString(), u"Status SERVER  baza podataka:"_s,
                    status.serverText, QString(), u"Baza podataka sa kojom Program radi nalazi se u ovom"_s,
                    u"lokalnom računaru i Program joj pristupa direktno a ne"_s,
                    u"posredstvom serverskog programa (ADS ili ALS servera)"_s,
                    u"odnosno za pristup ne koristi LAN (računarsku mrežu)"_s});
}

void showMode(Mode mode)
{
    const QString text = mode == Mode::Server
                             ? u"Program radi sa ADS serverom\rThe program works with the ADS server"_s
                             : u"Program radi bez ADS servera\rThe program works without the ADS server"_s;
    boxes::C_PORUKA(text + "\r\rPromena načina rada: program DBTOGGLE\rTo change it: program DBTOGGLE",
                    u"ADS Server"_s);
}

} // namespace session
