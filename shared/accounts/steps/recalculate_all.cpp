#include "platform/tables/bulk_row.h"
#include "platform/tables/maintenance.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/item_fields.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <limits>
#include <stdexcept>
#include <unordered_map>
#include <utility>

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

constexpr RecordNumber notCounted = std::numeric_limits<RecordNumber>::max();

// `looked`: the record that it looks at.
std::vector<bool> begunReadings(const Table& items, RecordNumber& looked)
{
    std::vector<bool> begun(items.count() + 1);
    tables::BulkRow bulk(items.structure());
    items.forEach([&](const Row& item) {
        bulk.take(item);
        looked = item.record();
        // Nearly all have IN.
        begun[item.record()] =
            bulk.text(OPIS_) == newReadingKind && bulk.scaled(ULAZ1_, 2) == 0 && isBegun(readCounted(bulk));
        return true;
    });
    return begun;
}

// For each record the one whose reading it counts from: 0 = none, it is the machine's first. Items of machines that do
// not stand in the register are not counted.
std::vector<RecordNumber> previousRecords(const Table& items, const Table& machines, RecordNumber& looked)
{
    std::vector<RecordNumber> previous(items.count() + 1, notCounted);
    const tables::Order order = items.orderBy(byCodeAndReading);
    const std::vector<bool> begun = begunReadings(items, looked); // only these few are looked at again
    const auto values = [&](RecordNumber record) {
        looked = record;
        return CountedValues::of(items.row(record));
    };
    machines.forEach([&](const Row& machine) {
        RecordNumber last = 0;
        for (const RecordNumber record : order.range({machine.text(ROBS_)}).records()) {
            previous[record] = last;
            if (!begun[record] || !isUnfilled(values(last), values(record)))
                last = record;
        }
        return true;
    });
    return previous;
}

Result recalculate(const QString& folder, Records records, QStringView registerTitle, QStringView itemsTitle,
                   const std::function<void()>& step)
{
    const Table machines(folder, machineTable(records), tables::Access::Reading);
    if (!machines)
        return machines.result().named(registerTitle);
    Table items(folder, itemTable(records), tables::Access::Exclusive);
    if (!items)
        return items.result().named(itemsTitle);
    std::vector<RecordNumber> previous;
    // Readings mostly stand in the order in which they were taken, so the one before was seen a moment ago.
    std::unordered_map<RecordNumber, CountedValues> lastOfMachines;
    RecordNumber looked = 0;
    tables::BulkRow bulk(items.structure());
    const auto calculate = [&](Row& item) {
        if (step)
            step();
        looked = item.record();
        if (isDeadRow(item))
            return false;
        const RecordNumber before = previous[item.record()];
        if (before == notCounted)
            return true;
        bulk.take(item);
        CountedValues current = readCounted(bulk);
        auto last = lastOfMachines.extract(before);
        CountedValues from = last ? last.mapped() : CountedValues::of(items.row(before));
        from.isUnknown = from.isUnknown || (before == 0 && lacksStart(current));
        writeResults(bulk, calculateItem(from, current));
        item = bulk.row();
        if (last) {
            last.key() = item.record();
            last.mapped() = std::move(current);
            lastOfMachines.insert(std::move(last));
        } else {
            lastOfMachines.emplace(item.record(), std::move(current));
        }
        return true;
    };
    try {
        previous = previousRecords(items, machines, looked);
        const Result result = tables::rewrite(items, calculate);
        return (result ? items.close() : result).named(itemsTitle);
    } catch (const std::overflow_error& error) { // a damaged counter: tell the user which reading to correct
        const Row item = items.row(looked);
        return Result(tables::Outcome::Failed, item.text(ROBS_) + u' ' + text::dateText(item.date(DAT1_)) + u": "_s
                                                   + QString::fromUtf8(error.what()))
            .named(itemsTitle);
    }
}

} // namespace

Result OBRACUNAJ_RADNE_RACUNE(const QString& folder, const std::function<void()>& step)
{
    return recalculate(folder, Records::Live, u"Radni registar aparata", u"Radni računi aparata", step);
}

Result OBRACUNAJ_HISTORY_RACUNE(const QString& folder, const std::function<void()>& step)
{
    return recalculate(folder, Records::History, u"History registar aparata", u"History računi aparata", step);
}

} // namespace accounts
