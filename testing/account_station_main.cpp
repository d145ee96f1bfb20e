// account_station FOLDER MACHINE SEED STEPS: works in the account, and tells what it has done there:
// "READINGS MYSTERIES REFUSED".
#include "testing/account_station.h"

#include <QCoreApplication>

#include <cstdio>

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    if (arguments.size() < 5)
        return 2;
    std::mt19937 random(arguments[3].toUInt());
    station::Work done;
    for (int step = 0; step < arguments[4].toInt();) {
        accounts::AccountWorkCopy account({.folder = arguments[1], .machine = arguments[2]});
        if (!account.answer())
            continue; // maintenance has the table
        for (int steps = 0; steps < 8 && step < arguments[4].toInt(); ++steps, ++step)
            done += station::workAtRandom(account, random);
    }
    std::printf("%d %lld %d\n", done.readings, static_cast<long long>(done.mysteries), done.refused);
    return 0;
}
