// Lets a wait window appear and live while the layers below it, which know no windows, walk a table or copy a file.
#pragma once

#include <functional>

namespace files {

// Called now and then by long loops, at places where windows may paint and read their tables.
void stillWorking();

// While it lives, stillWorking() of this thread calls `step`. The one made last counts.
class WatchWork {
public:
    explicit WatchWork(std::function<void()> step);
    ~WatchWork();
    WatchWork(const WatchWork&) = delete;
    WatchWork& operator=(const WatchWork&) = delete;

private:
    std::function<void()> step_;
};

} // namespace files
