// What keeps the rows of one open table in an order: an index file, a private list, or the records themselves.
// Each has one place on which it stands; the answers are true for the state that ready() was called in.
#pragma once

#include "platform/tables/engine/key.h"
#include "platform/tables/engine/ntx.h"

#include <memory>
#include <vector>

namespace tables {

struct OpenTable;

class Sequence {
public:
    virtual ~Sequence() = default;

    virtual const KeyExpression* key() const { return nullptr; }
    virtual bool isDescending() const { return false; }

    // The sequence to ask now, true for the table's present state; it may be a stand-in.
    virtual Sequence& ready(OpenTable& table) = 0;
    virtual bool isBroken() const { return false; } // an answer came from a page that cannot be true

    // Each tells whether there is such an entry.
    virtual bool toFirst() = 0;
    virtual bool toLast() = 0;
    virtual bool toBeginning(QByteArrayView keyBeginning) = 0; // the first entry whose key does not come before it
    virtual bool toRow(RecordNumber record) = 0;
    virtual bool next() = 0;
    virtual bool previous() = 0;
    virtual RecordNumber record() const = 0;
    virtual QByteArrayView keyHere() const = 0;

    // All records whose key begins so; with `alike`, of those in a row whose keys agree that far only the last one.
    virtual void collect(QByteArrayView keyBeginning, qsizetype alike, std::vector<RecordNumber>& into) = 0;
};

class RecordSequence : public Sequence {
public:
    Sequence& ready(OpenTable& table) override;
    bool toFirst() override { return go(1); }
    bool toLast() override { return go(count_); }
    bool toBeginning(QByteArrayView) override { return go(0); }
    bool toRow(RecordNumber record) override { return go(record); }
    bool next() override { return go(record_ + 1); }
    bool previous() override { return go(record_ - 1); }
    RecordNumber record() const override { return record_; }
    QByteArrayView keyHere() const override { return {}; }
    void collect(QByteArrayView keyBeginning, qsizetype alike, std::vector<RecordNumber>& into) override;

private:
    bool go(RecordNumber record);

    RecordNumber count_ = 0;
    RecordNumber record_ = 0;
};

// A sorted list of record numbers in memory; keys are read from the rows when they are needed.
class PrivateSequence : public Sequence {
public:
    PrivateSequence(KeyExpression key, bool descending) : key_(std::move(key)), descending_(descending) {}

    const KeyExpression* key() const override { return &key_; }
    bool isDescending() const override { return descending_; }
    Sequence& ready(OpenTable& table) override;
    bool toFirst() override { return go(0); }
    bool toLast() override { return go(records_.size() - 1); }
    bool toBeginning(QByteArrayView keyBeginning) override;
    bool toRow(RecordNumber record) override;
    bool next() override { return go(place_ + 1); }
    bool previous() override { return go(place_ - 1); }
    RecordNumber record() const override { return records_[place_]; }
    QByteArrayView keyHere() const override;
    void collect(QByteArrayView keyBeginning, qsizetype alike, std::vector<RecordNumber>& into) override;

private:
    static constexpr quint64 Never = 1; // no settled table bears an odd number

    bool go(size_t place);
    const QByteArray& keyOf(RecordNumber record) const;
    size_t placeOf(RecordNumber record) const; // where its key belongs
    void build();
    bool follow(); // false = build it anew

    KeyExpression key_;
    bool descending_;
    OpenTable* table_ = nullptr;
    quint64 trueFor_ = Never;
    std::vector<RecordNumber> records_;
    std::vector<RecordNumber> moved_; // whose keys were read while somebody was writing
    size_t place_ = 0;
    mutable QByteArray row_;
    mutable QByteArray keyRead_;
};

} // namespace tables
