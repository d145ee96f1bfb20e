// make_samples FOLDER [MACHINES [READINGS [SEED]]]: fills a firm/year folder with believable data.
#include "samples/samples.h"

#include <QCoreApplication>
#include <QDir>
#include <QStringList>

#include <cstdio>
#include <stdexcept>

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments().mid(1);
    const auto number = [&](int place, int otherwise) {
        return place < arguments.size() ? arguments[place].toInt() : otherwise;
    };
    samples::Size size;
    size.machines = number(1, size.machines);
    size.readings = number(2, size.readings);
    size.seed = unsigned(number(3, int(size.seed)));
    if (arguments.isEmpty() || size.machines < 1 || size.readings < 1) {
        std::fputs("make_samples FOLDER [MACHINES [READINGS [SEED]]]\n", stderr);
        return 2;
    }
    const QDir folder(arguments.first());
    if (!folder.entryList({"FIRME", "REPORT", "VODEVAD*"}).isEmpty()) {
        std::fputs("That is a program folder. Name the folder of a firm and year in it, such as FIRME/FIRMA-01/2025.\n",
                   stderr);
        return 2;
    }
    try {
        samples::fill(folder.absolutePath(), size);
        std::printf("%d machines with their readings are in %s\n", size.machines, qPrintable(folder.absolutePath()));
    } catch (const std::runtime_error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
