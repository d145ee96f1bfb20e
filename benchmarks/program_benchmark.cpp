// Measures what people wait for with 5,000 machines and 500,000 account items: the start of the program, the list of
// machines, and the maintenance that rewrites whole tables.
#include "apps/vodevad/maintenance/company_numbers.h"
#include "apps/vodevad/register/register_list.h"
#include "benchmarks/benchmark.h"
#include "platform/tables/maintenance.h"
#include "platform/users/access.h"
#include "shared/database/layouts.h"
#include "shared/session/session_row.h"

#include <QCoreApplication>

using namespace database;

namespace {

// From the start command until the main window has nothing left to do.
double startProgram()
{
    QProcess program;
    const double time = timeToIdle(program, u"VODEVAD"_s);
    // The title pictures are loaded with the main window: a box on the way there would have kept them out.
    QFile maps(u"/proc/%1/maps"_s.arg(program.processId()));
    must(maps.open(QIODevice::ReadOnly) && maps.readAll().contains("SOLVARLOGO"),
         "VODEVAD did not come to its main window");
    program.terminate();
    must(program.waitForFinished() && program.exitCode() == 0, "VODEVAD did not end well");
    return time;
}

double openList(const session::Session& session)
{
    return timeToOpen([&] { register_list::UNIT_SPISAK(session, false, Records::Live); });
}

} // namespace

void measure(const QDir& folder)
{

    session::Session session;
    session.data = {.folder = makeFirm(folder), .firm = u"01"_s, .year = u"2026"_s};
    QFile marker(folder.filePath(u"ADSNO"_s));
    const QString pictures = u"/SOLVARLOGO.so"_s;
    must(
        marker.open(QIODevice::WriteOnly)
            && QFile::copy(QCoreApplication::applicationDirPath() + u"/../suite"_s + pictures, folder.path() + pictures)
            && folder.mkpath(u"DBF"_s) && users::Store().createWithoutUsers() && session::storeSessionRow(session.data),
        "the program folder could not be made");

    tell("start to usable main window", median(20, startProgram), 500);
    tell("open the list of machines", median(20, [&] { return openList(session); }), 200);

    const QString& firm = session.data.folder;
    const double copy = timeToRewrite(firm, {&APS, &APT, &APSI, &APTI});
    tell("new company numbers everywhere",
         medianTime(3, [&] { must(bool(maintenance::renumberCompanies(firm)), "renumbering failed"); }), 3 * copy);

    const double copyOfItems = timeToRewrite(firm, {&APT});
    const TableLayout older{APT.file, APT.fields.first(APT.fields.size() - 1), APT.indexes}; // lacks the last field
    const auto change = [&] {
        must(bool(tables::changeStructure(firm, older)), "structure change failed");
        return timed([&] { must(bool(tables::changeStructure(firm, APT)), "structure change failed"); });
    };
    tell("structure change of the accounts", median(3, change), 3 * copyOfItems);
}
