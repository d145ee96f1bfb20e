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

#include <QtEndian>

#include <algorithm>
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

// For each record the one whose reading it counts from: 0 = none, it is the machine's first. Items of machines that do
// not stand in the register are not counted. `looked`: the record that it looks at.
std::vector<RecordNumber> previousRecords(const Table& items, const Table& machines, RecordNumber& looked)
{
    struct Place {
        int machine;
        quint64 day; // as it is stored, so that its bytes decide
        RecordNumber record;
        auto operator<=>(const Place&) const = default;
    };
    std::unordered_map<QString, int> registered;
    machines.forEach([&](const Row& machine) {
        registered.try_emplace(machine.text(ROBS_), int(registered.size()));
        return true;
    });
    std::vector<Place> places;                  // in the order of each account
    std::vector<bool> begun(items.count() + 1); // only these few are looked at again
    tables::BulkRow bulk(items.structure());
    items.forEach([&](const Row& item) {
        bulk.take(item);
        looked = item.record();
        const auto machine = registered.find(bulk.text(ROBS_));
        if (machine == registered.end())
            return true;
        const QByteArrayView day = item.stored(DAT1_);
        places.push_back({machine->second, day.size() == 8 ? qFromBigEndian<quint64>(day.data()) : 0, item.record()});
        // Nearly all have IN.
        begun[item.record()] =
            bulk.text(OPIS_) == newReadingKind && bulk.scaled(ULAZ1_, 2) == 0 && isBegun(readCounted(bulk));
        return true;
    });
    std::ranges::sort(places);

    std::vector<RecordNumber> previous(items.count() + 1, notCounted);
    const auto values = [&](RecordNumber record) {
        looked = record;
        return CountedValues::of(items.row(record));
    };
    RecordNumber last = 0;
    for (int machine = -1; const Place& place : places) {
        if (std::exchange(machine, place.machine) != place.machine)
            last = 0;
        previous[place.record] = last;
        if (!begun[place.record] || !isUnfilled(values(last), values(place.record)))
            last = place.record;
    }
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
        const CountedValues from = last          ? last.mapped()
                                   : before == 0 ? startOf(item)
                                                 : CountedValues::of(items.row(before));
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
