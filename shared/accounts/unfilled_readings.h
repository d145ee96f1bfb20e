// Readings that were begun, but whose counters nobody has entered. The reading after such a one would count the whole
// life of its machine as profit.
#pragma once

#include "platform/tables/table.h"

#include <functional>
#include <span>
#include <vector>

namespace accounts {

// The places of the unfilled ones among all readings of one machine, which come by reading date.
std::vector<size_t> unfilledReadings(std::span<const tables::Row> readings);

// Whether the last of them is one. They are a range of the table, by reading date; hardly more than one row is read.
bool endsUnfilled(const tables::Table& table, const tables::Order& readings);

// The machines that have one which is `asked` for. The order is by machine, then by reading date.
QStringList machinesWithUnfilled(const tables::Table& table, const tables::Order& readings,
                                 const std::function<bool(const tables::Row&)>& asked);

} // namespace accounts
