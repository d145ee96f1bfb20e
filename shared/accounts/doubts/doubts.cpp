#include "shared/accounts/doubts/doubts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/doubts/bills.h"
#include "shared/accounts/doubts/doubt_texts.h"
#include "shared/accounts/doubts/habits.h"
#include "shared/accounts/doubts/recent_readings.h"
#include "shared/accounts/reading/operation_types.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <utility>

namespace accounts {

using namespace database;
using doubts::hasMonth;
using doubts::Step;
using tables::Row;

namespace {

const ItemValues::States& statesOf(const ItemValues& reading)
{
    return reading.counters[ElectronicInOut];
}

class Search {
public:
    Search(std::span<const Row> readings, QDate today) : readings_(readings), today_(today), recent_(readings) {}

    std::vector<Doubt> run()
    {
        try {
            firstEnteredFrom_.resize(readings_.size());
            tables::RecordNumber first = std::numeric_limits<tables::RecordNumber>::max();
            for (size_t place = readings_.size(); place-- > 0;)
                firstEnteredFrom_[place] = first = std::min(first, placeOf(readings_[place]).second);
            CountedFrom<ItemValues> from;
            for (size_t place = 0; place < readings_.size(); ++place)
                lookAtReading(place, from);
            for (step_ = 0; step_ < steps_.size(); ++step_)
                lookAtStep(steps_[step_]);
        } catch (const std::overflow_error&) { // a damaged counter, behind which nothing can be calculated
        }
        std::ranges::stable_sort(doubts_, {}, &Doubt::kind);
        putOldProfitsFirst();
        return std::move(doubts_);
    }

private:
    // An old profit tells that another reading was corrected or deleted. Whoever corrects its own reading calculates
    // that anew, and the trace is gone.
    void putOldProfitsFirst()
    {
        for (auto old = std::ranges::find(doubts_, Doubt::Profit, &Doubt::kind);
             old != doubts_.end() && old->kind == Doubt::Profit; ++old) {
            const auto own = std::ranges::find(doubts_.begin(), old, old->place, &Doubt::place);
            std::rotate(own, old, old + 1);
        }
    }

    void lookAtReading(size_t place, CountedFrom<ItemValues>& from)
    {
        const Row& row = readings_[place];
        Step step{{.reading = ItemValues::of(row), .before = from.of(row)}, place, last_, left_};
        // What is entered late within that stay stands before its other readings.
        const bool isOfThatStay =
            place + 1 < readings_.size() && readings_[place + 1].date(DAT3_) == step.before.history;
        step.lastRead = isOfThatStay ? QDate() : lastRead(step);
        const QDate day = step.reading.reading;
        if (!day.isValid())
            add(Doubt::Date, step, doubts::dateMissing(step), Shown::Always); // the one behind its day counts it too
        else if (today_ < day)
            add(Doubt::Date, step, doubts::dateAfterToday(step, today_));
        // Behind a clear memory zeros may be meant, but not without a month.
        const bool isLeftEmpty = isBegun(step.reading) && !hasMonth(step.reading) && hasMonths_
                                 && kindOf(step.before.kind) == ReadingKind::ClearMemory;
        hasMonths_ |= hasMonth(step.reading) && kindOf(step.reading.kind) == ReadingKind::Play;
        if (isLeftEmpty || !from.pass(step.reading))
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
        step.isFollowedThatDay = isFollowedThatDay(step);
        step.isClearedThatDay = step.isFollowedThatDay && kindOfNext(step) == ReadingKind::ClearMemory;
        step.misdated = misdated(step);
        const Step* before = stepBefore(step_);
        step.isBeforeUnread = before && mayFall(kindOf(step.before.kind)) && isUnread(*before)
                              && step.before.reading < step.reading.reading; // else it is this one
        step.isTooSoon = habit_.isTooSoon(double(statesOf(step.reading).in - statesOf(step.before).in), step.days);
        lookAtProfit(step);
        lookAtCounters(step);
        lookAtCompany(step);
        // Behind higher counters it brings no profit.
        const bool isLowerPlay = kindOf(step.reading.kind) == ReadingKind::Play && isLower(step.before, step.reading);
        if ((isBilled(step.reading) && doubts::isAYearEarly(steps_, step_))
            || ((isBilled(step.reading) || isLowerPlay) && isEnteredAYearLate(step)))
            add(Doubt::Date, step, doubts::aYearEarly(step));
        if (!isBilled(step.reading))
            return;
        if (step.isTooSoon)
            add(Doubt::Month, step, doubts::tooSoon(step));
        else if (months_.isOdd(steps_, step_))
            add(Doubt::Month, step, doubts::month(step));
        if (const auto contracts = doubts::oddContract(steps_, step_))
            add(Doubt::Percentages, step, doubts::percentages(step, contracts->usual, contracts->former));
    }

