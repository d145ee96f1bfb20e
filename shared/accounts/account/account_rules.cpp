#include "shared/accounts/account/account_rules.h"

#include "platform/text/numbers.h"
#include "shared/database/layouts.h"

#include <algorithm>
#include <limits>

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Row;
using text::subtract;

AccountPlace placeOf(const Row& reading)
{
    return {reading.date(DAT1_), reading.exists() ? reading.record() : std::numeric_limits<RecordNumber>::max()};
}

std::vector<Row> readingsOf(const tables::Table& items, const QString& machine)
{
    std::vector<Row> readings;
    items.forEach(items.orderBy(byCodeAndReading).range({machine}), [&](const Row& row) {
        readings.push_back(row);
        return true;
    });
    return readings;
}

void readAccounts(const tables::Table& items, Accounts& accounts, const std::function<bool(const Row&)>& see)
{
    for (auto& [machine, readings] : accounts)
        readings.clear();
    items.forEach([&](const Row& row) {
        if (const auto account = accounts.find(row.text(ROBS_)); account != accounts.end())
            account->second.push_back(row);
        return !see || see(row);
    });
    for (auto& [machine, readings] : accounts)
        std::ranges::stable_sort(readings, {}, [](const Row& row) { return row.stored(DAT1_); });
}

namespace {

bool lacksStart(const CountedValues& first)
{
    return first.previousReading.isValid() && first.previousReading < first.reading;
}

} // namespace

CountedValues startOf(const Row& first)
{
    const CountedValues values = CountedValues::of(first);
    CountedValues start;
    if (!lacksStart(values))
        return start;
    start.isUnknown = first.hundredths(ULAZ1d_) == 0;
    if (start.isUnknown)
        return start;
    start.isWorkedOut = true;
    start.reading = values.previousReading;
    for (size_t pair = 0; pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        const CountedValues::States& now = values.counters[pair];
        start.counters[pair] = {subtract(now.in, first.scaled(fields.inPeriod, fields.decimals)),
                                subtract(now.out, first.scaled(fields.outPeriod, fields.decimals))};
    }
    start.game = subtract(values.game, first.hundredths(GAMED_));
    start.mystery = subtract(values.mystery, first.hundredths(MISD_));
    start.game1 = subtract(values.game1, first.hundredths(GAME1D_));
    start.mystery1 = subtract(values.mystery1, first.hundredths(MIS1D_));
    return start;
}

bool isUnfilled(const CountedValues& before, const CountedValues& reading)
{
    return isBegun(reading) && (before.hasCounters() || (!before.reading.isValid() && lacksStart(reading)));
}

std::vector<size_t> unfilledReadings(std::span<const Row> readings)
{
    std::vector<size_t> unfilled;
    CountedFrom<CountedValues> from;
    for (size_t place = 0; place < readings.size(); ++place)
        if (!from.pass(CountedValues::of(readings[place])))
            unfilled.push_back(place);
    return unfilled;
}

RecordNumber lastCounted(const tables::Table& table, const tables::Order& readings)
{
    // Of several in a row all are unfilled, or none is.
    const RecordNumber last = readings.last();
    const CountedValues values = CountedValues::of(table.row(last));
    RecordNumber record = last;
    CountedValues before = values;
    while (isBegun(before)) {
        record = readings.after(record, -1);
        before = CountedValues::of(table.row(record));
    }
    return record == 0 || !isUnfilled(before, values) ? last : record;
}

void calculateAll(std::span<Row> readings)
{
    CountedFrom<CountedValues> from;
    for (Row& reading : readings) {
        OBRACUNAJ_JEDNU_STAVKU(from.of(reading), reading);
        from.pass(CountedValues::of(reading));
    }
}

} // namespace accounts
