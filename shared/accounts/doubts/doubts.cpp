#include "shared/accounts/doubts/doubts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/doubts/doubt_texts.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/settings/period.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <stdexcept>
#include <utility>

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Row;

namespace {

constexpr size_t recentReadings = 3;
constexpr qint64 wholeProfit = 100'00; // as a percentage, in hundredths

const ItemValues::States& statesOf(const ItemValues& reading)
{
    return reading.counters[ElectronicInOut];
}

// How much a machine plays from reading to reading, and what it pays out of that.
class Habit {
public:
    void begin(double in, double out) { played_ = in, paid_ = out; }
    void add(double in, double out, double days)
    {
        if (played_ > 0 && in > 0)
            luck_ += squaredOdds(in, out) / in, ++judged_;
        steps_ += in > 0;
        stepped_ += in;
        most_ = std::max({most_, in, out});
        if (days > 2) // else one of the dates may be wrong
            mostDaily_ = std::max(mostDaily_, in / days);
        played_ += in, paid_ += out;
    }

    // Whether OUT went on as IN lets expect. The players' luck grows with the root of what they played. Of a young
    // machine nobody knows yet how much is usual.
    bool isPaidOut(double in, double out, double luckTimes = 21) const
    {
        const double usual = steps_ == 0 ? in : stepped_ / steps_, luck = (luck_ + usual / 25) / (judged_ + .4);
        return played_ == 0 || squaredOdds(in, out) <= luckTimes * luck * std::max(in, usual / 4);
    }
    bool isFarMore(double in, double out, double times) const { return most_ > 0 && std::max(in, out) > times * most_; }
    bool isFarMoreDaily(double in, double days) const { return mostDaily_ > 0 && in / days > 3 * mostDaily_; }
    // What it plays in a month, within two days: one of the dates is wrong.
    bool isTooSoon(double in, double days) const
    {
        return days <= 2 && mostDaily_ > 0 && in / days > 8 * mostDaily_ && 2 * in * steps_ > stepped_;
    }
    // Also in that time: another board. Standing machines that begin to play do less.
    bool isBeyond(double in, double out, double days) const
    {
        return steps_ > 4 && isFarMore(in, out, 7) && in / days > 7 * mostDaily_;
    }
    bool isKnown() const { return steps_ > 1; }
    bool isMuch(double in) const { return in > stepped_ / std::max(steps_, 1) / 8; }

private:
    // Less, the less it has paid out until now: then nobody knows its share.
    double squaredOdds(double in, double out) const
    {
        return std::pow(out - in * paid_ / played_, 2) / (1 + in / played_);
    }

    double played_ = 0, paid_ = 0; // since its counters began
    double stepped_ = 0, most_ = 0, mostDaily_ = 0, luck_ = 0;
    int steps_ = 0, judged_ = 0;
};

// Some firms bill without months, or by numbers of their own.
bool hasMonth(const ItemValues& reading)
{
    return reading.billingMonth >= 1 && reading.billingMonth <= 12;
}

// How many days a machine's billing months run behind its dates: a reading of 3 April for March does by 3 to 33.
struct Delay {
    int least = 0, most = 19; // usual ones, until the machine's own readings narrow them

    static Delay of(const ItemValues& reading)
    {
        const QDate first(settings::billingYear(reading.reading, int(reading.billingMonth)), int(reading.billingMonth),
                          1);
        const int most = int(first.daysTo(reading.reading));
        return {most - 29, most};
    }
    bool fits(const Delay& other) const { return other.least <= most && least <= other.most; }
    void narrow(const Delay& other) { least = std::max(least, other.least), most = std::min(most, other.most); }
};

class Search {
public:
    Search(std::span<const Row> readings, QDate today) : readings_(readings), today_(today)
    {
        std::vector<RecordNumber> entered;
        for (const Row& reading : readings)
            entered.push_back(placeOf(reading).second);
        if (entered.size() > recentReadings) {
            const auto third = entered.end() - recentReadings;
            std::ranges::nth_element(entered, third);
            recentRecord_ = *third;
        }
    }

    std::vector<Doubt> run()
    {
        try {
            CountedFrom<ItemValues> from;
            for (size_t place = 0; place < readings_.size(); ++place)
                lookAtReading(place, from);
            for (step_ = 0; step_ < steps_.size(); ++step_)
                lookAtStep(steps_[step_]);
        } catch (const std::overflow_error&) { // a damaged counter, behind which nothing can be calculated
        }
        std::ranges::stable_sort(doubts_, {}, &Doubt::kind);
        return std::move(doubts_);
    }

private:
    struct Step : doubts::Subject {
        size_t place;
        std::optional<size_t> from; // the place of what it is counted from
        QDate left;                 // when the machine had gone to the history last
        double days = std::max<double>(1, double(before.reading.daysTo(reading.reading)));
        bool isTooSoon = false;
        bool isNextBetween = false; // another board's start counters: between what this one and the one before it have
    };

