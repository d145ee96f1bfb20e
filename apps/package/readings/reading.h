// Rules of one row of a package: a machine with one reading of its counters.
#pragma once

#include "platform/tables/row.h"

#include <QDateTime>

namespace package {

// The reading that follows `last`: the same machine, billing period and percentages, but no counters yet. It is never
// dated before `last`.
tables::Row newReading(const tables::Row& last, const QDateTime& now);

// In hundredths, from the stored amounts.
qint64 profitLessTax(const tables::Row& reading); // what the rent is taken from
qint64 netProfit(const tables::Row& reading);     // less the rent too

} // namespace package
