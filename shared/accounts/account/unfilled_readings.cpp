#include "shared/accounts/account/unfilled_readings.h"

#include "shared/accounts/account/account_rules.h"

namespace accounts {

std::vector<size_t> unfilledReadings(std::span<const tables::Row> readings)
{
    std::vector<size_t> unfilled;
    CountedFrom<CountedValues> from;
    for (size_t place = 0; place < readings.size(); ++place)
        if (!from.pass(CountedValues::of(readings[place])))
            unfilled.push_back(place);
    return unfilled;
}

tables::RecordNumber lastCounted(const tables::Table& table, const tables::Order& readings)
{
    // Of several in a row all are unfilled, or none is.
    const tables::RecordNumber last = readings.last();
    const CountedValues values = CountedValues::of(table.row(last));
    tables::RecordNumber record = last;
    CountedValues before = values;
    while (isBegun(before)) {
        record = readings.after(record, -1);
        before = CountedValues::of(table.row(record));
    }
    return record == 0 || !isUnfilled(before, values) ? last : record;
}

} // namespace accounts
