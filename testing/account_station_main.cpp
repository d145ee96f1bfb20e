// account_station FOLDER MACHINE SEED: takes the account, edits it, says so, waits for a line and stores it back.
#include "testing/account_station.h"

#include <QCoreApplication>

#include <cstdio>

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    if (arguments.size() < 4)
        return 2;
    accounts::AccountWorkCopy account({.folder = arguments[1], .machine = arguments[2]});
    std::mt19937 random(arguments[3].toUInt());
    if (!account.answer())
        return 3;
    station::editAtRandom(account, random);
    std::puts("taken");
    std::fflush(stdout);
    (void)std::getchar();

    tables::Result answer;
    do
        answer = account.VRATI_RACUN_U_ARHIVU();
    while (answer == tables::Outcome::Held);
    return answer ? 0 : 4;
}
