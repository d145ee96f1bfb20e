#include "platform/tables/engine/sequence.h"

#include "platform/tables/engine/open_table.h"
#include "platform/tables/engine/sorted_keys.h"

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

void RecordSequence::collect(QByteArrayView keyBeginning, qsizetype, std::vector<RecordNumber>& into)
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
    if (trueFor_ == Never || !follow())
        build();
    trueFor_ = table.header.state.changeNumber;
    if (table.isAt(trueFor_))
        moved_.clear();
    place_ = 0;
    return *this;
}

void PrivateSequence::build()
{
    row_.resize(table_->rowLength());
    const RecordNumber count = table_->header.state.count;
    SortedKeys keys(key_, descending_);
    keys.reserve(count);
    table_->eachRaw(1, count, [&](RecordNumber record, const char* row) { keys.add(record, row); });
    keys.sort();
    records_ = keys.records();
    moved_.clear();
}

// Takes the rows that changed out of the list and puts each back where its key now belongs. If the table moves on while
// keys are read, places may come out wrong, but only those of `moved_`, which is then kept, and of rows that the next
// notes will name.
bool PrivateSequence::follow()
{
    constexpr size_t Most = 1000;
    const RecordNumber count = table_->header.state.count;
    if (!table_->changedSince(trueFor_, moved_) || count < records_.size() || count - records_.size() > Most)
        return false;
    for (RecordNumber record = RecordNumber(records_.size()) + 1; record <= count; ++record)
        moved_.push_back(record);
    std::ranges::sort(moved_);
    moved_.erase(std::ranges::unique(moved_).begin(), moved_.end());
    if (moved_.size() > Most)
        return false;
    quint64 endings = 0; // spares most records the search
    for (const RecordNumber record : moved_)
        endings |= quint64(1) << record % 64;
    std::erase_if(records_, [&](RecordNumber record) {
        return (endings >> record % 64 & 1) != 0 && std::ranges::binary_search(moved_, record);
    });
    for (const RecordNumber record : moved_)
        records_.insert(records_.begin() + qint64(placeOf(record)), record);
    return true;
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
    return go(placeOf(record)) && records_[place_] == record;
}

size_t PrivateSequence::placeOf(RecordNumber record) const
{
    const QByteArray wanted = keyOf(record);
    const auto found = std::ranges::lower_bound(records_, record, [&](RecordNumber one, RecordNumber other) {
        const QByteArray& key = keyOf(one);
        if (key != wanted)
            return (key < wanted) != descending_;
        return one < other;
    });
    return size_t(found - records_.begin());
}

void PrivateSequence::collect(QByteArrayView keyBeginning, qsizetype alike, std::vector<RecordNumber>& into)
{
    if (keyBeginning.isEmpty() && alike == 0) {
        into = records_;
        return;
    }
    QByteArray last;
    for (bool isThere = toBeginning(keyBeginning); isThere && keyHere().startsWith(keyBeginning); isThere = next()) {
        const QByteArray key = keyHere().first(alike).toByteArray();
        if (alike > 0 && !into.empty() && key == last)
            into.pop_back();
        last = key;
        into.push_back(record());
    }
}

} // namespace tables
