#include "shared/session/start.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/database.h"
#include "shared/database/refusal.h"
#include "shared/session/database_address.h"
#include "shared/session/start_plan.h"
#include "shared/settings/settings.h"

#include <QFileInfo>

#include <algorithm>

namespace session {
namespace {

using tables::Outcome;
using tables::Result;

const QStringList clientFiles = {
    u"adsloc32.dll"_s, u"adslocal.cfg"_s, u"ace32.dll"_s, u"axcws32.dll"_s,
    u"ansi.chr"_s,     u"extend.chr"_s,   u"ads.ini"_s,
};

QString firmsFolder()
{
    return files::native(u"FIRME"_s);
}

FolderFacts readProgramFolder()
{
    FolderFacts facts;
    facts.ADS = files::exists(u"ADS"_s);
    facts.ADSNO = files::exists(u"ADSNO"_s);
    for (const QString& file : clientFiles)
        if (!files::exists(file))
            facts.missingClientFiles += files::native(file);
    const QStringList signsOfUse = {u"ADS"_s, u"KALDERIX.INI"_s, u"SOLVAR.INI"_s, u"DBF\\SERVER.DBF"_s, u"USERS.CFG"_s};
    facts.neverUsed = facts.missingClientFiles.size() == clientFiles.size()
                      && std::ranges::none_of(signsOfUse, files::exists) && firmsIn(firmsFolder()).empty();
    return facts;
}

// Returns the path that could not be made or used; empty = all is there.
QString prepareProgramFolder(bool makeUsersFile)
{
    // There its packages would lie among those that are on their way, and be taken for such.
    if (const QString drive = files::native(u"C:\\"_s); QFileInfo(drive) == QFileInfo(files::GDE_EXE()))
        return drive;
    for (const char* folder : {"DBF", "TMP", "TXT", "HLP", "ZIP"})
        if (const QString name = QString::fromLatin1(folder); !files::makeFolder(name))
            return files::native(name);
    const QString usersFile = files::native(u"USERS.CFG"_s);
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
        (void)listFirm(plan.data,
                       Listed::Firm); // the list only helps people to choose; the database is found without it
    }
    return database::XX__INIT(plan.data.folder);
}

enum class NoDatabase { Closed, TryAgain, ChooseLocation, End };

NoDatabase askWithoutDatabase(const QString& folder, const Result& why)
{
    QStringList lines = {u"Database cannot be opened - Baza podataka ne može da se otvori:"_s, folder, why.detail()};
    if (folder.isEmpty())
        lines = {u"The note of where the database lies is damaged or cannot be read:"_s,
                 u"Zapis o tome gde je baza podataka je oštećen ili ne može da se čita:"_s,
                 why.detail(),
                 QString(),
                 u"Press Location, choose the firm and year, then press Use."_s,
                 u"Pritisnite Lokacija, izaberite firmu i godinu, pa pritisnite Koristi."_s};
    else if (why == Outcome::Missing)
        lines = database::databaseNotFound(folder);
    return NoDatabase(boxes::ALERTBOX(
        {.text = lines.join(u';'),
         .buttons = QStringList{u" Try again - Ponovo "_s, u" Location - Lokacija "_s, u" Exit - Kraj "_s},
         .icon = boxes::icons::error,
         .title = u"Database - Baza podataka"_s,
         .colour = u"R"_s}));
}

} // namespace

bool APPSYS(Session& session)
{
    const StartPlan plan = planStart(readProgramFolder());
    session.mode = plan.mode;
    if (!plan.missingFiles.isEmpty()) {
        const QStringList lines = {u"* Error:                 "_s,
                                   u"Database Engine ADSDBE not loaded!"_s,
                                   u"Nepotpun Client Engine i ALS Engine"_s,
                                   u"nedostaju fajlovi:"_s,
                                   u" "_s,
                                   plan.missingFiles.join(u'\r'),
                                   QString(),
                                   u" "_s};
        boxes::confirmation(lines.join(u'\r'), u"ADS SERVER: Nedostaju programi za rad "_s);
        return false;
    }
    if (const QString refused = prepareProgramFolder(plan.makeUsersFile); !refused.isEmpty()) {
        boxes::C_GRESKA(refused
                            + u"; ;U folder programa ne može da se upisuje. Kopirajte ga tamo gde smete da upisujete,;"
                              "na primer u C:\\VODEVAD, a ne u C:\\Program Files.; ;"
                              "Nothing can be written in the program folder. Copy it to where you may write,;"
                              "such as C:\\VODEVAD, and not into C:\\Program Files."_s,
                        u"Folder programa nije za upis - Program folder is read-only"_s);
        return false;
    }
    if (!files::exists(settings::SOLVAR_INI.toString())) // an office that works already keeps the forms that it has
        (void)settings::printProtocolForms.set(true);
    return true;
}

