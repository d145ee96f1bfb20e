// Which readings people still work on. The others have been billed, and nobody looks at them any more.
#pragma once

#include "platform/tables/row.h"

#include <span>

namespace accounts {

constexpr size_t recentReadings = 3;

// The last three that play, by date or in the table, and those beside one that was entered late: they may be wrong now.
class RecentReadings {
public:
    explicit RecentReadings(
        std::span<const tables::Row> account); // all of a machine in their order, or its latest ones
    bool holds(size_t place) const;

private:
    std::span<const tables::Row> account_;
    size_t firstPlace_ = 0;
    tables::RecordNumber firstRecord_ = 0;
};

} // namespace accounts
