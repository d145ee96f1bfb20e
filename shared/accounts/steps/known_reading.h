// How the reading that somebody works on is known again in an account that others have changed or packed meanwhile.
#pragma once

#include "platform/tables/row.h"

#include <optional>
#include <span>

namespace accounts {

// True when both rows hold the same values. The photo mark ZNAK_ and the place note MERVO_ do not count.
bool isSameItem(const tables::Row& one, const tables::Row& other);

// The same for what people entered: what the calculation worked out does not count either.
bool isSameEntry(const tables::Row& one, const tables::Row& other);

// Brings what people entered into another row; what is the same there keeps its bytes.
void copyEntry(const tables::Row& from, tables::Row& to);

class KnownReading {
public:
    // `account` holds all readings of the machine, in their order.
    KnownReading(std::span<const tables::Row> account, size_t place);

    const tables::Row& row() const { return row_; }

    // Its place now, with everything that was entered in it; none = somebody has changed or deleted it.
    std::optional<size_t> findIn(std::span<const tables::Row> account) const;

private:
    tables::Row row_;
    size_t twin_ = 0, twins_ = 0; // of several with the same content, such as two that were just begun
};

} // namespace accounts
