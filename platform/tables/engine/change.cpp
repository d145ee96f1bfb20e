#include "platform/tables/engine/change.h"

#include "platform/files/refusal.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <stdexcept>

namespace tables {

namespace {

constexpr size_t MostNoted = 500; // rows of one change; after more of them orders in memory are made anew

Result failure(const StorageFile& file)
{
    return {Outcome::Failed, file.error()};
}

struct Span {
    qsizetype from;
    qsizetype to; // behind the last byte that differs
};

Span difference(const RowChange& row)
{
    const auto [before, after] = std::ranges::mismatch(row.before, row.after);
    qsizetype to = row.after.size();
    const qsizetype from = after - row.after.begin();
    while (to > from && row.before[to - 1] == row.after[to - 1])
        --to;
    return {from, to};
}

} // namespace

Change::Change(Folder& folder, bool lasting, quint64 id) : folder_(folder), hold_(folder), isLasting_(lasting), id_(id)
{
}

Change::~Change()
{
    if (isDone_ || !hold_)
        return;
    for (const Part& part : parts_)
        if (part.what.countAfter > part.what.countBefore && part.table->file)
            (void)clearBehind(*part.table);
}

// Behind the last row the disk holds nothing: what is left of an appended row after a power cut must not look like one.
Result Change::clearBehind(OpenTable& table)
{
    const qint64 end = table.header.offset(table.header.state.count + 1);
    const qint64 size = table.file->size();
    if (size >= 0 && size <= end + 1)
        return Outcome::Ok;
    return size >= 0 && table.file->resize(end) && table.file->flush() ? Result() : failure(*table.file);
}

// A file that the caller has open twice is one part.
Change::Part* Change::known(const OpenTable& table)
{
    const auto found = std::ranges::find(parts_, table.path, [](const Part& part) { return part.table->path; });
    return found == parts_.end() ? nullptr : &*found;
}

Result Change::part(OpenTable& table, Part*& found)
{
    found = known(table);
    if (found != nullptr)
        return Outcome::Ok;
    if (!table.file || !table.isWritable)
        return {Outcome::Failed, table.path + u": not open for writing"_s};
    const bool isJustOpened = table.openedIn != 0 && table.openedIn == folder_.stillness();
    if (!isJustOpened && table.lookAtFile.isTime() && !table.file->isInPlace()) {
        table.lookAtFile.soon();
        return table.replaced();
    }
    if (table.folder.get() != &folder_)
        throw std::logic_error("a change of tables in two folders");
    if (const Result result = table.checkLocks(); !result)
        return result;
    table.settle();
    if (table.isRestored)
        return table.replaced();
    for (const auto& index : table.indexes)
        index->makeTrue(table);
    if (const Result result = table.mark(); !result)
        return result;

    Part& part = parts_.emplace_back(table);
    part.what.file = table.path.mid(folder_.path().size() + 1);
    part.what.changeNumber = table.header.state.changeNumber + 1;
    part.what.headerLength = table.header.length;
    part.what.rowLength = table.rowLength();
    part.what.countBefore = part.what.countAfter = table.header.state.count;
    for (const auto& index : table.indexes)
        part.appendedKeys.emplace_back(*index->key(), index->isDescending());
    found = &part;
    return Outcome::Ok;
}

QByteArray Change::bytesOf(OpenTable& table, RecordNumber record)
{
    if (const Part* const part = known(table))
        if (const auto place = part->places.find(record); place != part->places.end())
            return part->what.rows[place->second].after;
    QByteArray bytes(table.rowLength(), '\0');
    table.readRaw(record, 1, bytes.data());
    return bytes;
}

Result Change::store(OpenTable& table, const Row& row, bool onlyIfUnchanged)
{
    Part* part = nullptr;
    if (const Result result = this->part(table, part); !result)
        return result;
    checkStructure(table, row);
    const RecordNumber record = row.record();
    if (record == 0 || record > part->what.countBefore)
        return Outcome::Missing;
    if (table.isLockedByOther(record))
        return Outcome::Held;
    auto place = part->places.find(record);
    if (place == part->places.end()) {
        const QByteArray bytes = bytesOf(*part->table, record);
        place = part->places.emplace(record, part->what.rows.size()).first;
        part->what.rows.push_back({record, bytes, bytes});
    }
    RowChange& change = part->what.rows[place->second];
    if (onlyIfUnchanged && change.before != (row.isChanged() ? row.asRead_ : row.bytes_))
        return Outcome::Changed;
    row.writeChanges(change.after.data());
    return Outcome::Ok;
}

void Change::checkStructure(const OpenTable& table, const Row& row)
{
    if (row.structure_ != table.header.structure && !(row.structure_ && *row.structure_ == *table.header.structure))
        throw std::logic_error("a row of another table");
}

Result Change::append(OpenTable& table, const Row& row)
{
    checkStructure(table, row);
    return append(table, std::span(row.bytes_.constData(), size_t(row.bytes_.size())));
}

Result Change::append(OpenTable& table, std::span<const char> rows)
{
    Part* part = nullptr;
    if (const Result result = this->part(table, part); !result)
        return result;
    OpenTable& open = *part->table;
    TableChange& what = part->what;
    const size_t length = size_t(what.rowLength);
    const size_t count = rows.size() / length;
    if (count > std::numeric_limits<RecordNumber>::max() - what.countAfter)
        return {Outcome::Failed, open.path + u": full"_s};
    if (what.countAfter == what.countBefore)
        if (const Result result = clearBehind(open); !result)
            return result;
    // Behind the last row nobody looks until the count says so.
    const RecordNumber first = what.countAfter + 1;
    part->hasEnd = rows.size() < 10'000; // a copy costs less than a write of its own
    QByteArray withEnd;
    if (part->hasEnd)
        withEnd = QByteArrayView(rows).toByteArray() + EndOfTable;
    if (!open.file->write(open.header.offset(first), withEnd.isEmpty() ? rows : std::span<const char>(withEnd))) {
        const Result why = failure(*open.file);
        if (what.countAfter == what.countBefore) // else it goes with the rows before it, when the change is given up
            (void)clearBehind(open);
        return why;
    }
    what.countAfter += RecordNumber(count);
    part->isLasting = part->isLasting || QByteArrayView(rows).contains('\0');
    for (size_t i = 0; i < count; ++i) {
        const std::span<const char> row = rows.subspan(i * length, length);
        what.appendedChecksum = checksum(row, what.appendedChecksum);
        if (!part->isBulk())
            for (SortedKeys& keys : part->appendedKeys)
                keys.add(first + RecordNumber(i), row.data());
    }
    return Outcome::Ok;
}

Result Change::replace(OpenTable& table, const QString& finishedFile)
{
    Part* part = nullptr;
    if (const Result result = this->part(table, part); !result)
        return result;
    if (table.access != Access::Exclusive || !finishedFile.startsWith(folder_.path() + u'/'))
        throw std::logic_error("only a table held exclusively is replaced, and by a file of its folder");
    QString error;
    const std::unique_ptr<StorageFile> file = folder_.storage().open(finishedFile, Storage::Mode::ReadWrite, &error);
    TableHeader header;
    if (!file)
        return {Outcome::Failed, error};
    if (const Result result = readHeader(*file, header); !result)
        return result;
    // Its number goes on from the old file's, so that every index and every list notices.
    if (!writeChangeNumber(*file, part->what.changeNumber + 3) || !writeUnflushed(*file, header.state.count + 1)
        || !file->flush())
        return failure(*file);
    part->what.finishedFile = finishedFile.mid(folder_.path().size() + 1);
    return Outcome::Ok;
}

// A row that lies in one block of the disk is old or new after a power cut; one that crosses a border could be torn.
bool Change::crossesBlock(const OpenTable& table, const RowChange& row)
{
    const Span span = difference(row);
    const qint64 place = table.header.offset(row.record);
    return (place + span.from) / DiskBlock != (place + span.to - 1) / DiskBlock;
}

Result Change::commit()
{
    for (Part& part : parts_)
        std::erase_if(part.what.rows, [](const RowChange& row) { return row.before == row.after; });
    std::erase_if(parts_, [](const Part& part) {
        const TableChange& what = part.what;
        return what.rows.empty() && what.countAfter == what.countBefore && what.finishedFile.isEmpty();
    });
    if (parts_.empty()) {
        isDone_ = true;
        return Outcome::Ok;
    }
    folder_.noteChange();
    bool needsJournal = isLasting_;
    for (const Part& part : parts_) {
        isLasting_ = isLasting_ || part.isLasting || std::ranges::any_of(part.what.rows, [&](const RowChange& row) {
                         return crossesBlock(*part.table, row);
                     });
        needsJournal = needsJournal || !part.what.rows.empty();
    }
    std::vector<TableChange> journal;
    for (Part& part : parts_) {
        const size_t rows = part.what.rows.size();
        part.what.numberAfter = part.what.changeNumber - 1 + 2 * (rows == 0 || rows > MostNoted ? 1 : rows);
        StorageFile& file = *part.table->file;
        const bool hasAppended = part.what.countAfter > part.what.countBefore;
        if (hasAppended && !part.hasEnd
            && !file.write(part.table->header.offset(part.what.countAfter + 1), std::span(&EndOfTable, 1)))
            return failure(file);
        if (hasAppended && isLasting_ && part.table->header.state.isMarked() && !file.flush())
            return failure(file);
        if (const Result result = part.table->flushMark(); !result) // the appended rows, too
            return result;
        if (needsJournal)
            journal.push_back(std::move(part.what));
    }
    if (needsJournal) {
        const bool isBegun = folder_.journal().begin(journal, isLasting_, id_);
        for (size_t i = 0; i < parts_.size(); ++i)
            parts_[i].what = std::move(journal[i]);
        if (!isBegun) {
            const QString error = folder_.journal().error();
            isDone_ = !folder_.journal().abandon(); // else it may come to pass after all, and needs the appended rows
            return {Outcome::Failed, error};
        }
    }
    for (Part& part : parts_)
        if (const Result result = write(part); !result)
            return undo(result, needsJournal);
    bool isReplaced = false;
    for (Part& part : parts_) {
        if (part.what.finishedFile.isEmpty())
            continue;
        if (const Result result = replaceFile(part, isReplaced); !result) {
            // With one file in place there is no way back; whoever comes next puts the others there.
            isDone_ = isReplaced;
            return isReplaced ? result : undo(result, needsJournal);
        }
    }
    isDone_ = true;
    for (Part& part : parts_) {
        if (!part.what.finishedFile.isEmpty())
            continue;
        noteRows(part);
        // From here on readers see the new state.
        if (!writeChangeNumber(*part.table->file, part.what.numberAfter))
            return failure(*part.table->file);
        part.table->header.state.changeNumber = part.what.numberAfter;
        if (isLasting_)
            part.table->flushedAt = part.what.numberAfter;
        part.table->header.state.count = part.what.countAfter;
        part.table->seenIn = folder_.stillness();
    }
    if (needsJournal)
        (void)folder_.journal().end(); // if not, the next one finds it done
    return Outcome::Ok;
}

void Change::noteRows(const Part& part)
{
    std::vector<RecordNumber> records;
    for (const RowChange& row : part.what.rows)
        records.push_back(row.record);
    if (records.size() > MostNoted)
        return;
    if (records.empty())
        records.push_back(0);
    folder_.journal().note(part.table->tag(), part.what.changeNumber + 1, records);
}

Result Change::write(Part& part)
{
    if (!part.what.finishedFile.isEmpty())
        return Outcome::Ok;
    StorageFile& file = *part.table->file;
    if (!writeChangeNumber(file, part.what.changeNumber))
        return failure(file);
    for (const RowChange& row : part.what.rows) {
        const Span span = difference(row);
        if (!file.write(part.table->header.offset(row.record) + span.from,
                        std::span(row.after).subspan(size_t(span.from), size_t(span.to - span.from))))
            return failure(file);
    }
    if (const Result result = writeKeys(part); !result)
        return result;
    const bool hasAppended = part.what.countAfter != part.what.countBefore;
    if (hasAppended && !writeCount(file, part.what.countAfter))
        return failure(file);
    // The appended rows are on the disk already, and all before them.
    if (hasAppended && isLasting_ && !writeUnflushed(file, part.what.countAfter + 1))
        return failure(file);
    return isLasting_ && !file.flush() ? failure(file) : Result();
}

Result Change::writeKeys(Part& part)
{
    OpenTable& table = *part.table;
    for (size_t i = 0; i < table.indexes.size(); ++i) {
        KeptIndex& index = *table.indexes[i];
        if (!index.isTrueFor(part.what.changeNumber - 1))
            continue; // whoever asks next builds it
        index.distrust();
        if (part.isBulk())
            continue;
        Result result;
        SortedKeys& keys = part.appendedKeys[i];
        keys.sort();
        const bool isMany = keys.size() + part.what.rows.size() > 1;
        if (isMany)
            index.collectChanges();
        for (const RowChange& row : part.what.rows) {
            const QByteArray before = index.key()->of(row.before.constData());
            const QByteArray after = index.key()->of(row.after.constData());
            if (result && before != after)
                result = index.move(row.record, before, after);
        }
        for (size_t place = 0; place < keys.size() && result; ++place)
            result = index.insert(keys.key(place), keys.record(place));
        if (result && isMany)
            result = index.writeCollected();
        if (result == Outcome::Failed)
            return result;
        if (result && !index.confirm(part.what.numberAfter))
            return {Outcome::Failed, table.path};
    }
    return Outcome::Ok;
}

Result Change::replaceFile(Part& part, bool& isReplaced)
{
    OpenTable& table = *part.table;
    const QString finished = folder_.path() + u'/' + part.what.finishedFile;
    table.file.reset(); // some systems replace no open file
    const bool isDone = folder_.storage().replace(finished, table.path);
    QString error = isDone ? table.path : table.path + u'\n' + files::refusal(finished);
    isReplaced = isReplaced || isDone;
    const bool isLasting = isDone && folder_.storage().flushFolder(folder_.path());
    table.file = folder_.storage().open(table.path, Storage::Mode::ReadWrite, &error);
    if (!table.file)
        return {Outcome::Failed, error};
    if (const Result result = readHeader(*table.file, table.header); !result)
        return result;
    return isLasting ? Result() : Result(Outcome::Failed, error);
}

// Something could not be written: the rows get their old bytes back, and the keys are built anew when somebody asks.
Result Change::undo(const Result& why, bool hasJournal)
{
    bool isUndone = true;
    for (Part& part : parts_) {
        OpenTable& table = *part.table;
        if (!table.file || !part.what.finishedFile.isEmpty())
            continue;
        for (const RowChange& row : part.what.rows)
            isUndone = table.file->write(table.header.offset(row.record), row.before) && isUndone;
        isUndone = writeCount(*table.file, part.what.countBefore) && isUndone;
        isUndone = (!isLasting_ || table.file->flush()) && isUndone;
        for (const auto& index : table.indexes)
            index->distrust();
    }
    if (hasJournal)
        isUndone = isUndone && folder_.journal().abandon();
    // If not even that worked, the journal stays: whoever comes next and can write brings the change to its end.
    isDone_ = !isUndone;
    for (Part& part : parts_)
        if (isUndone && part.table->file && part.what.finishedFile.isEmpty())
            (void)writeChangeNumber(*part.table->file, part.what.numberAfter + 2);
    return why;
}

} // namespace tables
