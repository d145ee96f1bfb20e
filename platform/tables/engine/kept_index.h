// An index file of an open table: known to be true before it answers, and built anew from the rows when it is not.
#pragma once

#include "platform/tables/engine/sequence.h"

#include <optional>

namespace tables {

class KeptIndex : public Sequence {
public:
    KeptIndex(const IndexSpec& index, KeyExpression key) : index_(index), key_(std::move(key)) {}

    const IndexSpec& spec() const { return index_; }

    // Whether the file is true for the table's present state; repairs it if that can be done.
    bool makeTrue(OpenTable& table);
    bool rebuild(OpenTable& table); // whether it seems true or not

    // For a writer, who holds the folder and has the index true for the state before.
    bool isTrueFor(quint64 changeNumber) const { return trueFor_ == changeNumber; }
    Result move(RecordNumber record, QByteArrayView before, QByteArrayView after);
    Result insert(QByteArrayView key, RecordNumber record) { return file_->insert(key, record); }
    void collectChanges() { file_->collectChanges(); } // until writeCollected()
    Result writeCollected() { return file_->writeCollected(); }
    bool confirm(quint64 changeNumber); // all its entries are right for this state of the table
    void distrust() { trueFor_ = Never; }

    void open(OpenTable& table);
    void close();
    bool flush() { return storage_ && storage_->flush(); }
    // What the last user of a table leaves; to the next one an index is strange that was left beside another file.
    bool leave(const NtxFile::Stamp& stamp) { return file_ && file_->setStamp(stamp); }
    bool isStrangeTo(const NtxFile::Stamp& stamp);

    const KeyExpression* key() const override { return &key_; }
    bool isDescending() const override { return index_.descending; }
    Sequence& ready(OpenTable& table) override;
    bool isBroken() const override { return brokenFor_ == trueFor_; }
    bool toFirst() override { return went(file_->first(place_)); }
    bool toLast() override { return went(file_->last(place_)); }
    bool toBeginning(QByteArrayView keyBeginning) override { return went(file_->find(keyBeginning, place_)); }
    bool toRow(RecordNumber record) override;
    bool next() override { return went(file_->next(place_)); }
    bool previous() override { return went(file_->previous(place_)); }
    RecordNumber record() const override { return place_.record(); }
    QByteArrayView keyHere() const override { return place_.key(); }
    void collect(QByteArrayView keyBeginning, qsizetype alike, std::vector<RecordNumber>& into) override;

private:
    static constexpr quint64 Never = 1; // no settled table bears an odd number

    bool went(const Result& result);
    bool build(OpenTable& table);

    IndexSpec index_;
    KeyExpression key_;
    std::unique_ptr<StorageFile> storage_;
    std::unique_ptr<NtxFile> file_;
    NtxFile::Place place_;
    OpenTable* table_ = nullptr;
    QByteArray row_;
    quint64 trueFor_ = Never;
    quint64 placeFor_ = Never;
    quint64 builtFor_ = Never;
    std::optional<quint64> brokenFor_; // a page that cannot be true was met in this state
    quint64 hopelessFor_ = Never;      // could not be repaired in this state: disk full, or held too long
    std::unique_ptr<PrivateSequence> standIn_;
};

} // namespace tables