    // Entered behind a reading of almost a year later: the old year was typed.
    bool isEnteredAYearLate(const Step& step) const
    {
        const QDate later = step.reading.reading.addDays(300);
        const auto from =
            std::ranges::lower_bound(readings_, later, {}, [](const Row& row) { return row.date(DAT1_); });
        return from != readings_.end()
               && firstEnteredFrom_[size_t(from - readings_.begin())] < placeOf(readings_[step.place]).second;
    }

    bool isFollowedThatDay(const Step& step) const
    {
        if (step.place + 1 == readings_.size())
            return false;
        const CountedValues next = CountedValues::of(readings_[step.place + 1]);
        return next.reading == step.reading.reading && !isBegun(next);
    }

    ReadingKind kindOfNext(const Step& step) const { return kindOf(readings_[step.place + 1].text(OPIS_)); }
    bool isReadThen(const Step& step) const { return step.isFollowedThatDay && kindOfNext(step) == ReadingKind::Play; }

    // A clear memory or ZERO belongs where the counters fall. One beside this step may have the date of another day.
    std::vector<doubts::Misdated> misdated(const Step& step) const
    {
        const auto isReset = [](const Step* each) { return each && each->from && mayFall(kindOf(each->reading.kind)); };
        const Step *last = stepBefore(step_), *reset = last ? stepBefore(step_ - 1) : nullptr;
        if (isReset(last))
            return {{last->reading, step.reading.reading, true}};
        std::vector<doubts::Misdated> found;
        if (isReset(reset) && isLower(step.before, step.reading)
            && isGoingOn(statesOf(reset->before), statesOf(last->reading)))
            found.push_back({reset->reading, last->reading.reading, cleared_ < 2});
        const auto behind = std::span(steps_).subspan(step_ + 1);
        const auto soon = behind.first(std::min(behind.size(), recentReadings));
        const auto next = std::ranges::find_if(soon, [&](const Step& each) { return isReset(&each); });
        if (next != soon.end() && step.before.reading < step.reading.reading && isBegunBetween(step, next->reading))
            found.push_back({next->reading, step.before.reading, false});
        return found;
    }

    // Whether this step may be counted from there: the counters fell, or it is another board's higher ones.
    static bool isBegunBetween(const Step& step, const ItemValues& reset)
    {
        const ItemValues::States &was = statesOf(step.before), &began = statesOf(reset), &is = statesOf(step.reading);
        return isLower(step.before, step.reading)
               || (was.in < began.in && began.in < is.in && was.out < began.out && began.out < is.out);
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
            add(Doubt::Profit, step, oldProfit(step, now), Shown::Always);
    }

    doubts::Text oldProfit(const Step& step, qint64 now) const
    {
        const std::optional<ItemValues> gone = goneBefore(step);
        return gone ? doubts::countedFromOther(step, now, *gone) : doubts::oldProfit(step, now);
    }

