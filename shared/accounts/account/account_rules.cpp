#include "shared/accounts/account/account_rules.h"

#include "shared/database/layouts.h"

#include <algorithm>
#include <limits>

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Row;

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

bool lacksStart(const CountedValues& first)
{
    return first.previousReading.isValid() && first.previousReading < first.reading;
}

bool isUnfilled(const CountedValues& before, const CountedValues& reading)
{
    return isBegun(reading) && (before.hasCounters() || (!before.reading.isValid() && lacksStart(reading)));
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
