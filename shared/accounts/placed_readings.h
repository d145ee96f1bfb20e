// Readings that people counted without knowing of each other, as they come to stand in one account.
#pragma once

#include "shared/accounts/item_calculation.h"

#include <functional>
#include <span>

namespace accounts {

// True when the calculation from `before` gives the DAT0_ and the IN and OUT differences that the item has.
bool isCountedFrom(const ItemValues& before, const tables::Row& item);

struct PlacedReading {
    enum From { Both, Here, Elsewhere }; // who knew it: both sides, or one of them
    tables::Row* row;
    From from;
    bool isRecounted = false;
    bool isUnfilled = false;
};

// Goes through an account in its order, and calculates anew each reading of which `isApart` says that it was counted
// apart from the one before it. Unfilled ones are passed over: the next would count from zero.
void recount(std::span<PlacedReading> account,
             const std::function<bool(const PlacedReading& before, const PlacedReading& reading)>& isApart);

} // namespace accounts
