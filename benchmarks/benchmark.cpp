#include "benchmarks/benchmark.h"

#include "platform/boxes/windows.h"
#include "platform/tables/maintenance.h"
#include "platform/windows/form.h"
#include "samples/samples.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>
#include <QThread>
#include <QTimer>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

namespace {

bool isOverALimit = false;

double millisecondsOf(const QElapsedTimer& clock)
{
    return double(clock.nsecsElapsed()) / 1e6;
}

QByteArray contentOf(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

// Running, or waiting for a processor or the disk: anything but waiting for the user.
bool hasWork(const QDir& process)
{
    const QDir threads(process.filePath(u"task"_s));
    return std::ranges::any_of(threads.entryList(QDir::Dirs | QDir::NoDotAndDotDot), [&](const QString& thread) {
        const QByteArray status = contentOf(threads.filePath(thread + u"/stat"_s));
        return status.contains(") R ") || status.contains(") D ");
    });
}

} // namespace

bool isTrial()
{
    return qEnvironmentVariableIsSet("BENCHMARK_TRIAL");
}

int sized(int full)
{
    return isTrial() ? std::max(1, full / 100) : full;
}

QString makeFirm(const QDir& folder, int machines, int readings)
{
    const QString firm = folder.filePath(u"FIRME/FIRMA-01/2026"_s);
    samples::fill(firm, {.companies = 40, .venues = 5, .machines = sized(machines), .readings = readings});
    return firm;
}

void must(bool isDone, const char* failure)
{
    if (!isDone)
        throw std::runtime_error(failure);
}

double timed(const std::function<void()>& work)
{
    QElapsedTimer clock;
    clock.start();
    work();
    return millisecondsOf(clock);
}

double timeToOpen(const std::function<void()>& run)
{
    QElapsedTimer clock;
    double time = 0;
    const QObject untilReturn;
    QTimer::singleShot(0, &untilReturn, [&] {
        if (QWidget* window = windows::Form::top()) {
            window->repaint();
            time = millisecondsOf(clock);
            window->close();
        }
    });
    clock.start();
    run();
    must(time > 0, "no window opened");
    return time;
}

double timeToIdle(QProcess& program, const QString& file)
{
    constexpr double quiet = 150;
    QElapsedTimer clock;
    clock.start();
    program.start(QCoreApplication::applicationDirPath() + u"/../suite/"_s + file, {});
    must(program.waitForStarted(), "the program did not start");
    const QDir process(u"/proc/%1"_s.arg(program.processId()));
    QByteArray usedBefore;
    double lastWork = 0;
    for (double now = 0; now - lastWork < quiet; QThread::usleep(500)) {
        now = millisecondsOf(clock);
        const QByteArray used = contentOf(process.filePath(u"schedstat"_s)).split(' ').first(); // processor time
        if (used != usedBefore || hasWork(process))
            lastWork = millisecondsOf(clock);
        usedBefore = used;
    }
    return lastWork;
}

double timeToRewrite(const QString& firm, const std::vector<const tables::TableLayout*>& layouts)
{
    return medianTime(3, [&] {
        for (const tables::TableLayout* layout : layouts) {
            tables::Table table(firm, *layout, tables::Access::Exclusive);
            must(tables::rewrite(table, [](tables::Row&) { return true; }) && table.close(), "copying failed");
        }
    });
}

int runsOf(int full)
{
    return isTrial() ? 1 : full;
}

double median(std::vector<double> values)
{
    std::ranges::sort(values);
    return values.at(values.size() / 2);
}

double median(int runs, const std::function<double()>& measured)
{
    std::vector<double> values;
    for (int run = 0; run < runsOf(runs); ++run)
        values.push_back(measured());
    return median(values);
}

double medianTime(int runs, const std::function<void()>& work)
{
    return median(runs, [&] { return timed(work); });
}

double megabytesInUse()
{
    QFile status(u"/proc/self/status"_s);
    const QByteArray text = status.open(QIODevice::ReadOnly) ? status.readAll() : QByteArray();
    const double kilobytes = QString::fromLatin1(text).section(u"RssAnon:"_s, 1).section(u"kB"_s, 0, 0).toDouble();
    return kilobytes > 0 ? kilobytes / 1024 : qQNaN();
}

void tell(const char* name, double figure, double limit, const char* unit, bool isCounted)
{
    const bool isOver = (isCounted || !isTrial()) && !(figure <= limit); // so is a figure that is not a number
    isOverALimit = isOverALimit || isOver;
    std::printf("%-44s %9.2f %-5s (at most %.2f)%s\n", name, figure, unit, limit, isOver ? "  TOO MUCH" : "");
    std::fflush(stdout);
}

int main(int argc, char** argv)
{
    const QDir disk = QFile::exists(u"/var/tmp"_s) ? QDir(u"/var/tmp"_s) : QDir::temp(); // /tmp may be memory
    const QTemporaryDir folder(disk.filePath(u"benchmark-XXXXXX"_s));
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("VODEVAD_FOLDER", folder.path().toUtf8());
    qputenv("XDG_RUNTIME_DIR", folder.path().toUtf8()); // a program that the user has open must not answer
    const QApplication application(argc, argv);
    const boxes::Windows windowBoxes;
    try {
        must(folder.isValid(), "no temporary folder");
        measure(folder.path());
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "Failed: %s\n", failure.what());
        return 2;
    }
    return isOverALimit ? 1 : 0;
}
