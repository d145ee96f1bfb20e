#include "platform/tables/maintenance.h"
#include "shared/accounts/recalculation.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <QHash>
#include <QSet>

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

// For each record the one whose reading it counts from; 0 = the machine's first.
std::vector<RecordNumber> previousRecords(const Table& items)
{
    std::vector<QByteArray> codes(items.count() + 1);
    items.forEach([&](const Row& row) {
        codes[row.record()] = row.stored(ROBS_).toByteArray();
        return true;
    });
    std::vector<RecordNumber> previous(codes.size());
    RecordNumber last = 0;
    for (const RecordNumber record : items.orderBy(byCodeAndReading).records()) {
        if (codes[record] == codes[last])
            previous[record] = last;
        last = record;
    }
    return previous;
}

ArchiveAnswer recalculate(const QString& folder, Records records, QStringView registerTitle, QStringView itemsTitle)
{
    const Table machines(folder, machineTable(records), tables::Access::Reading);
    if (!machines)
        return ArchiveAnswer::of(machines.result(), registerTitle);
    QSet<QByteArray> codes;
    machines.forEach([&](const Row& machine) {
        codes.insert(machine.stored(ROBS_).toByteArray());
        return true;
    });

    Table items(folder, itemTable(records), tables::Access::Exclusive);
    if (!items)
        return ArchiveAnswer::of(items.result(), itemsTitle);
    const std::vector<RecordNumber> previous = previousRecords(items);
    // Readings mostly follow each other as they were entered, so the last of each machine is at hand.
    QHash<QByteArray, std::pair<RecordNumber, ItemValues>> latest;
    const Result result = tables::rewrite(items, [&](Row& item) {
        if (isDeadRow(item))
            return false;
        const QByteArray code = item.stored(ROBS_).toByteArray();
        if (!codes.contains(code))
            return true;
        auto& [record, values] = latest[code];
        if (const RecordNumber before = previous[item.record()]; record != before)
            values = ItemValues::of(items.row(before));
        const ItemValues current = ItemValues::of(item);
        setResults(item, calculateItem(values, current));
        record = item.record();
        values = current;
        return true;
    });
    return ArchiveAnswer::of(result ? items.close() : result, itemsTitle);
}

} // namespace

ArchiveAnswer OBRACUNAJ_RADNE_RACUNE(const QString& folder)
{
    return recalculate(folder, Records::Live, u"Radni registar aparata", u"Radni računi aparata");
}

ArchiveAnswer OBRACUNAJ_HISTORY_RACUNE(const QString& folder)
{
    return recalculate(folder, Records::History, u"History registar aparata", u"History računi aparata");
}

} // namespace accounts
