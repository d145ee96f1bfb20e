// make_samples FOLDER [MACHINES [READINGS [SEED]]]: fills a firm/year folder with believable data.
#include "samples/samples.h"

#include <QCoreApplication>
#include <QDir>
#include <QStringList>

#include <cstdio>
#include <stdexcept>

namespace {

constexpr char usage[] = "make_samples FOLDER [MACHINES [READINGS [SEED]]]\n"
                         "Fills a firm/year folder with believable data. FOLDER is made when it is missing.\n";

} // namespace

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments().mid(1);
    if (arguments == QStringList("--help") || arguments == QStringList("-h")) {
        std::fputs(usage, stdout);
        return 0;
    }
    bool isUnderstood = !arguments.isEmpty() && arguments.size() <= 4 && !arguments.first().startsWith('-');
    const auto number = [&](int place, int otherwise) {
        if (place >= arguments.size())
            return otherwise;
        bool isNumber = false;
        const int value = arguments[place].toInt(&isNumber);
        isUnderstood = isUnderstood && isNumber && value >= 0;
        return value;
    };
    samples::Size size;
    size.machines = number(1, size.machines);
    size.readings = number(2, size.readings);
    size.seed = unsigned(number(3, int(size.seed)));
    if (!isUnderstood || size.machines < 1 || size.readings < 1) {
        std::fputs(usage, stderr);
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
