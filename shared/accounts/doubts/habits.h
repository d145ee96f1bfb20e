// What is usual at a machine, as its readings so far tell.
#pragma once

#include "shared/accounts/reading/item_calculation.h"

#include <algorithm>
#include <cmath>

namespace accounts::doubts {

constexpr double usualLuck = 35; // times the average one

// How much a machine plays from reading to reading, and what it pays out of that.
class Habit {
public:
    void begin(double in, double out) { played_ = in, paid_ = out; }
    void add(double in, double out, double days)
    {
        if (played_ > 0 && in > 0)
            addLuck(squaredOdds(in, out) / in);
        steps_ += in > 0;
        stepped_ += in;
        most_ = std::max({most_, in, out});
        if (days > 2) // else one of the dates may be wrong
            mostDaily_ = std::max(mostDaily_, in / days);
        played_ += in, paid_ += out;
    }

    // Whether OUT went on as IN lets expect. The players' luck grows with the root of what they played. Of a young
    // machine nobody knows yet how much is usual.
    bool isPaidOut(double in, double out, double luckTimes = usualLuck) const
    {
        const double usual = steps_ == 0 ? in : stepped_ / steps_, luck = (luck_ + usual / 25) / (judged_ + .4);
        return played_ == 0 || squaredOdds(in, out) <= luckTimes * luck * std::max(in, usual / 4);
    }
    bool isFarMore(double in, double out, double times) const { return most_ > 0 && std::max(in, out) > times * most_; }
    bool isFarMoreDaily(double in, double days) const { return mostDaily_ > 0 && in / days > 3 * mostDaily_; }
    // In a day more than in a week: one of the dates is wrong, or the machine.
    bool isTooSoon(double in, double days) const { return days <= 2 && mostDaily_ > 0 && in / days > 8 * mostDaily_; }
    // Also in that time: another board. Standing machines that begin to play do less.
    bool isBeyond(double in, double out, double days) const
    {
        return steps_ > 4 && isFarMore(in, out, 7) && in / days > 7 * mostDaily_;
    }
    bool isNear(double in, double out) const { return std::max(std::abs(in), std::abs(out)) <= 2 * most_; }
    // Which of two answers comes nearer to what it plays from reading to reading.
    bool isUsualRather(double in, double than) const
    {
        const double usual = stepped_ / std::max(steps_, 1);
        return std::abs(in - usual) < std::abs(than - usual);
    }
    bool isKnown() const { return steps_ > 1; }
    bool isMuch(double in) const { return in > stepped_ / std::max(steps_, 1) / 8; }

private:
    // One slip that nobody saw does not excuse the next ones.
    void addLuck(double odds)
    {
        luck_ += judged_ > 1 ? std::min(odds, 15 * luck_ / judged_) : odds;
        ++judged_;
    }

    // Less, the less it has paid out until now: then nobody knows its share.
    double squaredOdds(double in, double out) const
    {
        return std::pow(out - in * paid_ / played_, 2) / (1 + in / played_);
    }

    double played_ = 0, paid_ = 0; // since its counters began
    double stepped_ = 0, most_ = 0, mostDaily_ = 0, luck_ = 0;
    int steps_ = 0, judged_ = 0;
};

} // namespace accounts::doubts
