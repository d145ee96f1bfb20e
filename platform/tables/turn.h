// One turn at the tables of a folder: while it lives nobody else writes there, and this thread reads and writes without
// asking for the lock each time, which on a share is a request. For a moment only: never while somebody is asked.
#pragma once

#include "platform/tables/result.h"

#include <memory>

namespace tables {

// While somebody keeps this, the files by which the stations agree in a folder stay open between his turns.
std::shared_ptr<const void> membership(const QString& folder);

class Turn {
public:
    explicit Turn(const QString& folder);
    ~Turn();
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

    const Result& result() const; // Held after 2 seconds of waiting

    // The same as in an earlier turn: nobody has changed a row in this folder since. 0 = nobody knows.
    quint64 lastChange() const;

private:
    struct Taken;
    std::unique_ptr<Taken> taken_;
};

} // namespace tables
