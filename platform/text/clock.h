// The one clock of the suite. Nothing else asks the system for the date or the time of day.
#pragma once

#include <QDateTime>

namespace text {

QDateTime now(); // local time
QDate today();

// For tests: as long as it lives, the clock stands still at its moment.
class TestClock {
public:
    explicit TestClock(const QDateTime& moment);
    explicit TestClock(QDate day) : TestClock(QDateTime(day, QTime(12, 0))) {}
    ~TestClock();
    TestClock(const TestClock&) = delete;
    TestClock& operator=(const TestClock&) = delete;

    void set(const QDateTime& moment);

private:
    qint64 before_;
};

} // namespace text
