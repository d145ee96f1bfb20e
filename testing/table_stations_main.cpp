// Kills stations at their work: build/testing/table_stations [KILLS = 5000] [SEED = 1] ends with 0 if nothing
// broke. For each kill the power of another station goes, on a disk in memory.
#include "platform/text/literals.h"
#include "testing/table_stations.h"

#include <QCoreApplication>
#include <QTemporaryDir>

#include <cstdio>

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    if (arguments.value(1) == u"work"_s)
        stations::work(arguments.value(2), arguments.value(3).toUInt());
    if (arguments.value(1) == u"work-without-pause"_s)
        stations::workWithoutPause(arguments.value(2));

    const int kills = arguments.value(1, u"5000"_s).toInt();
    const unsigned first = arguments.value(2, u"1"_s).toUInt();
    constexpr int Round = 100;
    for (int done = 0; done < kills; done += Round) {
        const QTemporaryDir folder;
        stations::makeFolder(folder.path());
        const int round = std::min(Round, kills - done);
        const unsigned seed = first + unsigned(done / Round);
        std::string wrong = stations::cutPower(round, seed);
        if (wrong.empty())
            wrong = stations::killStations(application.applicationFilePath(), folder.path(), round, seed);
        if (!wrong.empty()) {
            std::fprintf(stderr, "%s\n", wrong.c_str());
            return 1;
        }
        std::printf("%d kills\n", std::min(done + Round, kills));
        std::fflush(stdout);
    }
    return 0;
}
