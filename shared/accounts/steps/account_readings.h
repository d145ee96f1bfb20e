// The readings of one account while a step changes them, and what each is counted from.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/reading/item_calculation.h"

#include <optional>
#include <vector>

namespace accounts {

// All readings of a machine, in the order of the account, while a step works on them.
struct AccountReadings {
    std::vector<tables::Row> readings = {}; // new ones have no record yet
    tables::Row blank = {};                 // to begin one
    std::optional<size_t> subject = {};     // the one that the step is for
    bool isUntouched = false; // nobody else has changed anything since the account was opened, in the register either

    // What a reading is counted from: as it is stored, but perhaps under another date.
    ItemValues countedFrom(const tables::Row& reading) const;
};

} // namespace accounts