    // What it was counted from, when that is no longer there: a reading, a clear memory or another board's ZERO.
    std::optional<ItemValues> goneBefore(const Step& step) const
    {
        const QDate own = step.reading.reading, day = std::min(step.reading.previousReading, own);
        if (!step.from || !day.isValid() || (day == own && (step.before.reading == own || !isCountedWhole(step))))
            return {};
        ItemValues gone;
        static_cast<CountedValues&>(gone) = removedBefore(readings_[step.place]);
        gone.reading = day == own ? step.before.reading : day; // entered anew it is the last of its day
        if (isCountedWhole(step))
            gone.kind = u"CMC"_s;
        else if (step.before.reading == day && isOfOtherBoard(step, statesOf(gone)))
            gone.kind = u"ZERO"_s;
        const bool isThere = std::ranges::any_of(readings_.first(step.place), [&](const Row& each) {
            return each.date(DAT1_) == day && (gone.kind.isEmpty() || statesOf(ItemValues::of(each)) == statesOf(gone));
        });
        return isThere ? std::nullopt : std::optional(gone);
    }

    // A corrected reading has mostly one other counter. One that was lower than before has counted nothing: that does
    // not tell what it was counted from.
    bool isOfOtherBoard(const Step& step, const ItemValues::States& began) const
    {
        const ItemValues::States &was = statesOf(step.before), &is = statesOf(step.reading);
        return was.in != began.in && was.out != began.out && is.in != began.in && is.out != began.out
               && !habit_.isNear(double(began.in - was.in), double(began.out - was.out));
    }

    // As behind a clear memory, though none stands there.
    static bool isCountedWhole(const Step& step)
    {
        const ItemValues::States& is = statesOf(step.reading);
        return step.reading.profit == is.in - is.out && !mayFall(kindOf(step.before.kind));
    }

    void lookAtCounters(const Step& step)
    {
        const ItemValues::States &was = statesOf(step.before), &is = statesOf(step.reading);
        const ReadingKind kind = kindOf(step.reading.kind);
        if (kind == ReadingKind::Zero && isStartMistyped(was, is))
            add(Doubt::Lower, step, doubts::startMistyped(step));
        if (!step.from)
            habit_.begin(double(is.in), double(is.out));
        else if (kind == ReadingKind::ClearMemory)
            lookAtClearing(step);
        else if (isLower(step.before, step.reading))
            add(Doubt::Lower, step, doubts::lower(step));
        else if (kind == ReadingKind::Play && habit_.isKnown() && lacksInAndOut(step.before, step.reading))
            add(Doubt::NoCounters, step, doubts::countersMissing(step));
        else if (kind == ReadingKind::Play)
            lookAtPlay(step, double(is.in - was.in), double(is.out - was.out));
        else
            lookAtStates(step, double(is.in - was.in), double(is.out - was.out));
    }

    // No board has paid out much more than it took, and one that has played a while has paid out something.
    bool isStartMistyped(const ItemValues::States& was, const ItemValues::States& is) const
    {
        if (is.out == 0)
            return habit_.isKnown() && habit_.isMuch(double(is.in));
        return is.in == 0
               || (is.in > 0 && is.out > is.in * 5 / 4 && habit_.isMuch(double(is.out - is.in)) && !isGoingOn(was, is));
    }

    void lookAtClearing(const Step& step)
    {
        const bool wasCleared = statesOf(step.before) == ItemValues::States();
        if (const Step* last = stepBefore(step_); last && wasCleared && isLeftHalfTyped(last->reading))
            add(Doubt::NoCounters, *last, doubts::countersMissing(*last));
        if (statesOf(step.reading) != ItemValues::States())
            add(Doubt::Lower, step, doubts::notCleared(step));
        else if (wasCleared && mayFall(kindOf(step.before.kind)))
            add(Doubt::Lower, step, doubts::clearsNothing(step, isReadThen(step)));
        else if (!wasCleared && isUnread(step))
            add(Doubt::Unbilled, step, doubts::clearedUnread(step));
    }

    // A machine that has stood still is cleared too, and what is typed last tells whether somebody has read it.
    bool isLeftHalfTyped(const ItemValues& reading) const
    {
        const auto hasPercentages = [](const ItemValues& of) { return of.commission1 != 0 || of.commission2 != 0; };
        const auto billed = doubts::beside(steps_, step_, [](const ItemValues& each) { return isBilled(each); });
        return isBegun(reading) && !hasPercentages(reading) && billed.usual && hasPercentages(*billed.usual);
    }

