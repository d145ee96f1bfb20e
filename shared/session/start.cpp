#include "shared/session/start.h"

#include "platform/access/access.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "shared/database/database.h"
#include "shared/session/database_address.h"
#include "shared/session/start_plan.h"

#include <QFileInfo>

#include <algorithm>

namespace session {
namespace {

using tables::Outcome;
using tables::Result;

const QStringList clientFiles = {
    QStringLiteral("adsloc32.dll"), QStringLiteral("adslocal.cfg"), QStringLiteral("ace32.dll"),
    QStringLiteral("axcws32.dll"),  QStringLiteral("ansi.chr"),     QStringLiteral("extend.chr"),
    QStringLiteral("ads.ini"),
};

QString firmsFolder()
{
    return files::native(QStringLiteral("FIRME"));
}

FolderFacts readProgramFolder()
{
    FolderFacts facts;
    facts.ADS = files::exists(QStringLiteral("ADS"));
    facts.ADSNO = files::exists(QStringLiteral("ADSNO"));
    for (const QString& file : clientFiles)
        if (!files::exists(file))
            facts.missingClientFiles += files::native(file);
    const QStringList signsOfUse = {QStringLiteral("ADS"), QStringLiteral("KALDERIX.INI"), QStringLiteral("SOLVAR.INI"),
                                    QStringLiteral("DBF\\SERVER.DBF"), QStringLiteral("USERS.CFG")};
    facts.neverUsed = facts.missingClientFiles.size() == clientFiles.size()
        && std::ranges::none_of(signsOfUse, files::exists) && firmsIn(firmsFolder()).empty();
    return facts;
}

// Returns the path that could not be made; empty = all is there.
QString prepareProgramFolder(bool makeUsersFile)
{
    for (const char* folder : {"DBF", "TMP", "TXT", "HLP", "ZIP"})
        if (const QString name = QString::fromLatin1(folder); !files::makeFolder(name))
            return files::native(name);
    const QString usersFile = files::native(QStringLiteral("USERS.CFG"));
    const bool isThere = !makeUsersFile || users::Store(usersFile).createWithoutUsers()
        || files::exists(usersFile); // made meanwhile by another station that starts
    return isThere ? QString() : usersFile;
}

Result openDatabase(const DataPlan& plan)
{
    if (!QFileInfo(plan.data.folder).isDir()) {
        if (!plan.mayMake)
            return Outcome::Missing;
        if (!files::makeFolder(plan.data.folder))
            return {Outcome::Failed, plan.data.folder};
        (void)listFirm(plan.data, true); // the list only helps people to choose; the database is found without it
    }
    return database::XX__INIT(plan.data.folder);
}

enum class NoDatabase { Closed, TryAgain, ChooseLocation, End };

NoDatabase askWithoutDatabase(const QString& folder, const Result& why)
{
    const bool missing = why == Outcome::Missing;
    QStringList lines = {missing ? QStringLiteral("Database not found - Baza podataka nije nađena:")
                                 : QStringLiteral("Database cannot be opened - Baza podataka ne može da se otvori:"),
                         folder.isEmpty() ? files::native(QStringLiteral("DBF\\SERVER.DBF")) : folder};
    lines += missing ? QStringList{QString(), QStringLiteral("Connect the drive or the network and try again."),
                                   QStringLiteral("Priključite disk ili mrežu i pokušajte ponovo.")}
                     : QStringList{why.detail()};
    return NoDatabase(boxes::ALERTBOX({.text = lines.join(u';'),
                                       .buttons = QStringList{QStringLiteral(" Try again - Ponovo "),
                                                              QStringLiteral(" Location - Lokacija "),
                                                              QStringLiteral(" Exit - Kraj ")},
                                       .icon = 13,
                                       .title = QStringLiteral("Database - Baza podataka"),
                                       .colour = QStringLiteral("R")}));
}

} // namespace

bool APPSYS(Session& session)
{
    const StartPlan plan = planStart(readProgramFolder());
    session.mode = plan.mode;
    if (!plan.missingFiles.isEmpty()) {
        const QStringList lines = {QStringLiteral("* Error:                 "),
                                   QStringLiteral("Database Engine ADSDBE not loaded!"),
                                   QStringLiteral("Nepotpun Client Engine i ALS Engine"),
                                   QStringLiteral("nedostaju fajlovi:"),
                                   QStringLiteral(" "),
                                   plan.missingFiles.join(u'\r'),
                                   QString(),
                                   QStringLiteral(" ")};
        boxes::confirmation(lines.join(u'\r'), QStringLiteral("ADS SERVER: Nedostaju programi za rad "));
        return false;
    }
    if (const QString refused = prepareProgramFolder(plan.makeUsersFile); !refused.isEmpty()) {
        boxes::C_GRESKA(refused, QStringLiteral("Folder programa nije za upis:"));
        return false;
    }
    return true;
}

bool DBESYS(Mode mode, const QStringList& served)
{
    QStringList loaded = {QStringLiteral("FOXDBE"), QStringLiteral("CDXDBE"), QStringLiteral("DBFDBE"),
                          QStringLiteral("NTXDBE")};
    if (mode == Mode::Server)
        loaded += QStringLiteral("ADSDBE");
    for (const QString& driver : loaded)
        if (!served.contains(driver)) {
            boxes::confirmation("Database Engine " + driver + " not loaded", QStringLiteral("STOP"));
            return false;
        }
    return true;
}

QString INIT3_USBSTART(Program program)
{
    StoredSession stored = readSessionRow();
    if (stored.result == Outcome::Missing)
        boxes::confirmation(QStringLiteral("formira se nova baza podataka programa"), QStringLiteral("Stop"));
    if (!stored.result || stored.address.isEmpty())
        return {};

    const Repointed now = repoint(stored.address, files::GDE_EXE(), files::exists);
    const bool moved = !now.formerDrive.isEmpty();
    if (moved) {
        stored.data.folder = files::native(now.address);
        (void)storeSessionRow(stored.data); // held or read-only: the next step asks for the data when it misses them
    }
    const QString blockWithoutHeader = now.location.section(u';', 1);
    const bool isNetwork = DatabaseAddress(now.address).isNetwork();
    if (moved)
        boxes::C__PROCITAJ(program == Program::Main ? now.location : blockWithoutHeader, "Change drive " + now.formerDrive,
                           {}, QStringLiteral("H"), QStringLiteral("R"));
    else if (isNetwork && program == Program::Package)
        boxes::C__PROCITAJ(blockWithoutHeader, QStringLiteral("Work in network"), {}, QStringLiteral("H"),
                           QStringLiteral("B"));
    return now.location;
}

std::optional<DataFolder> __BAZA(const ChooseLocation& choose)
{
    std::optional<DataFolder> chosen;
    for (;;) {
        const StoredSession stored = readSessionRow();
        const bool isStored = stored.result && !stored.address.isEmpty();
        const DataPlan plan = chosen ? DataPlan{.data = *chosen}
                                     : planData(stored, isStored ? std::vector<Firm>() : firmsIn(firmsFolder()),
                                                files::GDE_EXE(), QDate::currentDate());
        const Result opened = openDatabase(plan);
        if (opened) {
            if (chosen || !isStored)
                CREATE_SERVER_UPIS(plan.data);
            return plan.data;
        }
        switch (askWithoutDatabase(plan.data.folder, opened)) {
        case NoDatabase::TryAgain:
            break;
        case NoDatabase::ChooseLocation:
            if (const std::optional<DataFolder> other = choose())
                chosen = other;
            break;
        default:
            return {};
        }
    }
}

std::optional<Session> MAIN(const QStringList& arguments, const ChooseLocation& choose, Program program)
{
    Session session;
    if (!APPSYS(session) || !DBESYS(session.mode))
        return {};
    session.location = INIT3_USBSTART(program);
    const QString expected = readSessionRow().data.folder;
    const std::optional<DataFolder> data = __BAZA(choose);
    if (!data)
        return {};
    session.data = *data;
    if (!session.location.isEmpty() && data->folder != expected)
        session.location = repoint(data->folder, files::GDE_EXE(), files::exists).location;
    if (arguments.size() > 0)
        session.start.PAR_IZMENA = arguments[0];
    if (arguments.size() > 1)
        session.start.PAR_TIP = arguments[1];
    return session;
}

} // namespace session
