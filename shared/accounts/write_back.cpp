#include "shared/accounts/write_back.h"

#include "platform/tables/stored_number.h"
#include "shared/accounts/counters.h"
#include "shared/accounts/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <QHash>
#include <QSet>

#include <algorithm>
#include <tuple>

namespace accounts {

using namespace database;
using tables::FieldType;
using tables::RecordNumber;
using tables::Row;
using Column = tables::Structure::Column;

namespace {

Field fieldOf(const Column& column)
{
    return Field{column.name.constData()};
}

bool isOneOf(const Column& column, std::initializer_list<Field> fields)
{
    return std::ranges::any_of(fields, [&](Field field) { return column.name == field.name; });
}

bool isWorkedOut(const Column& column)
{
    return isOneOf(column, {ZNAK_, MERVO_});
}

// What the calculation reads and writes: values of two stations must not be mixed here.
bool isCounted(const Column& column)
{
    return column.type == FieldType::Number ? !isOneOf(column, {MESEC_, MIS_, MIS1_, MERVO_})
                                            : isOneOf(column, {DAT0_});
}

// Numbers by value: "12.5" and "12.50" are the same, and so are a blank and 0.
bool isSameValue(const Column& column, const Row& one, const Row& other)
{
    const Field field = fieldOf(column);
    if (one.stored(field) == other.stored(field))
        return true;
    switch (column.type) {
    case FieldType::Number: {
        // What is no number at all must not keep an account from being stored.
        const std::optional<qint64> number = tables::readNumber(one.stored(field), column.decimals);
        return number && number == tables::readNumber(other.stored(field), column.decimals);
    }
    case FieldType::Date: return one.date(field) == other.date(field);
    case FieldType::Text: break;
    }
    return one.text(field) == other.text(field);
}

QByteArray wholeItem(const Row& row)
{
    QByteArray bytes;
    for (const Column& column : row.structure()->columns())
        if (!isWorkedOut(column))
            bytes += row.stored(fieldOf(column));
    return bytes;
}

QByteArray reading(const Row& row)
{
    QByteArray bytes;
    for (const Field field : {ROBS_, DAT1_, SAT1_, LICE_})
        bytes += row.stored(field);
    return bytes;
}

QByteArray counterStates(const Row& row)
{
    QByteArray bytes = row.stored(ROBS_).toByteArray();
    for (const CounterPair& pair : counterPairs)
        bytes += row.stored(pair.in).toByteArray() + row.stored(pair.out).toByteArray();
    for (const Field field : {GAME_, MISTERY_, GAME1_, MISTERY1_})
        bytes += row.stored(field);
    return bytes;
}

QByteArray readingAndCounters(const Row& row)
{
    return reading(row) + counterStates(row);
}

QByteArray origin(const Row& row, RecordNumber record)
{
    return record == 0 ? QByteArray() : row.stored(ROBS_).toByteArray() + QByteArray::number(record);
}

// By what a taken item is known again among the machine's rows; nothing = by nothing.
struct Likeness {
    QByteArray (*ofTaken)(const Row&);
    QByteArray (*ofPresent)(const Row&);
};
constexpr Likeness likenesses[] = {
    {wholeItem, wholeItem}, // nobody changed it
    {readingAndCounters, readingAndCounters},
    {reading, reading},
    // Somebody corrected its date, time or reader, and left in it where he had taken it from. New items have no origin.
    {counterStates, [](const Row& row) { return row.whole(MERVO_) == 0 ? QByteArray() : counterStates(row); }},
    {[](const Row& row) { return origin(row, row.record()); },
     [](const Row& row) { return origin(row, RecordNumber(row.whole(MERVO_))); }},
};

QSet<QString> numbersIn(const tables::Table& table, Field field)
{
    QSet<QString> numbers;
    table.forEach([&](const Row& row) {
        numbers += companyOfItems(row.text(field));
        return true;
    });
    return numbers;
}

} // namespace

bool isSameItem(const Row& one, const Row& other)
{
    return std::ranges::all_of(one.structure()->columns(), [&](const Column& column) {
        return isWorkedOut(column) || isSameValue(column, one, other);
    });
}

std::vector<Row> itemsOf(const tables::Table& archive, const QString& machine)
{
    std::vector<Row> rows;
    archive.forEach(archive.orderBy(byCodeAndReading).range({machine}), [&](const Row& row) {
        rows.push_back(row);
        return true;
    });
    return rows;
}

std::vector<RecordNumber> findItems(const tables::Table& archive, const QString& machine, std::span<const Row> taken)
{
    std::vector<RecordNumber> found(taken.size());
    QSet<RecordNumber> used;
    const auto take = [&](size_t item, RecordNumber record) {
        if (used.contains(record))
            return false;
        used.insert(record);
        found[item] = record;
        return true;
    };
    const std::vector<Row> rows = itemsOf(archive, machine);

    // Each likeness for all items before the next one, and the old place before the one that a pack may have given.
    for (const Likeness& likeness : likenesses) {
        if (std::ranges::find(found, RecordNumber(0)) == found.end())
            break;
        QHash<RecordNumber, QByteArray> byPlace;
        QHash<QByteArray, std::vector<RecordNumber>> byLikeness;
        for (const Row& row : rows) {
            const QByteArray key = likeness.ofPresent(row);
            if (key.isEmpty())
                continue;
            byPlace.insert(row.record(), key);
            byLikeness[key].push_back(row.record());
        }
        for (size_t i = 0; i < taken.size(); ++i) {
            if (const auto there = byPlace.constFind(taken[i].record());
                found[i] == 0 && there != byPlace.constEnd() && *there == likeness.ofTaken(taken[i]))
                take(i, taken[i].record());
        }
        for (size_t i = 0; i < taken.size(); ++i) {
            if (found[i] == 0)
                (void)std::ranges::any_of(byLikeness.value(likeness.ofTaken(taken[i])),
                                          [&](RecordNumber record) { return take(i, record); });
        }
    }
    for (size_t i = 0; i < taken.size(); ++i) {
        if (found[i] != 0 || taken[i].record() == 0)
            continue;
        const Row there = archive.row(taken[i].record());
        if (there.exists() && isCancelled(there) && there.whole(MERVO_) == taken[i].record())
            take(i, there.record());
    }
    return found;
}

bool mergeItem(const Row& taken, const Row& wanted, Row& present)
{
    const std::vector<Column>& columns = present.structure()->columns();
    const bool isRecounted = std::ranges::any_of(
        columns, [&](const Column& column) { return isCounted(column) && !isSameValue(column, taken, wanted); });
    for (const Column& column : columns) {
        const bool isChanged = isCounted(column) ? isRecounted : !isSameValue(column, taken, wanted);
        if (isChanged || isWorkedOut(column))
            present.setStored(fieldOf(column), wanted.stored(fieldOf(column)));
    }
    return isRecounted;
}

void recountAddedElsewhere(const tables::Table& archive, const QString& machine, std::span<const RecordNumber> known,
                           Closing& closing)
{
    const bool hasNew = !std::ranges::all_of(closing.added, isCancelled);
    if (!hasNew && closing.recounted.isEmpty())
        return;
    using enum PlacedReading::From;
    const QSet<RecordNumber> isKnown(known.begin(), known.end());
    std::vector<Row> stored = itemsOf(archive, machine);
    std::vector<PlacedReading> readings;
    for (Row& row : stored)
        if (!closing.changed.contains(row.record()))
            readings.push_back({&row, isKnown.contains(row.record()) ? Both : Elsewhere});
    if (std::ranges::find(readings, Elsewhere, &PlacedReading::from) == readings.end())
        return;
    for (auto& [record, row] : closing.changed)
        if (!isCancelled(row))
            readings.push_back({&row, Both, true});
    std::ranges::sort(readings, {}, [](const PlacedReading& each) { // as the index has them
        return std::pair(each.row->date(DAT1_), each.row->record());
    });
    Closing all = {.recounted = closing.recounted};
    for (Row& row : closing.added) {
        if (isCancelled(row)) {
            all.added.push_back(row);
            continue;
        }
        // Behind all that was seen here. One that came back after somebody had cancelled it goes behind its whole day.
        const auto behindSeen = std::find_if(readings.rbegin(), readings.rend(), [&](const PlacedReading& each) {
            return (each.from != Elsewhere || row.whole(MERVO_) != 0) && each.row->date(DAT1_) <= row.date(DAT1_);
        });
        place(readings, size_t(readings.rend() - behindSeen), row);
    }
    recount(readings, [&](const PlacedReading& before, const PlacedReading& item) {
        return before.from != Both && before.from != item.from
               && (hasNew || closing.recounted.contains(item.row->record()));
    });
    Closing placed = written(readings);
    std::ranges::move(placed.added, std::back_inserter(all.added));
    all.changed = std::move(placed.changed);
    all.changed.merge(closing.changed); // those that are cancelled
    closing = std::move(all);
}

ChangedNumbers::ChangedNumbers(const QString& folder)
    : machines_(folder, APS, tables::Access::Reading), companies_(folder, APFIR, tables::Access::Reading)
{
}

void ChangedNumbers::follow(const tables::Table& archive, const QString& machine, std::span<Row> readings)
{
    const QString now = companyOfItems(machines_.row(machines_.orderBy(byCode).seek({machine})).text(JMBR_));
    for (Row& reading : readings) {
        const QString number = reading.text(VEZA_).trimmed();
        if (number.isEmpty() || now.isEmpty() || number == now)
            continue;
        if (!ofCompanies_) {
            ofCompanies_ = numbersIn(companies_, FMBR_);
            ofMachines_ = numbersIn(machines_, JMBR_);
        }
        const auto hasIt = [&](const Row& item) { return item.text(VEZA_).trimmed() == number; };
        if (ofCompanies_->contains(now) && !ofCompanies_->contains(number) && !ofMachines_.contains(number)
            && std::ranges::none_of(itemsOf(archive, machine), hasIt))
            reading.set(VEZA_, now);
    }
}

} // namespace accounts
