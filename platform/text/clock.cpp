#include "platform/text/clock.h"

#include <atomic>
#include <limits>

namespace text {
namespace {

constexpr qint64 notSet = std::numeric_limits<qint64>::min();
std::atomic<qint64> setMoment = notSet; // milliseconds since 1970; other threads read it too

} // namespace

QDateTime now()
{
    const qint64 moment = setMoment;
    return moment == notSet ? QDateTime::currentDateTime() : QDateTime::fromMSecsSinceEpoch(moment);
}

QDate today()
{
    return setMoment == notSet ? QDate::currentDate() : now().date();
}

TestClock::TestClock(const QDateTime& moment) : before_(setMoment.exchange(moment.toMSecsSinceEpoch())) {}

TestClock::~TestClock()
{
    setMoment = before_;
}

void TestClock::set(const QDateTime& moment)
{
    setMoment = moment.toMSecsSinceEpoch();
}

} // namespace text
