#include "shared/accounts/account/unfilled_readings.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace accounts {

std::vector<size_t> unfilledReadings(std::span<const tables::Row> readings)
{
    std::vector<size_t> unfilled;
    CountedFrom from;
    for (size_t place = 0; place < readings.size(); ++place)
        if (!from.pass(ItemValues::countedOf(readings[place])))
            unfilled.push_back(place);
    return unfilled;
}

tables::RecordNumber lastCounted(const tables::Table& table, const tables::Order& readings)
{
    // Of several in a row all are unfilled, or none is.
    const tables::RecordNumber last = readings.last();
    const ItemValues values = ItemValues::countedOf(table.row(last));
    tables::RecordNumber record = last;
    ItemValues before = values;
    while (isBegun(before)) {
        record = readings.after(record, -1);
        before = ItemValues::countedOf(table.row(record));
    }
    return record != 0 && isUnfilled(before, values) ? record : last;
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
