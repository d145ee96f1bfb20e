// The four counter pairs of an account item, as data, and the test whether electronic and mechanical counters agree.
#pragma once

#include "shared/database/fields.h"

#include <array>

namespace accounts {

using tables::Field;

struct CounterPair {
    Field in, out;             // states at the reading (IN and OUT, or BET and WIN)
    Field inPeriod, outPeriod; // since the reading before
    Field profit;              // inPeriod - outPeriod, in hundredths
    Field payout;              // outPeriod as a percentage of inPeriod
    int decimals;              // of states and differences: mechanical counters count whole steps
};

enum Pair { ElectronicInOut, ElectronicBetWin, MechanicalInOut, MechanicalBetWin };
extern const std::array<CounterPair, 4> counterPairs;

// True when the electronic value differs from the mechanical one times the ratio by at most the ratio.
// Both values are profits in hundredths; the ratio is the whole number of the counter card.
bool ME_ODNOS(qint64 ratio, qint64 mechanical, qint64 electronic);

} // namespace accounts
