#include "shared/machines/machine_rows.h"

#include "shared/database/fields.h"

#include <algorithm>

namespace machines {

using namespace database;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

namespace {

RecordNumber firstOf(const Table& table, const Row& machine, Records records, Field historyDate)
{
    RecordNumber first = 0;
    table.forEach(table.orderBy(byCode).range({machine.wholeText(ROBS_)}), [&](const Row& found) {
        if ((records == Records::Live || found.date(historyDate) == machine.date(DATOTP_))
            && (first == 0 || found.record() < first))
            first = found.record();
        return true;
    });
    return first;
}

} // namespace

RecordNumber machineRow(const Table& machines, const Row& known, Records records)
{
    // Codes may stand twice for a while; the row number tells which machine was meant.
    const Row row = machines.row(known.record());
    const bool same = row.exists() && row.wholeText(ROBS_) == known.wholeText(ROBS_)
                      && (records == Records::Live || row.date(DATOTP_) == known.date(DATOTP_));
    return same ? row.record() : firstOf(machines, known, records, DATOTP_);
}

RecordNumber cardRow(const Table& cards, const Row& machine, Records records)
{
    return firstOf(cards, machine, records, DAT3_);
}

Row newCard(const Table& cards, const Row& machine)
{
    Row card = cards.blank();
    card.set(ROBS_, machine.wholeText(ROBS_));
    card.set(DAT3_, machine.date(DATOTP_));
    if (card.structure()->find(ODNOS_)) // stock cards have none
        (void)card.setWhole(ODNOS_, 1);
    return card;
}

qint64 counterRatio(const Row& counterCard)
{
    return std::max<qint64>(counterCard.whole(ODNOS_), 1);
}

HeldRow holdMachine(const QString& folder, const Row& known, Records records)
{
    HeldRow held{.table = Table(folder, machineTable(records))};
    if (held.table)
        held.record = machineRow(held.table, known, records);
    if (held.record != 0)
        held.lock = held.table.lock(held.record);
    return held;
}

HeldRow holdCard(const QString& folder, const tables::TableLayout& cards, const Row& machine, Records records)
{
    HeldRow held{.table = Table(folder, cards)};
    if (!held.table)
        return held;
    held.record = cardRow(held.table, machine, records);
    if (held.record != 0)
        held.lock = held.table.lock(held.record);
    return held;
}

} // namespace machines