    // Where counters begin anew, somebody has read the old ones just before, unless the machine came from elsewhere.
    static bool isUnread(const Step& step)
    {
        return step.lastRead.isValid()
               || (step.days > 3 && step.before.company == step.reading.company
                   && step.before.history == step.reading.history);
    }

    // A transfer bears the day of the last reading, or one soon after it. What is entered for it stands before this
    // one.
    static QDate lastRead(const Step& step)
    {
        const QDate left = step.before.history;
        return left != step.reading.history && step.before.reading.daysTo(left) > 3
                   ? std::min(left, step.reading.reading.addDays(-1))
                   : QDate();
    }

    // ZERO, INIT and TEST bring no bill.
    void lookAtStates(const Step& step, double in, double out)
    {
        const Step& first = steps_.front();
        const bool isZero = kindOf(step.reading.kind) == ReadingKind::Zero;
        const bool isEmpty = statesOf(step.reading) == ItemValues::States();
        // A transfer bears the day of the last reading there.
        const bool isLastMissing =
            step.before.history != step.reading.history && step.before.reading < step.before.history;
        if (!isZero && isEmpty && statesOf(step.before) != ItemValues::States())
            add(Doubt::NoCounters, step, doubts::countersMissing(step));
        else if (isZero && step.from == first.place && isEnteredLate(first))
            add(Doubt::Lower, first, doubts::beforeTheFirst(first));
        else if (kindOf(step.before.kind) == ReadingKind::ClearMemory && isEmpty
                 && statesOf(step.before) == ItemValues::States() && isUnread(step))
            add(Doubt::Lower, step, doubts::clearsNothing(step, isReadThen(step))); // entered as one
        else if (in > 0 && out >= 0 && habit_.isMuch(in) && !habit_.isFarMore(in, out, isZero ? 3 : 20)
                 && (step.days > 3 || (isLastMissing && !isMistypedBeside(in, out))))
            add(Doubt::Unbilled, step, doubts::unbilled(step));
        else if (isZero && step.before.hasCounters() && isUnread(step)
                 && (in < 0 || out < 0 || habit_.isFarMore(in, out, 3)))
            add(Doubt::Unbilled, step, doubts::clearedUnread(step));
        else if (isZero && !isEmpty)
            lookAtStart(step);
    }

    // At the next place a machine begins with what it had when it left.
    void lookAtStart(Step step)
    {
        const auto isGone = [&](const Step& each) {
            return each.reading.history.isValid() && each.reading.history != step.reading.history;
        };
        const auto before = std::span(steps_).first(step_).last(std::min(step_, recentReadings));
        const auto gone = std::ranges::find_if(before.rbegin(), before.rend(), isGone);
        const auto isStart = [](const Step& each) { return kindOf(each.reading.kind) == ReadingKind::Zero; };
        if (gone == before.rend() || std::any_of(before.rbegin(), gone, isStart))
            return;
        const ItemValues::States &left = statesOf(gone->reading), &is = statesOf(step.reading);
        const double in = double(is.in - left.in), out = double(is.out - left.out);
        const bool isRead = gone->place != step.from; // there, before this
        if (isRead ? in < 0 || out < 0 || is.in >= statesOf(step.before).in || !habit_.isNear(in, out)
                   : !isMistypedBeside(in, out) && !isMistypedBeside(out, in)) // another board's are both others
            return;
        step.misdated = isRead ? std::vector{doubts::Misdated{step.reading, gone->reading.reading, true}}
                               : std::vector<doubts::Misdated>();
        step.before = gone->reading;
        add(Doubt::Lower, step, doubts::leftOtherwise(step));
    }

    // The other one shows that it went on, but for what somebody plays who tries it.
    bool isMistypedBeside(double step, double other) const
    {
        return (step < 0 || habit_.isMuch(step)) && other >= 0 && !habit_.isMuch(10 * other);
    }