bool DBESYS(Mode mode, const QStringList& served)
{
    QStringList loaded = {u"FOXDBE"_s, u"CDXDBE"_s, u"DBFDBE"_s, u"NTXDBE"_s};
    if (mode == Mode::Server)
        loaded += u"ADSDBE"_s;
    for (const QString& driver : loaded)
        if (!served.contains(driver)) {
            boxes::confirmation("Database Engine " + driver + " not loaded", u"STOP"_s);
            return false;
        }
    return true;
}

QString INIT3_USBSTART(Program program)
{
    StoredSession stored = readSessionRow();
    if (stored.result == Outcome::Missing)
        boxes::confirmation(u"formira se nova baza podataka programa"_s, u"Stop"_s);
    if (!stored.result || stored.address.isEmpty())
        return {};

    const QString here = files::GDE_EXE();
    const bool hasMoved = DatabaseAddress(stored.formerProgram).text() != DatabaseAddress(here).text();
    const DatabaseAddress address(stored.address);
    const bool isCarried = hasMoved && !partBelow(here, address).isEmpty(); // with its data
    const QString location = locationText(address, here, isCarried);
    const QString text = program == Program::Main ? location : location.section(u';', 1);
    if (hasMoved) {
        stored.data.folder = stored.address;
        (void)storeSessionRow(stored.data); // held or read-only: the next start writes it
    }
    if (isCarried) {
        boxes::C__PROCITAJ(text, "Change drive " + driveOf(stored.formerProgram), {}, u"H"_s, u"R"_s);
    } else if (address.isNetwork() && program != Program::Main) {
        boxes::C__PROCITAJ(text, u"Work in network"_s, {}, u"H"_s, u"B"_s);
    }
    return location;
}

std::optional<DataFolder> __BAZA(const ChooseLocation& choose, Program program)
{
    std::optional<DataFolder> chosen;
    for (;;) {
        const StoredSession stored = readSessionRow();
        const bool isStored = stored.result && !stored.address.isEmpty();
        const DataPlan plan = chosen ? DataPlan{.data = *chosen}
                                     : planData(stored, isStored ? std::vector<Firm>() : firmsIn(firmsFolder()),
                                                files::GDE_EXE(), text::today());
        const Result opened = plan.data.folder.isEmpty() ? stored.result
                              : program == Program::Main ? openDatabase(plan)
                                                         : Result();
        if (opened) {
            if (chosen || !isStored) {
                DataFolder row = plan.data;
                if (!QFileInfo(row.folder).isDir())
                    row.folder.clear(); // the main program will make it
                CREATE_SERVER_UPIS(row);
            }
            return plan.data;
        }
        switch (askWithoutDatabase(plan.data.folder, opened)) {
        case NoDatabase::TryAgain: break;
        case NoDatabase::ChooseLocation:
            if (users::currentUser().number == 0 && !users::XLOGIN_KALDERIX()) // the dialog leads to all firms' data
                return {};
            if (const std::optional<DataFolder> other = choose(plan.data))
                chosen = other;
            break;
        default: return {};
        }
    }
}

std::optional<Session> MAIN(const QStringList& arguments, const ChooseLocation& choose, Program program)
{
    Session session{.program = program};
    if (!APPSYS(session) || !DBESYS(session.mode))
        return {};
    session.location = INIT3_USBSTART(program);
    const QString expected = readSessionRow().data.folder;
    const std::optional<DataFolder> data = __BAZA(choose, program);
    if (!data) {
        if (users::currentUser().number != 0)
            users::XLOGOUT_KALDERIX();
        return {};
    }
    session.data = *data;
    session.user = users::currentUser();
    if (!session.location.isEmpty() && data->folder != expected)
        session.location = locationText(DatabaseAddress(data->folder), files::GDE_EXE());
    if (arguments.size() > 0)
        session.start.PAR_IZMENA = arguments[0];
    if (arguments.size() > 1)
        session.start.PAR_TIP = arguments[1];
    return session;
}

} // namespace session