    void lookAtReading(size_t place, CountedFrom<ItemValues>& from)
    {
        const Row& row = readings_[place];
        const Step step{{.reading = ItemValues::of(row), .before = from.of(row)}, place, last_, left_};
        const QDate day = step.reading.reading;
        if (!day.isValid())
            add(Doubt::Date, step, doubts::dateMissing(step), Shown::Always); // the one behind its day counts it too
        else if (today_ < day)
            add(Doubt::Date, step, doubts::dateAfterToday(step, today_));
        if (!from.pass(step.reading))
            return add(Doubt::NoCounters, step, doubts::countersMissing(step));
        if (step.reading.isUnknown)
            add(Doubt::Damaged, step, doubts::damaged(step, row.text(ULAZ1_).trimmed(), row.text(IZLA1_).trimmed()));
        if (calculateItem(step.before, step.reading).isKnown)
            steps_.push_back(step);
        last_ = place;
        left_ = std::max(left_, step.reading.history);
    }

    void lookAtStep(Step& step)
    {
        lookBehind(step);
        step.isTooSoon = habit_.isTooSoon(double(statesOf(step.reading).in - statesOf(step.before).in), step.days);
        lookAtProfit(step);
        lookAtCounters(step);
        lookAtCompany(step);
        if (isBilled(step.reading)) {
            lookAtMonth(step);
            lookAtPercentages(step);
        }
    }

    // What follows it, and may have a wrong date.
    void lookBehind(Step& step) const
    {
        if (step.place + 1 == readings_.size())
            return;
        const CountedValues next = CountedValues::of(readings_[step.place + 1]);
        step.isFollowedThatDay = next.reading == step.reading.reading && !isBegun(next);
        const auto behind = std::span(steps_).subspan(step_ + 1);
        const auto soon = behind.first(std::min(behind.size(), recentReadings));
        const auto reset =
            std::ranges::find_if(soon, [](const Step& each) { return mayFall(kindOf(each.reading.kind)); });
        if (reset == soon.end())
            return;
        step.next = reset->reading.kind.trimmed();
        const auto isBetween = [&](qint64 ItemValues::States::*counter) {
            const qint64 is = statesOf(reset->reading).*counter;
            return statesOf(step.before).*counter < is && is < statesOf(step.reading).*counter;
        };
        step.isNextBetween = isBetween(&ItemValues::States::in) && isBetween(&ItemValues::States::out);
    }

    void lookAtProfit(const Step& step)
    {
        const qint64 old = step.reading.profit;
        Row calculated = readings_[step.place];
        const ItemResults results = calculateItem(step.before, step.reading);
        if (results.pairs[ElectronicInOut].profit != old)
            setResults(calculated, results); // what does not fit stays as it is
        const qint64 now = calculated.hundredths(ZARA1_);
        // Also when somebody pressed New twice, and the first one stayed empty.
        const bool isFirst = !step.before.reading.isValid()
                             || (step.from == steps_.front().place && isBegun(step.before)
                                 && step.before.reading == step.reading.reading);
        if (isFirst && kindOf(step.reading.kind) == ReadingKind::Play && (old != 0 || now != 0))
            add(now == old ? Doubt::Start : Doubt::Life, step, doubts::firstCountsFromZero(step, now != 0 ? now : old),
                now == old ? Shown::WhileRecent : Shown::Always);
        else if (now != old)
            add(Doubt::Profit, step, doubts::oldProfit(step, now), Shown::Always);
    }

    void lookAtCounters(Step& step)
    {
        const ItemValues::States &was = statesOf(step.before), &is = statesOf(step.reading);
        const ReadingKind kind = kindOf(step.reading.kind);
        const double in = double(is.in - was.in), out = double(is.out - was.out);
        if (!step.from)
            habit_.begin(double(is.in), double(is.out));
        else if (kind == ReadingKind::ClearMemory && is != ItemValues::States())
            add(Doubt::Lower, step, doubts::notCleared(step), Shown::WhileOneIsRecent);
        else if (kind == ReadingKind::ClearMemory && was == ItemValues::States()
                 && kindOf(step.before.kind) == ReadingKind::ClearMemory)
            add(Doubt::Lower, step, doubts::clearsNothing(step), Shown::WhileOneIsRecent);
        else if (isLower(step.before, step.reading)) {
            step.tooEarly = countedTooEarly(step);
            add(Doubt::Lower, step, doubts::lower(step), Shown::WhileOneIsRecent);
        } else if (kind == ReadingKind::Play)
            lookAtPlay(step, in, out);
        else if (in > 0 && out >= 0 && habit_.isMuch(in) && !habit_.isFarMore(in, out, 3)
                 && step.before.reading.daysTo(step.reading.reading) > 3)
            add(Doubt::Unbilled, step, doubts::unbilled(step));
    }

