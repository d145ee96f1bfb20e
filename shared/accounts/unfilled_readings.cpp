#include "shared/accounts/unfilled_readings.h"

#include "shared/accounts/operation_types.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace accounts {

namespace {

bool isAllZero(const ItemValues& reading)
{
    return std::ranges::all_of(reading.counters,
                               [](const ItemValues::States& pair) { return pair.in == 0 && pair.out == 0; })
           && reading.game == 0 && reading.mystery == 0 && reading.game1 == 0 && reading.mystery1 == 0;
}

// As New writes it.
bool isBegun(const ItemValues& reading)
{
    return reading.kind == newReadingKind && isAllZero(reading);
}

} // namespace

bool isUnfilled(const ItemValues& before, const ItemValues& reading)
{
    return isBegun(reading) && !isAllZero(before);
}

std::vector<size_t> unfilledReadings(std::span<const tables::Row> readings)
{
    std::vector<size_t> unfilled;
    ItemValues before;
    for (size_t place = 0; place < readings.size(); ++place) {
        ItemValues reading = ItemValues::countedOf(readings[place]);
        if (isUnfilled(before, reading))
            unfilled.push_back(place);
        else
            before = std::move(reading);
    }
    return unfilled;
}

bool endsUnfilled(const tables::Table& table, const tables::Order& readings)
{
    const tables::RecordNumber last = readings.last();
    ItemValues reading = ItemValues::countedOf(table.row(last));
    if (!isBegun(reading))
        return false;
    // Of several in a row all are unfilled, or none is.
    for (tables::RecordNumber record = last; isBegun(reading);) {
        record = readings.after(record, -1);
        reading = ItemValues::countedOf(table.row(record));
    }
    return !isAllZero(reading);
}

QStringList machinesWithUnfilled(const tables::Table& table, const tables::Order& readings,
                                 const std::function<bool(const tables::Row&)>& asked)
{
    QStringList machines;
    std::vector<tables::Row> account; // of one machine
    const auto look = [&] {
        const std::vector<size_t> unfilled = unfilledReadings(account);
        if (std::ranges::any_of(unfilled, [&](size_t place) { return asked(account[place]); }))
            machines += account.front().text(database::ROBS_);
        account.clear();
    };
    table.forEach(readings, [&](const tables::Row& row) {
        if (!account.empty() && account.front().text(database::ROBS_) != row.text(database::ROBS_))
            look();
        if (!row.markedDeleted())
            account.push_back(row);
        return true;
    });
    look();
    return machines;
}

} // namespace accounts
