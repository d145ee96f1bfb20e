// make_samples FOLDER [MACHINES [READINGS [SEED]]]: fills a firm/year folder with believable data.
#include "samples/samples.h"

#include <QCoreApplication>
#include <QFileInfo>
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
    try {
        samples::fill(QFileInfo(arguments.first()).absoluteFilePath(), size);
    } catch (const std::runtime_error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
