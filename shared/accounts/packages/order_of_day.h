// In which order a machine was read on a day on which two people read it, who did not know of each other.
#pragma once

#include "shared/accounts/reading/item_calculation.h"

#include <vector>

namespace accounts {

struct OrderedReading {
    tables::Row row;
    bool isNew;
    CountedValues values = CountedValues::of(row);
    const OrderedReading* from = nullptr; // what it was counted from, when it is stored
    bool isUnfilled = false;
    bool isChanged = false;         // from what the table holds
    bool hasOwnPercentages = false; // its worker has set them

    const CountedValues::States& counters() const { return values.counters[ElectronicInOut]; }
    bool isForCompanyOf(const OrderedReading& other) const
    {
        return row.stored(database::VEZA_).trimmed() == other.row.stored(database::VEZA_).trimmed();
    }
};

using ReadingOrder = std::vector<const OrderedReading*>;

struct DayOrder {
    ReadingOrder readings;
    bool isDoubtful = false; // in another order no more counters fall, and it would give other figures
};

// Each side keeps its own order. Together the readings go where the fewest counters fall, and of such places into the
// first. `before` and `after` are readings of other days around them.
DayOrder orderOfDay(const ReadingOrder& before, const ReadingOrder& stored, const ReadingOrder& sent,
                    const ReadingOrder& after);

} // namespace accounts