    // What this one is counted from.
    const Step* stepBefore(size_t step) const
    {
        return step > 0 && steps_[step - 1].place == steps_[step].from ? &steps_[step - 1] : nullptr;
    }

    bool isGoingOn(const ItemValues::States& old, const ItemValues::States& is) const
    {
        return is.in >= old.in && is.out >= old.out && !habit_.isFarMore(double(is.in - old.in), 0, 3);
    }

    // Who enters the last reading before a clear memory only when that is there finds it counted from 0.
    const Step* countedTooEarly(const Step& step) const
    {
        const Step *last = stepBefore(step_), *reset = last ? stepBefore(step_ - 1) : nullptr;
        const auto isOne = [](const Step* each) { return each && each->from && mayFall(kindOf(each->reading.kind)); };
        if (isOne(last))
            return &step;
        return isOne(reset) && isGoingOn(statesOf(reset->before), statesOf(last->reading)) ? last : nullptr;
    }

    void lookAtPlay(const Step& step, double in, double out)
    {
        // Behind a clear memory the counters go on from where they stood before it: it never was, or came later.
        const Step* reset = stepBefore(step_);
        const bool isAgain = reset && mayFall(kindOf(reset->reading.kind))
                             && statesOf(reset->reading).in < statesOf(reset->before).in
                             && isGoingOn(statesOf(reset->before), statesOf(step.reading));
        const bool isOneDay = isAgain && reset->reading.reading == step.reading.reading;
        // Behind a clear memory no counter is lower than before: one that is 0 beside the other was mostly left out.
        const bool isOneAlone = (statesOf(step.reading).in == 0) != (statesOf(step.reading).out == 0);
        const bool isOdd = !habit_.isPaidOut(in, out, isOneAlone ? 5 : 21)
                           || habit_.isFarMore(in, out, isOneDay ? 0 : 20)
                           || (isAgain && habit_.isFarMoreDaily(in, step.days));
        const bool isOtherBoard = (step.isNextBetween && habit_.isKnown() && habit_.isFarMore(in, out, 5))
                                  || habit_.isBeyond(in, out, step.days);
        habit_.add(in, out, step.days);
        if (isOtherBoard || (isOdd && (isAgain || !isGoneOnFrom(step))))
            add(Doubt::Jump, step, doubts::outOfProportion(step), Shown::WhileOneIsRecent);
    }

    // Then it was no mistyped counter.
    bool isGoneOnFrom(const Step& step) const
    {
        if (step_ + 1 == steps_.size() || steps_[step_ + 1].from != step.place)
            return false;
        const ItemValues::States &was = statesOf(step.reading), &is = statesOf(steps_[step_ + 1].reading);
        return is.in >= was.in && is.out >= was.out
               && habit_.isPaidOut(double(is.in - was.in), double(is.out - was.out));
    }

    // After a transfer to the history the machine had left: what comes later belongs to the next company.
    void lookAtCompany(Step& step)
    {
        const QString there = step.before.company.trimmed(), here = step.reading.company.trimmed();
        const QDate wentThere = step.before.history, wentHere = step.reading.history;
        const bool hasLeft = (step.before.reading <= step.left && step.left < step.reading.reading)
                             || (wentThere.isValid() && wentThere < wentHere); // two moves on one day
        if (!step.from || there.isEmpty() || here.isEmpty() || there == here || hasLeft)
            return;
        // The next company's ZERO or clear memory between two readings of this one takes its last money away.
        const Step* from = stepBefore(step_);
        step.tooEarly = from && mayFall(kindOf(from->reading.kind)) && from->before.company.trimmed() == here
                                && kindOf(step.reading.kind) == ReadingKind::Play
                            ? &step
                            : nullptr;
        if (isBilled(step.reading) || step.tooEarly)
            add(Doubt::Company, step, doubts::otherCompany(step), Shown::WhileOneIsRecent);
    }

    // What is usual at a reading: the nearest one before it, or for the first one behind it, and the next one then.
    // Another contract is no slip: it goes on.
    struct Beside {
        const ItemValues *usual, *then;
        bool isBefore;
    };
    template <class IsCounted>
    Beside beside(IsCounted isCounted) const
    {
        const auto nearest = [&](size_t step, int direction) {
            while ((step += size_t(direction)) < steps_.size() && !isCounted(steps_[step].reading))
                ;
            return step;
        };
        const auto at = [&](size_t step) { return step < steps_.size() ? &steps_[step].reading : nullptr; };
        const size_t before = nearest(step_, -1), next = nearest(step_, 1);
        return at(before) ? Beside{at(before), at(next), true} : Beside{at(next), at(nearest(next, 1)), false};
    }

