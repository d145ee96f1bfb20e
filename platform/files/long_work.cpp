#include "platform/files/long_work.h"

#include <QScopedValueRollback>

#include <vector>

namespace files {
namespace {

thread_local std::vector<const std::function<void()>*> watchers;
thread_local bool isStepping = false; // what a step paints may walk a table too

} // namespace

void stillWorking()
{
    if (watchers.empty() || isStepping)
        return;
    const QScopedValueRollback guard(isStepping, true);
    (*watchers.back())();
}

WatchWork::WatchWork(std::function<void()> step) : step_(std::move(step))
{
    watchers.push_back(&step_);
}

WatchWork::~WatchWork()
{
    std::erase(watchers, &step_);
}

} // namespace files
