// Readings that people counted without knowing of each other, as they come to stand in one account.
#pragma once

#include "shared/accounts/item_calculation.h"

#include <QSet>

#include <functional>
#include <map>
#include <span>
#include <vector>

namespace accounts {

// True when the calculation from `before` gives the DAT0_ and the IN and OUT differences that the item has.
bool isCountedFrom(const ItemValues& before, const tables::Row& item);

// What the closing of an account, or an import, is about to write.
struct Closing {
    std::map<tables::RecordNumber, tables::Row> changed = {};
    std::vector<tables::Row> added = {};
    QSet<tables::RecordNumber> recounted = {}; // of the changed ones, those whose counters were typed here
};

struct PlacedReading {
    enum From { Both, Here, Elsewhere }; // who knew it: both sides, or one of them
    tables::Row* row;
    From from;
    bool isChanged = false; // from what the table holds
    bool isUnfilled = false;
};

// Readings of one day stand as they arrived, but one that arrives now may have been taken before one that was stored
// meanwhile. It goes where the counters of the day rise, and of such places where it counts the least. `earliest`:
// behind all that its author knew.
size_t place(std::vector<PlacedReading>& account, size_t earliest, tables::Row& reading);

// Goes through an account in its order, and calculates anew each reading of which `isApart` says that it was counted
// apart from the one before it. Unfilled ones are passed over: the next would count from zero.
void recount(std::span<PlacedReading> account,
             const std::function<bool(const PlacedReading& before, const PlacedReading& reading)>& isApart);

// What is to be written of it. The rows of one day keep their records, in the order of the account.
Closing written(const std::vector<PlacedReading>& account);

} // namespace accounts
