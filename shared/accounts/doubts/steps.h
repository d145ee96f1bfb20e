// The readings of an account, each with what it is counted from.
#pragma once

#include "shared/accounts/doubts/doubt_texts.h"

#include <algorithm>
#include <optional>
#include <span>

namespace accounts::doubts {

struct Step : Subject {
    size_t place;
    std::optional<size_t> from; // the place of what it is counted from
    QDate left;                 // when the machine had gone to the history last
    double days = std::max<double>(1, double(before.reading.daysTo(reading.reading)));
    bool isTooSoon = false;
};

// What is usual at a reading: the nearest one before it, or for the first one behind it, and the next one then.
// Another contract is no slip: it goes on.
struct Beside {
    const ItemValues *usual, *then;
    bool isBefore;
};
template <class IsCounted>
Beside beside(std::span<const Step> steps, size_t step, IsCounted isCounted)
{
    const auto nearest = [&](size_t place, int direction) {
        while ((place += size_t(direction)) < steps.size() && !isCounted(steps[place].reading))
            ;
        return place;
    };
    const auto at = [&](size_t place) { return place < steps.size() ? &steps[place].reading : nullptr; };
    const size_t before = nearest(step, -1), next = nearest(step, 1);
    return at(before) ? Beside{at(before), at(next), true} : Beside{at(next), at(nearest(next, 1)), false};
}

} // namespace accounts::doubts
