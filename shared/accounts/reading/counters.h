// The counter pairs of an account item, as data, and the test whether electronic and mechanical counters agree.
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

// Whatever holds something for each pair has counterPairs.size() places.
enum Pair { ElectronicInOut, ElectronicBetWin, MechanicalInOut, MechanicalBetWin };
inline constexpr auto counterPairs = std::to_array<CounterPair>({
    {database::ULAZ1_, database::IZLA1_, database::ULAZ1d_, database::IZLA1d_, database::ZARA1_, database::PROCX_, 2},
    {database::ULAZ3_, database::IZLA3_, database::ULAZ3d_, database::IZLA3d_, database::ZARA3_, database::PROC3_, 2},
    {database::ULAZ2_, database::IZLA2_, database::ULAZ2d_, database::IZLA2d_, database::ZARA2_, database::PROC2_, 0},
    {database::ULAZ4_, database::IZLA4_, database::ULAZ4d_, database::IZLA4d_, database::ZARA4_, database::PROC4_, 0},
});

// True when the electronic value differs from the mechanical one times the ratio by at most the ratio.
// Both values are profits in hundredths; the ratio is the whole number of the counter card.
bool ME_ODNOS(qint64 ratio, qint64 mechanical, qint64 electronic);

} // namespace accounts
