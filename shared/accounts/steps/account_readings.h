// The readings of one account while a step changes them, and what each is counted from.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/reading/item_calculation.h"

#include <QString>

#include <optional>
#include <vector>

namespace accounts {

// All readings of a machine, in the order of the account, while a step works on them.
struct AccountReadings {
    std::vector<tables::Row> readings = {}; // new ones have no record yet
    tables::Row blank = {};                 // to begin one
    std::optional<size_t> subject = {};     // the one that the step is for
    bool isUntouched = false; // nobody else has changed anything since the account was opened, in the register either
    bool isEmptied = false;   // what the step has removed is gone for good: the next reading takes none of it over

    // Both for a reading as it is stored, but perhaps under another date. What it is counted from:
    ItemValues countedFrom(const tables::Row& reading) const;
    // The company number of a reading beside it that is for another company; empty = there is none.
    QString otherCompany(const tables::Row& reading) const;

    // What an account's first reading was counted from stays the same, whichever reading is the first: where it was
    // deleted or got another date, the next one takes over what it had earned, and no more. Where early years were
    // removed, a ZERO holds it as soon as the first reading does not tell it any more. `before`: as they were.
    void beginAnew(const std::vector<tables::Row>& before);

    // The readings behind a changed one are calculated from what it is now, as long as their money stays the same.
    // Other money waits for CALCULATION, since a bill may hold it; of a profit the account says so. `before`: as they
    // were.
    void countOn(const std::vector<tables::Row>& before);
};

} // namespace accounts
