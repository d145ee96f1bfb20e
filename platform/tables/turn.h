// One turn at the tables of a folder: while it lives nobody else writes there, and this thread reads and writes without
// asking for the lock each time, which on a share is a request. For a moment only: never while somebody is asked.
#pragma once

#include "platform/tables/result.h"

#include <memory>

namespace tables {

class Turn {
public:
    explicit Turn(const QString& folder);
    ~Turn();
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

    const Result& result() const; // Held after 2 seconds of waiting

private:
    struct Taken;
    std::unique_ptr<Taken> taken_;
};

} // namespace tables
