#include "platform/tables/engine/kept_index.h"

#include "platform/tables/engine/open_table.h"
#include "platform/tables/engine/sorted_keys.h"

namespace tables {

void KeptIndex::open(OpenTable& table)
{
    table_ = &table;
    row_.resize(table.rowLength());
    Storage& storage = table.folder->storage();
    const QString path = storage.find(table.folder->path(), QString::fromLatin1(index_.file));
    storage_ = storage.open(path, Storage::Mode::ReadWrite);
    if (!storage_)
        storage_ = storage.open(path, Storage::Mode::Read);
    if (!storage_)
        return;
    file_ = std::make_unique<NtxFile>(*storage_);
    const NtxFile::Description& there = file_->description();
    if (!file_->open() || there.width != key_.width() || there.descending != index_.descending
        || there.expression.trimmed().compare(key_.expression(), Qt::CaseInsensitive) != 0)
        file_.reset(); // no index, or one of another key
}

void KeptIndex::close()
{
    file_.reset();
    storage_.reset();
    trueFor_ = Never;
}

bool KeptIndex::isStrangeTo(const NtxFile::Stamp& stamp)
{
    if (!file_)
        return false;
    const NtxFile::Stamp left = file_->stamp();
    if (left == stamp)
        trueFor_ = stamp.changeNumber;
    return left.changeNumber == stamp.changeNumber && left != stamp;
}

bool KeptIndex::makeTrue(OpenTable& table)
{
    const quint64 number = table.header.state.changeNumber;
    const bool isBroken = brokenFor_ == number;
    if (trueFor_ == number && !isBroken)
        return true;
    if (hopelessFor_ == number)
        return false;
    if (file_ && !isBroken && file_->stamp().changeNumber == number) {
        file_->forgetPages();
        trueFor_ = number;
        return true;
    }
    const bool isHopeless = isBroken && builtFor_ == number;
    if (isHopeless || !table.isWritable || !build(table)) {
        hopelessFor_ = table.header.state.changeNumber;
        return false;
    }
    return true;
}

bool KeptIndex::rebuild(OpenTable& table)
{
    brokenFor_ = table.settle().changeNumber;
    builtFor_ = hopelessFor_ = Never;
    return makeTrue(table);
}

bool KeptIndex::build(OpenTable& table)
{
    const Folder::Hold hold(*table.folder);
    if (!hold)
        return false;
    table.settle();
    const quint64 found = table.header.state.changeNumber;
    if (!file_)
        open(table); // it may be there by now, or readable again
    if (storage_ && NtxFile(*storage_).stamp().changeNumber == found) {
        if (file_ && brokenFor_ != found) { // somebody else has repaired it meanwhile
            file_->forgetPages();
            trueFor_ = found;
            return true;
        }
        // Others may be walking in this file; a new number tells them to look again.
        std::vector<KeptIndex*> others;
        for (const auto& index : table.indexes)
            if (index.get() != this && index->file_ && index->file_->stamp().changeNumber == found)
                others.push_back(index.get());
        if (!table.prepareToWrite() || !table.moveOn())
            return false;
        for (KeptIndex* index : others)
            if (index->confirm(table.header.state.changeNumber))
                index->file_->forgetPages();
    }
    table.hasBuiltIndex = true;
    if (!storage_) {
        Storage& storage = table.folder->storage();
        storage_ = storage.open(table.folder->path() + u'/' + QString::fromLatin1(index_.file), Storage::Mode::Create);
        if (!storage_)
            return false;
    }
    const TableState state = table.header.state;
    SortedKeys keys(key_, index_.descending);
    keys.reserve(state.count);
    table.eachRaw(1, state.count, [&](RecordNumber record, const char* row) { keys.add(record, row); });
    keys.sort();
    file_ = std::make_unique<NtxFile>(*storage_);
    size_t place = 0;
    const NtxFile::Description description = {key_.expression(), key_.width(), key_.decimals(), index_.descending};
    const Result built = file_->build(description, [&](NtxEntry& entry) {
        if (place == keys.size())
            return false;
        entry = {keys.key(place), keys.record(place)};
        ++place;
        return true;
    });
    builtFor_ = state.changeNumber;
    return built && confirm(state.changeNumber);
}

bool KeptIndex::confirm(quint64 changeNumber)
{
    trueFor_ = file_ && file_->setStamp({changeNumber, 0, 0}) ? changeNumber : Never;
    return trueFor_ == changeNumber;
}

Result KeptIndex::move(RecordNumber record, QByteArrayView before, QByteArrayView after)
{
    const Result removed = file_->remove(before, record);
    return removed ? file_->insert(after, record) : removed;
}

Sequence& KeptIndex::ready(OpenTable& table)
{
    if (makeTrue(table)) {
        standIn_.reset();
        if (placeFor_ != trueFor_) {
            place_ = {};
            placeFor_ = trueFor_;
        }
        return *this;
    }
    if (!standIn_)
        standIn_ = std::make_unique<PrivateSequence>(key_, index_.descending);
    return standIn_->ready(table);
}

bool KeptIndex::went(const Result& result)
{
    if (result == Outcome::Damaged)
        brokenFor_ = trueFor_;
    else if (result == Outcome::Failed)
        throw ReadFailure(result.detail());
    return result && !place_.atEnd();
}

bool KeptIndex::toRow(RecordNumber record)
{
    if (record == 0 || record > table_->header.state.count)
        return false;
    if (!place_.atEnd() && place_.record() == record)
        return true;
    table_->readRaw(record, 1, row_.data());
    const QByteArray key = key_.of(row_.constData());
    return went(file_->find(key, record, place_)) && place_.record() == record;
}

void KeptIndex::collect(QByteArrayView keyBeginning, qsizetype alike, std::vector<RecordNumber>& into)
{
    (void)went(file_->records(keyBeginning, into, alike));
}

} // namespace tables
