#include "shared/accounts/reading/item_calculation.h"

#include "platform/text/numbers.h"
#include "shared/accounts/reading/item_fields.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/accounts/reading/percentages.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;
using text::subtract;

CountedValues CountedValues::of(const Row& item)
{
    return readCounted(item);
}

ItemValues ItemValues::of(const Row& item)
{
    ItemValues values;
    static_cast<CountedValues&>(values) = readCounted(item);
    values.history = item.date(DAT3_);
    values.cleared = item.date(DAT2_);
    values.mysteries = item.whole(MIS_);
    values.jackpots = item.whole(MIS1_);
    values.billingMonth = item.whole(MESEC_);
    values.time = item.text(SAT1_);
    values.reader = item.text(LICE_);
    values.company = item.text(VEZA_);
    values.profit = item.hundredths(ZARA1_);
    values.commissionAmount1 = item.hundredths(PROV0_);
    values.commissionAmount2 = item.hundredths(PROV1_);
    return values;
}

bool CountedValues::hasCounters() const
{
    return std::ranges::any_of(counters, [](const States& pair) { return pair.in != 0 || pair.out != 0; }) || game != 0
           || mystery != 0 || game1 != 0 || mystery1 != 0;
}

bool isBegun(const CountedValues& reading)
{
    return reading.kind == newReadingKind && !reading.hasCounters() && !reading.isUnknown;
}

int fallsBetween(const CountedValues& before, const CountedValues& after)
{
    if (mayFall(kindOf(after.kind)))
        return 0;
    const CountedValues::States &was = before.counters[ElectronicInOut], &is = after.counters[ElectronicInOut];
    return (is.in < was.in) + (is.out < was.out);
}

ItemResults calculateItem(const CountedValues& previous, const CountedValues& current)
{
    ItemResults results;
    results.isKnown =
        current.reading.isValid() && !current.isUnknown && !previous.isUnknown
        && (previous.reading.isValid() || !previous.hasCounters() || fallsBetween(previous, current) == 0);
    if (!results.isKnown)
        return results;
    // Where only the difference tells what was before, it is written also below 0: a typing error can be corrected.
    const bool isKept = previous.isWorkedOut && !mayFall(kindOf(current.kind));
    for (size_t pair = 0; pair < counterPairs.size(); ++pair) {
        const CountedValues::States &before = previous.counters[pair], &now = current.counters[pair];
        const qint64 in = subtract(now.in, before.in), out = subtract(now.out, before.out);
        // A counter that went down was cleared or replaced: it counts nothing for the period.
        const qint64 countedIn = std::max<qint64>(0, in), countedOut = std::max<qint64>(0, out);
        ItemResults::Period& period = results.pairs[pair];
        period.in = isKept ? in : countedIn;
        period.out = isKept ? out : countedOut;
        period.profit = text::withDecimals(countedIn - countedOut, counterPairs[pair].decimals, 2);
        period.payout = PROCENAT_A_KROZ_B(countedOut, countedIn);
    }

    // The second commission comes from the unrounded rest.
    const qint64 profit = results.pairs[ElectronicInOut].profit;
    results.commissionAmount1 = text::multiplyAndDivide(profit, current.commission1, 10'000);
    results.commissionAmount2 = text::multiplyAndDivide(
        profit, secondCommissionBase(10'000, current.commission1) * current.commission2, 100'000'000);

    const bool isFirst = !previous.reading.isValid();
    results.previousReading = isFirst ? current.reading : previous.reading;
    // A mistyped year must not leave the old number of days in the field.
    results.days = isFirst || !current.reading.isValid()
                       ? 0
                       : std::clamp<qint64>(previous.reading.daysTo(current.reading), -999, 9999);

    if (isBegun(current) && previous.hasCounters()) { // the next reading counts all of it
        results.days = 0;
        return results;
    }
    results.game = subtract(current.game, previous.game);
    results.mystery = subtract(current.mystery, previous.mystery);
    results.game1 = subtract(current.game1, previous.game1);
    results.mystery1 = subtract(current.mystery1, previous.mystery1);

    if (kindOf(current.kind) == ReadingKind::Zero) { // days and game counters stay as calculated
        results.pairs = {};
        results.commissionAmount1 = results.commissionAmount2 = 0;
    }
    return results;
}

void setResults(Row& item, const ItemResults& results)
{
    writeResults(item, results);
}

void OBRACUNAJ_JEDNU_STAVKU(const CountedValues& previous, Row& item)
{
    setResults(item, calculateItem(previous, CountedValues::of(item)));
}

} // namespace accounts
