#include "shared/accounts/doubts/bills.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/settings/period.h"

namespace accounts::doubts {

bool hasMonth(const ItemValues& reading)
{
    return reading.billingMonth >= 1 && reading.billingMonth <= 12;
}

namespace {

QDate firstDayOfBill(const ItemValues& reading)
{
    const int month = int(reading.billingMonth);
    return {settings::billingYear(reading.reading, month), month, 1};
}

} // namespace

Delay Delay::of(const ItemValues& reading)
{
    const int most = int(firstDayOfBill(reading).daysTo(reading.reading));
    return {most - 29, most};
}

bool Months::isOdd(std::span<const Step> steps, size_t at)
{
    const Step& step = steps[at];
    const Beside all = beside(steps, at, [](const ItemValues& each) {
        return isBilled(each) || (hasMonth(each) && kindOf(each.kind) == ReadingKind::Play);
    });
    if (!hasMonth(step.reading))
        return isForgotten(all);
    const Delay delay = Delay::of(step.reading);
    if (delay_.fits(delay)) {
        // The reading before was at the end of that month: its bill may have been made. A later end becomes usual.
        const qint64 began = delay.most - step.before.reading.daysTo(step.reading.reading); // day of that month
        const bool isOver =
            all.isBefore ? all.usual->billingMonth == step.reading.billingMonth && Delay::of(*all.usual).most >= 24
                         : step.before.reading.isValid() && began >= 24;
        const bool isAgain = isOver && delay.least > delay_.least + 7;
        delay_.narrow(delay);
        return isAgain;
    }
    const ItemValues* next = all.isBefore ? all.then : all.usual;
    const bool isOtherHabit = next && hasMonth(*next) && delay.fits(Delay::of(*next)) && !delay_.fits(Delay::of(*next));
    if (isOtherHabit)
        delay_ = delay;
    return !isOtherHabit;
}

// New leaves it empty, so it can be forgotten again and again. More than that is another habit.
bool Months::isForgotten(const Beside& all)
{
    if (!all.isBefore)
        return all.usual && hasMonth(*all.usual) && (!all.then || hasMonth(*all.then));
    if (hasMonth(*all.usual))
        monthless_ = 0;
    return ++monthless_ <= recentReadings;
}

bool isAYearEarly(std::span<const Step> steps, size_t at)
{
    const Beside all = beside(steps, at, [](const ItemValues& each) { return isBilled(each) && hasMonth(each); });
    const ItemValues &reading = steps[at].reading, *next = all.isBefore ? all.then : all.usual;
    if (!hasMonth(reading) || !next || steps.front().reading.reading.daysTo(reading.reading) > 100)
        return false;
    const QDate bill = firstDayOfBill(reading), nextBill = firstDayOfBill(*next);
    return bill.addMonths(12) <= nextBill && nextBill <= bill.addMonths(14);
}

std::optional<OddContract> oddContract(std::span<const Step> steps, size_t at)
{
    const ItemValues& reading = steps[at].reading;
    const auto isCounted = [&](const ItemValues& each) { // also a ZERO that brings the contract
        return tellsPercentages(each) && each.company == reading.company;
    };
    Beside billed = beside(steps, at, isCounted);
    if (!billed.usual && reading.commission1 == 0 && reading.commission2 == 0) // forgotten at the next company too
        billed = beside(steps, at, [](const ItemValues& each) { return tellsPercentages(each); });
    if (!billed.usual || isSameContract(*billed.usual, reading))
        return {};
    const ItemValues& usual = *billed.usual;
    // 2 or 200 for 20, 50 or 55 for 5, or none at all. That the next reading has them too proves nothing: they were
    // offered there.
    constexpr qint64 wholeProfit = 100'00; // in hundredths
    const auto isMistyped = [&billed](qint64 one, qint64 usual) {
        return one != usual
               && (one >= wholeProfit || (billed.isBefore && usual > 0 && (one == 10 * usual || one == 11 * usual))
                   || (10 * one <= usual && usual < wholeProfit));
    };
    const bool isAnyMistyped =
        isMistyped(reading.commission1, usual.commission1) || isMistyped(reading.commission2, usual.commission2);
    const bool isExchanged = reading.commission1 == usual.commission2 && reading.commission2 == usual.commission1;
    const auto behind = steps.subspan(at + 1);
    const bool isForOnce =
        std::ranges::any_of(behind.first(std::min(behind.size(), recentReadings)), [&](const Step& each) {
            return isCounted(each.reading) && isSameContract(usual, each.reading);
        });
    // The former company's last reading, entered after the move. What it is counted from may be a clear memory.
    const Beside last = beside(steps, at, [](const ItemValues& each) { return tellsPercentages(each); });
    const bool isFormers = isOtherCompany(steps[at]) && last.isBefore && isSameContract(*last.usual, reading);
    if (!isAnyMistyped && !isExchanged && !(billed.isBefore ? isForOnce : isFormers))
        return {};
    return OddContract{usual, isFormers ? last.usual->company.trimmed() : QString()};
}

} // namespace accounts::doubts