    // When what follows it was there already. So does a clear memory, which no account begins with.
    bool isEnteredLate(const Step& step) const
    {
        return kindOf(step.reading.kind) == ReadingKind::ClearMemory
               || placeOf(readings_[step.place + 1]).second < placeOf(readings_[step.place]).second;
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

    void lookAtPlay(const Step& step, double in, double out)
    {
        if (isTypedTwice(step, in, out) || isClearingForgotten(step, in) || isOtherBoard(step, in, out)
            || isOdd(step, in, out))
            add(Doubt::Jump, step, doubts::outOfProportion(step));
        else if (step.lastRead.isValid() && step.reading.history.isValid() && isBilled(step.reading)) // of another stay
            add(Doubt::Unbilled, step, doubts::billedHere(step));
        // It may have stood before it played.
        habit_.add(in, out, kindOf(step.before.kind) == ReadingKind::Zero ? std::min(step.days, 31.0) : step.days);
        cleared_ = isCleared(step) ? cleared_ + 1 : 0;
    }

    // IN as OUT too. Behind a clear memory nobody knows yet how far they are apart.
    bool isTypedTwice(const Step& step, double in, double out) const
    {
        const ItemValues::States& is = statesOf(step.reading);
        return is.in == is.out && habit_.isMuch(in / 4)
               && (kindOf(step.before.kind) == ReadingKind::ClearMemory || !habit_.isPaidOut(in, out, 4));
    }

    static bool isCleared(const Step& step) { return mayFall(kindOf(step.before.kind)) && !step.before.hasCounters(); }

    // Some machines are cleared at each reading.
    bool isClearingForgotten(const Step& step, double in) const
    {
        return cleared_ > recentReadings && kindOf(step.before.kind) == ReadingKind::Play && step.before.hasCounters()
               && step.before.billingMonth != step.reading.billingMonth
               && habit_.isUsualRather(double(statesOf(step.reading).in), in);
    }

    bool isOtherBoard(const Step& step, double in, double out) const
    {
        return (!mayFall(kindOf(step.before.kind)) && !step.misdated.empty() && habit_.isKnown()
                && habit_.isFarMore(in, out, 5))
               || habit_.isBeyond(in, out, step.days) || isStartMissing(step, in, out) || isMovedWithout(step, in, out);
    }

    // At the next place it got another board, and no ZERO.
    bool isMovedWithout(const Step& step, double in, double out) const
    {
        return step.before.history != step.reading.history && step.before.history.isValid()
               && !mayFall(kindOf(step.before.kind)) && habit_.isKnown() && habit_.isFarMore(in, out, 4)
               && habit_.isFarMoreDaily(in, step.days);
    }

    // Its ZERO was left empty.
    bool isStartMissing(const Step& step, double in, double out) const
    {
        return kindOf(step.before.kind) == ReadingKind::Zero && !step.before.hasCounters()
               && habit_.isFarMore(in, out, 2) && habit_.isFarMoreDaily(in, step.days);
    }

    bool isOdd(const Step& step, double in, double out) const
    {
        // Behind a clear memory the counters go on from where they stood before it: it never was, or came later.
        const Step* reset = firstReset();
        const bool isAgain = reset && statesOf(reset->reading).in < statesOf(reset->before).in
                             && isGoingOn(statesOf(reset->before), statesOf(step.reading));
        const bool isOneDay = isAgain && reset->reading.reading == step.reading.reading;
        // Nobody is paid for days without a game. And behind a clear memory no counter is lower than before: one that
        // is 0 beside the other was mostly left out.
        const bool isOneAlone = (in == 0 && out > 0 && step.days > 3) || (in > 0 && statesOf(step.reading).out == 0);
        if (!isAgain && !isOneAlone && isGoneOnFrom(step))
            return false;
        // Where start counters were mistyped, no later reading tells.
        const bool isStarted = kindOf(step.before.kind) == ReadingKind::Zero && step.before.hasCounters();
        const double luckTimes = isOneAlone ? 5 : isStarted ? 16 : doubts::usualLuck;
        return !habit_.isPaidOut(in, out, luckTimes) || habit_.isFarMore(in, out, isOneDay ? 0 : 20)
               || (isAgain
                   && (isOfOtherMachine(*reset, step) || habit_.isFarMoreDaily(in, step.days)
                       || statesOf(step.reading) == statesOf(reset->before)));
    }

    // A board that begins lower hardly passes the old one's counters at once.
    bool isOfOtherMachine(const Step& zero, const Step& step) const
    {
        const qint64 in = statesOf(step.reading).in;
        const double fromOld = double(in - statesOf(zero.before).in), from = double(in - statesOf(zero.reading).in);
        return kindOf(zero.reading.kind) == ReadingKind::Zero && zero.reading.hasCounters()
               && habit_.isFarMore(from, 0, 1.2) && habit_.isUsualRather(fromOld, from);
    }

    // Of what began anew right before this step the one that took the counters away.
    const Step* firstReset() const
    {
        size_t step = step_;
        const Step* reset = nullptr;
        for (const Step* before = stepBefore(step); before && doubts::beginsAnew(before->reading); --step) {
            reset = before;
            before = statesOf(reset->before) == ItemValues::States() ? stepBefore(step - 1) : nullptr;
        }
        return reset;
    }

    // Then it was no mistyped counter. Behind a ZERO that may be the wrong one.
    bool isGoneOnFrom(const Step& step) const
    {
        if (kindOf(step.before.kind) == ReadingKind::Zero || step_ + 1 == steps_.size()
            || steps_[step_ + 1].from != step.place || mayFall(kindOf(steps_[step_ + 1].reading.kind)))
            return false;
        const ItemValues::States &was = statesOf(step.reading), &is = statesOf(steps_[step_ + 1].reading);
        return is.in >= was.in && is.out >= was.out
               && habit_.isPaidOut(double(is.in - was.in), double(is.out - was.out));
    }

    // After a transfer to the history the machine had left: what comes later belongs to the next company.
    void lookAtCompany(const Step& step)
    {
        const QString here = step.reading.company.trimmed();
        const QDate wentThere = step.before.history, wentHere = step.reading.history;
        const bool hasLeft = (step.before.reading <= step.left && step.left < step.reading.reading)
                             || (wentThere.isValid() && wentThere < wentHere); // two moves on one day
        // What was read before the next company's start counters is not its own.
        const Step* next = step_ + 1 < steps_.size() ? &steps_[step_ + 1] : nullptr;
        const bool isBeforeStart =
            next && kindOf(next->reading.kind) == ReadingKind::Zero
            && (next->reading.reading == step.reading.reading
                || placeOf(readings_[next->place]).second < placeOf(readings_[step.place]).second)
            && next->reading.company.trimmed() == here && doubts::isSameContract(step.before, step.reading);
        if (!step.from || !isOtherCompany(step) || (hasLeft && !isBeforeStart))
            return;
        // The next company's ZERO or clear memory between two readings of this one takes its last money away.
        const Step* from = stepBefore(step_);
        const bool isTakenAway = from && from->from && mayFall(kindOf(from->reading.kind))
                                 && from->before.company.trimmed() == here
                                 && kindOf(step.reading.kind) == ReadingKind::Play;
        if (isBilled(step.reading) || isTakenAway)
            add(Doubt::Company, step, doubts::otherCompany(step, isTakenAway));
    }

    enum class Shown { WhileRecent, Always };

    void add(Doubt::Kind kind, const Step& step, const doubts::Text& text, Shown shown = Shown::WhileRecent)
    {
        const QString day =
            step.reading.reading.isValid() ? ::text::dateText(step.reading.reading) + u": "_s : QString();
        doubts_.push_back({kind, step.place, shown == Shown::Always || recent_.holds(step.place), day + text.english,
                           day + text.serbian});
    }

    std::span<const Row> readings_;
    QDate today_;
    std::vector<tables::RecordNumber> firstEnteredFrom_; // of a reading and all behind it
    RecentReadings recent_;
    std::vector<Doubt> doubts_;
    std::optional<size_t> last_; // what the next one is counted from
    QDate left_;
    std::vector<Step> steps_;
    size_t step_ = 0;
    doubts::Habit habit_;
    bool hasMonths_ = false;
    size_t cleared_ = 0; // readings in a row that followed a clear memory
    doubts::Months months_;
};

} // namespace

std::vector<Doubt> doubtsOf(std::span<const Row> readings, QDate today)
{
    return Search(readings, today).run();
}

} // namespace accounts
