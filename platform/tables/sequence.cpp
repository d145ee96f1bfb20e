#include "platform/tables/sequence.h"

#include "platform/tables/open_table.h"
#include "platform/tables/sorted_keys.h"

#include <algorithm>
#include <numeric>

namespace tables {

Sequence& RecordSequence::ready(OpenTable& table)
{
    count_ = table.header.state.count;
    return *this;
}

bool RecordSequence::go(RecordNumber record)
{
    if (record == 0 || record > count_)
        return false;
    record_ = record;
    return true;
}

void RecordSequence::collect(QByteArrayView keyBeginning, std::vector<RecordNumber>& into)
{
    if (!keyBeginning.isEmpty())
        return;
    into.resize(count_);
    std::iota(into.begin(), into.end(), 1);
}

Sequence& PrivateSequence::ready(OpenTable& table)
{
    table_ = &table;
    if (trueFor_ == table.header.state.changeNumber)
        return *this;
    row_.resize(table.rowLength());
    SortedKeys keys(key_, descending_);
    const TableState state = table.header.state;
    keys.reserve(state.count);
    table.eachRaw(1, state.count, [&](RecordNumber record, const char* row) { keys.add(record, row); });
    keys.sort();
    records_ = keys.records();
    trueFor_ = state.changeNumber;
    place_ = 0;
    return *this;
}

bool PrivateSequence::go(size_t place)
{
    if (place >= records_.size())
        return false;
    place_ = place;
    return true;
}

const QByteArray& PrivateSequence::keyOf(RecordNumber record) const
{
    table_->readRaw(record, 1, row_.data());
    keyRead_ = key_.of(row_.constData());
    return keyRead_;
}

QByteArrayView PrivateSequence::keyHere() const
{
    return keyOf(record());
}

bool PrivateSequence::toBeginning(QByteArrayView keyBeginning)
{
    const auto comesBefore = [&](RecordNumber record, QByteArrayView beginning) {
        const QByteArrayView key = QByteArrayView(keyOf(record)).first(beginning.size());
        return descending_ ? key > beginning : key < beginning;
    };
    const auto found = std::lower_bound(records_.begin(), records_.end(), keyBeginning, comesBefore);
    return go(size_t(found - records_.begin()));
}

bool PrivateSequence::toRow(RecordNumber record)
{
    if (record == 0 || record > table_->header.state.count)
        return false;
    if (place_ < records_.size() && records_[place_] == record)
        return true;
    const QByteArray wanted = keyOf(record);
    const auto found = std::ranges::lower_bound(records_, record, [&](RecordNumber one, RecordNumber other) {
        const QByteArray& key = keyOf(one);
        if (key != wanted)
            return (key < wanted) != descending_;
        return one < other;
    });
    return go(size_t(found - records_.begin())) && records_[place_] == record;
}

void PrivateSequence::collect(QByteArrayView keyBeginning, std::vector<RecordNumber>& into)
{
    if (keyBeginning.isEmpty()) {
        into = records_;
        return;
    }
    for (bool isThere = toBeginning(keyBeginning); isThere && keyHere().startsWith(keyBeginning); isThere = next())
        into.push_back(record());
}

} // namespace tables
