// How the benchmarks of whole programs take and tell times, all in milliseconds.
#pragma once

#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>
#include <QProcess>
#include <QThread>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <stdexcept>
#include <vector>

inline void must(bool isDone, const char* what)
{
    if (!isDone)
        throw std::runtime_error(what);
}

inline double median(int runs, const std::function<double()>& measure)
{
    std::vector<double> times;
    for (int run = 0; run < runs; ++run)
        times.push_back(measure());
    std::ranges::sort(times);
    return times[times.size() / 2];
}

inline double timed(const std::function<void()>& work)
{
    QElapsedTimer clock;
    clock.start();
    work();
    return double(clock.nsecsElapsed()) / 1e6;
}

// Processor time of another process in nanoseconds; it stands still when the program waits for its user.
inline QByteArray busyTime(qint64 process)
{
    QFile file(u"/proc/%1/schedstat"_s.arg(process));
    return file.open(QIODevice::ReadOnly) ? file.readAll().split(' ').first() : QByteArray();
}

// Starts a program of the built suite, and gives the time until it has nothing left to do.
inline double timeToIdle(QProcess& program, const QString& file)
{
    constexpr double quiet = 150;
    QElapsedTimer clock;
    clock.start();
    program.start(QCoreApplication::applicationDirPath() + u"/../suite/"_s + file, {});
    must(program.waitForStarted(), "the program did not start");
    QByteArray before;
    double lastWork = 0;
    for (double now = 0; now - lastWork < quiet; now = double(clock.nsecsElapsed()) / 1e6) {
        if (const QByteArray busy = busyTime(program.processId()); busy != before) {
            before = busy;
            lastWork = double(clock.nsecsElapsed()) / 1e6;
        }
        QThread::usleep(500);
    }
    return lastWork;
}

inline bool tell(const char* name, double time, double limit)
{
    const bool isTooSlow = time > limit;
    std::printf("%-34s %8.1f ms, may take %8.1f%s\n", name, time, limit, isTooSlow ? "  too slow" : "");
    return isTooSlow;
}
