// The rules by which the readings of one machine make its account; docs/accounts.md tells them all. Whoever needs one
// calls it here. What a single reading is worth stands in item_calculation.h.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/accounts/reading/operation_types.h"

#include <functional>
#include <span>
#include <unordered_map>
#include <vector>

namespace accounts {

// The order: by reading date, and within a day by the place in the table. A reading that is not stored yet has none,
// and is the last of its day.
using AccountPlace = std::pair<QDate, tables::RecordNumber>;
AccountPlace placeOf(const tables::Row& reading);

// All of a machine's readings in that order.
std::vector<tables::Row> readingsOf(const tables::Table& items, const QString& machine);

// The same of many machines, by code, on one way through the table: looked up one by one, their readings take long on a
// share. Put in the codes. `see` is shown each row of the table on the way, and ends it by returning false.
using Accounts = std::unordered_map<QString, std::vector<tables::Row>>;
constexpr size_t MostAccounts = 500; // that should lie in memory at once
void readAccounts(const tables::Table& items, Accounts& accounts,
                  const std::function<bool(const tables::Row&)>& see = {});

// What a machine's first reading is counted from: 0. Where that was a reading of an earlier day, which is no longer
// there, it had the same counters, less what they have counted since. An IN that has counted nothing may have fallen,
// and nobody knows from where.
CountedValues startOf(const tables::Row& first);

// Begun, and nobody has entered the counters: `before`, from which it would be counted, has some, or is gone.
bool isUnfilled(const CountedValues& before, const CountedValues& reading);

// From which reading the next one is counted: the nearest earlier one that is not unfilled. Pass the readings of one
// machine one by one, in their order, as CountedValues or ItemValues.
template <class Values>
class CountedFrom {
public:
    Values of(const tables::Row& next) const
    {
        Values from = last_;
        if (isFirst_)
            static_cast<CountedValues&>(from) = startOf(next);
        return from;
    }

    bool pass(Values reading) // false = it is unfilled
    {
        if (isUnfilled(last_, reading))
            return false;
        last_ = std::move(reading);
        isFirst_ = false;
        return true;
    }

private:
    Values last_;
    bool isFirst_ = true;
};

// The places of the unfilled ones among all readings of one machine, in their order.
std::vector<size_t> unfilledReadings(std::span<const tables::Row> readings);

// From which of them a next one would be counted; 0 = there is none. They are a range of the table, by reading date;
// hardly more than one row is read.
tables::RecordNumber lastCounted(const tables::Table& table, const tables::Order& readings);

// Calculates all readings of a machine anew.
void calculateAll(std::span<tables::Row> readings);

} // namespace accounts
