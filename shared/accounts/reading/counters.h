// The counter pairs of an account item, as data, and the test whether electronic and mechanical counters agree.
#pragma once

#include "shared/database/fields.h"

#include <algorithm>
#include <array>
#include <functional>
#include <string_view>

namespace accounts {

using tables::Field;

enum class Meters { Electronic, Mechanical };

struct CounterPair {
    Field in, out;             // states at the reading (IN and OUT, or BET and WIN)
    Field inPeriod, outPeriod; // since the reading before
    Field profit;              // inPeriod - outPeriod, in hundredths
    Field payout;              // outPeriod as a percentage of inPeriod
    int decimals;              // of states and differences: mechanical counters count whole steps

    constexpr Meters meters() const { return decimals ? Meters::Electronic : Meters::Mechanical; }
};

// Whatever holds something for each pair has counterPairs.size() places.
enum Pair { ElectronicInOut, ElectronicBetWin, MechanicalInOut, MechanicalBetWin };
inline constexpr auto counterPairs = std::to_array<CounterPair>({
    {database::ULAZ1_, database::IZLA1_, database::ULAZ1d_, database::IZLA1d_, database::ZARA1_, database::PROCX_, 2},
    {database::ULAZ3_, database::IZLA3_, database::ULAZ3d_, database::IZLA3d_, database::ZARA3_, database::PROC3_, 2},
    {database::ULAZ2_, database::IZLA2_, database::ULAZ2d_, database::IZLA2d_, database::ZARA2_, database::PROC2_, 0},
    {database::ULAZ4_, database::IZLA4_, database::ULAZ4d_, database::IZLA4d_, database::ZARA4_, database::PROC4_, 0},
});

// Whether a list that somebody has arranged by hand holds these fields of each pair. It says so beside it, in a
// static_assert, so that a new pair is forgotten nowhere. What a user reads is tested with EachCounterPair (testing/).
template <class List, class FieldOf>
constexpr bool holdsEachPair(const List& list, FieldOf fieldOf, std::initializer_list<Field CounterPair::*> fields)
{
    const auto holds = [&](std::string_view name) {
        return std::ranges::any_of(list, [&](const auto& one) {
            const char* const held = std::invoke(fieldOf, one).name;
            return held && held == name;
        });
    };
    return std::ranges::all_of(counterPairs, [&](const CounterPair& pair) {
        return std::ranges::all_of(fields, [&](Field CounterPair::*field) { return holds((pair.*field).name); });
    });
}

// True when the electronic value differs from the mechanical one times the ratio by at most the ratio.
// Both values are profits in hundredths; the ratio is the whole number of the counter card.
bool ME_ODNOS(qint64 ratio, qint64 mechanical, qint64 electronic);

} // namespace accounts
