// Readings that were begun, but whose counters nobody has entered, in a table where they would be read by others.
#pragma once

#include "platform/tables/table.h"

#include <span>
#include <vector>

namespace accounts {

// The places of the unfilled ones among all readings of one machine, which come by reading date.
std::vector<size_t> unfilledReadings(std::span<const tables::Row> readings);

// From which of them a next one would be counted; 0 = there is none. They are a range of the table, by reading date;
// hardly more than one row is read.
tables::RecordNumber lastCounted(const tables::Table& table, const tables::Order& readings);

} // namespace accounts
