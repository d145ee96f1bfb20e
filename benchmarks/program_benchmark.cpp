// Measures what people wait for with 5,000 machines and 500,000 account items: the start of the program, the list of
// machines, and the maintenance that rewrites whole tables. Ends with failure when something takes longer than it may.
#include "apps/vodevad/maintenance/company_numbers.h"
#include "apps/vodevad/register/register_list.h"
#include "benchmarks/window_time.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "samples/samples.h"
#include "shared/database/layouts.h"
#include "shared/session/session_row.h"

#include <QApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include <vector>

using namespace database;
using tables::Access;
using tables::Table;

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

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir temporary(u"/var/tmp/program-benchmark-XXXXXX"_s);
    qputenv("VODEVAD_FOLDER", temporary.path().toUtf8());
    const QApplication application(argc, argv);

    session::Session session;
    session.data = {.folder = temporary.filePath(u"FIRME/FIRMA-01/2026"_s), .firm = u"01"_s, .year = u"2026"_s};
    samples::fill(session.data.folder, {.companies = 40, .venues = 5, .machines = 5000, .readings = 100});
    QFile marker(temporary.filePath(u"ADSNO"_s));
    const QString pictures = u"/SOLVARLOGO.so"_s;
    must(marker.open(QIODevice::WriteOnly)
             && QFile::copy(QCoreApplication::applicationDirPath() + u"/../suite"_s + pictures,
                            temporary.path() + pictures)
             && QDir(temporary.path()).mkpath(u"DBF"_s) && users::Store().createWithoutUsers()
             && session::storeSessionRow(session.data),
         "the program folder could not be made");

    bool isSlow = tell("start to usable main window", median(20, startProgram), 500);
    isSlow |= tell("open the list of machines", median(20, [&] { return openList(session); }), 200);

    const QString& folder = session.data.folder;
    const auto copyOf = [&](std::vector<const TableLayout*> layouts) {
        return median(3, [&] {
            return timed([&] {
                for (const TableLayout* layout : layouts) {
                    Table table(folder, *layout, Access::Exclusive);
                    must(tables::rewrite(table, [](tables::Row&) { return true; }) && table.close(), "copying failed");
                }
            });
        });
    };
    const double copy = copyOf({&APS, &APT, &APSI, &APTI});
    isSlow |=
        tell("new company numbers everywhere",
             median(3,
                    [&] {
                        return timed([&] { must(bool(maintenance::renumberCompanies(folder)), "renumbering failed"); });
                    }),
             3 * copy);
    const double copyOfItems = copyOf({&APT});
    const TableLayout older{APT.file, APT.fields.first(APT.fields.size() - 1), APT.indexes}; // lacks the last field
    isSlow |= tell("structure change of the accounts",
                   median(3,
                          [&] {
                              must(bool(tables::changeStructure(folder, older)), "structure change failed");
                              return timed(
                                  [&] { must(bool(tables::changeStructure(folder, APT)), "structure change failed"); });
                          }),
                   3 * copyOfItems);
    return isSlow ? 1 : 0;
}