    void lookAtMonth(const Step& step)
    {
        if (step.isTooSoon)
            return add(Doubt::Month, step, doubts::tooSoon(step));
        const Beside all = beside([](const ItemValues& each) {
            return isBilled(each) || (hasMonth(each) && kindOf(each.kind) == ReadingKind::Play);
        });
        const ItemValues* next = all.isBefore ? all.then : all.usual;
        if (!hasMonth(step.reading)) {
            // New leaves it empty, so it can be forgotten again and again. More than that is another habit.
            if (all.isBefore && hasMonth(*all.usual))
                monthless_ = 0;
            const bool isForgotten = all.isBefore ? ++monthless_ <= recentReadings
                                                  : next && hasMonth(*next) && (!all.then || hasMonth(*all.then));
            if (isForgotten)
                add(Doubt::Month, step, doubts::month(step));
            return;
        }
        const Delay delay = Delay::of(step.reading);
        if (delay_.fits(delay)) {
            // The reading before was at the end of that month: its bill may have been made. A later end becomes usual.
            const qint64 began = delay.most - step.before.reading.daysTo(step.reading.reading); // day of that month
            const bool isOver =
                all.isBefore ? all.usual->billingMonth == step.reading.billingMonth && Delay::of(*all.usual).most >= 24
                             : step.before.reading.isValid() && began >= 24;
            if (isOver && delay.least > delay_.least + 7)
                add(Doubt::Month, step, doubts::month(step));
            delay_.narrow(delay);
        } else if (next && hasMonth(*next) && delay.fits(Delay::of(*next)) && !delay_.fits(Delay::of(*next)))
            delay_ = delay; // another habit
        else
            add(Doubt::Month, step, doubts::month(step));
    }

    void lookAtPercentages(const Step& step)
    {
        const ItemValues& reading = step.reading;
        const Beside billed = beside([&](const ItemValues& each) { // also a ZERO that brings the contract
            return tellsPercentages(each) && each.company == reading.company;
        });
        const auto isSame = [](const ItemValues& one, const ItemValues& other) {
            return one.commission1 == other.commission1 && one.commission2 == other.commission2;
        };
        if (!billed.usual || isSame(*billed.usual, reading))
            return;
        const ItemValues& usual = *billed.usual;
        // 2 or 200 for 20, or none at all. That the next reading has them too proves nothing: they were offered there.
        const auto isMistyped = [](qint64 one, qint64 usual) {
            return one != usual && (one >= wholeProfit || (10 * one <= usual && usual < wholeProfit));
        };
        const bool isAnyMistyped =
            isMistyped(reading.commission1, usual.commission1) || isMistyped(reading.commission2, usual.commission2);
        const bool isExchanged = reading.commission1 == usual.commission2 && reading.commission2 == usual.commission1;
        if (isAnyMistyped || isExchanged || (billed.isBefore && billed.then && isSame(usual, *billed.then)))
            add(Doubt::Percentages, step, doubts::percentages(step, usual));
    }

    enum class Shown {
        WhileRecent,
        WhileOneIsRecent, // it or the reading that it is counted from, which may be the wrong one
        Always
    };

    void add(Doubt::Kind kind, const Step& step, const doubts::Text& text, Shown shown = Shown::WhileRecent)
    {
        const auto isRecent = [this](size_t place) {
            return place + recentReadings >= readings_.size() || placeOf(readings_[place]).second >= recentRecord_;
        };
        const QString day =
            step.reading.reading.isValid() ? ::text::dateText(step.reading.reading) + u": "_s : QString();
        doubts_.push_back({kind, step.place,
                           shown == Shown::Always || isRecent(step.place)
                               || (shown == Shown::WhileOneIsRecent && step.from && isRecent(*step.from)),
                           day + text.english, day + text.serbian});
    }

    std::span<const Row> readings_;
    QDate today_;
    RecordNumber recentRecord_ = 0; // the latest ones in the table, whatever their dates
    std::vector<Doubt> doubts_;
    std::optional<size_t> last_; // what the next one is counted from
    QDate left_;
    std::vector<Step> steps_;
    size_t step_ = 0;
    Habit habit_;
    size_t monthless_ = recentReadings; // readings since the last one with a month
    Delay delay_;
};

} // namespace

std::vector<Doubt> doubtsOf(std::span<const Row> readings, QDate today)
{
    return Search(readings, today).run();
}

} // namespace accounts
