#include "shared/accounts/steps/account_readings.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/item_fields.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

// Nobody has filled in those before it; end = all of them. `before` is what stood before them.
template <class Readings>
auto firstCounted(Readings& readings, const CountedValues& before = {})
{
    auto first = readings.end();
    for (auto reading = readings.begin(); reading != readings.end(); ++reading)
        if (!isDeadRow(*reading) && (first == readings.end() || placeOf(*reading) < placeOf(*first))
            && !isUnfilled(before, CountedValues::of(*reading)))
            first = reading;
    return first;
}

} // namespace

ItemValues AccountReadings::countedFrom(const Row& reading) const
{
    const auto first = firstCounted(readings);
    const ItemValues start =
        CountedFrom<ItemValues>().of(first == readings.end() || first->record() == reading.record() ? reading : *first);
    CountedFrom<ItemValues> from;
    if (start.reading.isValid())
        from = CountedFrom(start);
    for (const Row& each : readings)
        if (each.record() != reading.record() && placeOf(each) < placeOf(reading))
            from.pass(ItemValues::of(each));
    return from.of({});
}

QString AccountReadings::otherCompany(const Row& reading) const
{
    QString before, after;
    for (const Row& each : readings) {
        const QString company = each.text(VEZA_).trimmed();
        if (each.record() == reading.record())
            continue;
        if (placeOf(each) < placeOf(reading))
            before = company;
        else if (after.isEmpty())
            after = company;
    }
    const QString own = reading.text(VEZA_).trimmed();
    const auto isOther = [&](const QString& company) { return !company.isEmpty() && company != own; };
    return isOther(after) ? after : isOther(before) ? before : QString();
}

// Start and test counters had earned nothing for a bill. What CALCULATION would make of that, the account says. Where
// one company's readings were emptied, the next company keeps its own profit, as behind early years that were removed.
void AccountReadings::beginAnew(const std::vector<Row>& before)
{
    const auto was = firstCounted(before);
    if (was == before.end() || !was->date(DAT1_).isValid()) // nobody knows where that one belonged
        return;
    CountedValues gone = CountedValues::of(*was);
    gone.reading = {};
    const auto is = firstCounted(readings, gone);
    const bool isEmpty = is == readings.end();
    CountedValues start = kindOf(gone.kind) == ReadingKind::Play ? readStart(*was) : gone;
    start.reading = removedBefore(*was).reading;
    if (isEmptied && !isEmpty && is->record() != was->record()) {
        start = readStart(*is);
        start.reading = std::min(start.reading, is->date(DAT1_).addDays(-1)); // its own day would be a start at 0
    }
    const bool hasStart = start.reading.isValid();
    for (Row& reading : readings) // what nobody has filled in must not pass for a start at 0
        if (!isDeadRow(reading) && (isEmpty || placeOf(reading) < placeOf(*is)))
            reading.set(DAT0_, isEmpty || (hasStart && start.reading != reading.date(DAT1_))
                                   ? start.reading
                                   : reading.date(DAT1_).addDays(-1));
    if (isEmpty || is->record() == was->record() || placeOf(*is) < placeOf(*was))
        return; // it was calculated when it was typed
    is->set(DAT0_, hasStart ? start.reading : is->date(DAT1_));
    OBRACUNAJ_JEDNU_STAVKU(start, *is);
}

} // namespace accounts
