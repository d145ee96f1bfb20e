// What is usual on a machine's bills: their months, and the percentages of its contract.
#pragma once

#include "shared/accounts/doubts/recent_readings.h"
#include "shared/accounts/doubts/steps.h"

namespace accounts::doubts {

// Some firms bill without months, or by numbers of their own.
bool hasMonth(const ItemValues& reading);

// How many days a machine's billing months run behind its dates: a reading of 3 April for March does by 3 to 33.
struct Delay {
    int least = 0, most = 19; // usual ones, until the machine's own readings narrow them

    static Delay of(const ItemValues& reading);
    bool fits(const Delay& other) const { return other.least <= most && least <= other.most; }
    void narrow(const Delay& other) { least = std::max(least, other.least), most = std::min(most, other.most); }
};

// Asked for one billed step after the other: it learns from each.
class Months {
public:
    // Missing, or not gone on like the date.
    bool isOdd(std::span<const Step> steps, size_t step);

private:
    bool isForgotten(const Beside& all);

    Delay delay_;
    size_t monthless_ = recentReadings; // readings since the last one with a month
};

// In a machine's first months the next bill is that of a year later: the old year was typed.
bool isAYearEarly(std::span<const Step> steps, size_t step);

// The percentages of a step are missing, mistyped, exchanged, others for it alone, or the former company's.
struct OddContract {
    ItemValues usual; // has the right ones
    QString former;   // the company that the step may belong to, since it has those of there
};
std::optional<OddContract> oddContract(std::span<const Step> steps, size_t step);

} // namespace accounts::doubts
