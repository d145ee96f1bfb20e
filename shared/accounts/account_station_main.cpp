// account_station FOLDER MACHINE SEED [CHANGES]: takes the account, edits it (not with seed 0), says so, waits for a
// line and stores it back. With CHANGES the process ends when it has written that often.
#include "shared/accounts/account_station.h"

#include <QCoreApplication>

#include <cstdio>

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    if (arguments.size() < 4)
        return 2;
    std::optional<station::BreakingDisk> disk;
    if (arguments.size() > 4)
        disk.emplace(arguments[4].toInt(), station::BreakingDisk::EndsProcess);
    accounts::AccountWorkCopy account({.folder = arguments[1], .machine = arguments[2]});
    std::mt19937 random(arguments[3].toUInt());
    if (!account.answer())
        return 3;
    if (arguments[3] != u"0")
        station::editAtRandom(account, random, station::Counters);
    std::puts("taken");
    std::fflush(stdout);
    (void)std::getchar();

    accounts::ArchiveAnswer answer;
    do
        answer = account.VRATI_RACUN_U_ARHIVU();
    while (answer.kind == accounts::ArchiveAnswer::TableBusy || answer.kind == accounts::ArchiveAnswer::RowBusy);
    return answer ? 0 : 4;
}
