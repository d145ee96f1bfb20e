#include "platform/tables/open_table.h"

#include <QDir>

#include <algorithm>
#include <chrono>
#include <optional>
#include <thread>

namespace tables {

namespace {

using namespace std::chrono_literals;
constexpr auto LongestWait = 10s; // for a reader while somebody writes; longer means that his machine hangs

QByteArray plainKey(const char* key)
{
    return QByteArray(key).replace(' ', "").toUpper();
}

} // namespace

// Every table has a range of the lock file to itself; only the name decides, so that a new file keeps its locks.
qint64 OpenTable::placeOfLocks(const QString& path)
{
    const quint64 sum = checksum(path.mid(path.lastIndexOf(u'/') + 1).toUpper().toUtf8());
    return qint64((sum >> 34) | 1) << 32;
}

std::shared_ptr<OpenTable> OpenTable::open(const QString& folder, const QString& name, const TableLayout* layout,
                                           Access access, Result& result, std::shared_ptr<Storage> own)
{
    Storage& storage = own ? *own : usedStorage();
    const QString cleanFolder = QDir::cleanPath(folder);
    const QString fullName = name.contains(u'.') ? name : name + QStringLiteral(".DBF");
    const QString path = storage.find(cleanFolder, fullName);
    if (folder.isEmpty() || !storage.exists(path)) {
        result = {Outcome::Missing, path};
        return nullptr;
    }
    auto table = std::make_shared<OpenTable>();
    table->ownStorage = std::move(own);
    table->folder = Folder::of(storage, cleanFolder);
    table->path = path;
    table->lockPlace = placeOfLocks(path);
    table->access = access;
    table->hasLayout = layout != nullptr;

    // Somebody else's folder gets no lock file from merely reading in it.
    const bool reading = access == Access::Reading;
    if (!reading || layout != nullptr || storage.exists(table->folder->lockFile())) {
        QString error;
        table->locks = storage.openLocks(table->folder->lockFile(), &error);
        if (!table->locks && !reading) {
            result = {Outcome::Failed, error};
            return nullptr;
        }
    }
    std::optional<Folder::Hold> hold;
    if (table->locks && !table->locks->isReadOnly()) {
        hold.emplace(*table->folder);
        if (!*hold && (!reading || hold->result() == Outcome::Held)) {
            result = hold->result();
            return nullptr;
        }
    }
    const bool isHolding = hold && *hold;
    result = table->openLocked(layout, isHolding);
    if (!result) {
        if (result.detail().isEmpty() || !result.detail().contains(path))
            result = {result.outcome(), path + QStringLiteral(": ") + result.detail()};
        table->file.reset(); // nothing was written; there is nothing to leave clean
        return nullptr;
    }
    return table;
}

Result OpenTable::openLocked(const TableLayout* layout, bool isHolding)
{
    const auto kind = access == Access::Exclusive ? StorageLocks::Kind::Exclusive : StorageLocks::Kind::Shared;
    if (locks && !locks->tryLock(lockPlace, 1, kind))
        return Outcome::Held;
    QString error;
    file = folder->storage().open(path, Storage::Mode::ReadWrite, &error);
    isWritable = file != nullptr;
    if (!file && access == Access::Reading)
        file = folder->storage().open(path, Storage::Mode::Read, &error);
    if (!file)
        return {Outcome::Failed, error};
    if (const Result result = readHeader(*file, header); !result)
        return result;
    const bool mayMend = isHolding && isWritable;
    const bool isFirst = mayMend && !locks->isHeldByOther(lockPlace, 1);
    if (header.state.count > header.fitting && !(isFirst && header.state.unflushed != 0))
        return {Outcome::Damaged, QStringLiteral("shorter than its number of rows")};

    if (layout != nullptr)
        for (const IndexSpec& index : layout->indexes)
            if (std::optional<KeyExpression> key = KeyExpression::parse(index.key, *header.structure)) {
                indexes.push_back(std::make_shared<KeptIndex>(index, *std::move(key)));
                indexes.back()->open(*this);
            }
    if (!header.state.isSettled())
        settle();
    if (isFirst)
        if (const Result result = checkAsFirst(); !result && access != Access::Reading)
            return result;
    if (access != Access::Reading)
        for (const auto& index : indexes)
            index->makeTrue(*this);
    return Outcome::Ok;
}

// Nobody else has the table open: was it left clean, and has no foreign program or copy touched it since?
Result OpenTable::checkAsFirst()
{
    TableState& state = header.state;
    if (state.unflushed != 0) {
        hasWritten = true;
        const RecordNumber sound = soundRows();
        if (sound < state.count) {
            if (!writeCount(*file, sound))
                return {Outcome::Failed, file->error()};
            state.count = sound;
        }
        return moveOn();
    }
    const NtxFile::Stamp stamp = {state.changeNumber, quint64(folder->storage().modified(path)), quint64(file->size()), 0};
    const bool isStrange = std::ranges::any_of(indexes, [&](const auto& index) { return index->isStrangeTo(stamp); });
    if (!isStrange)
        return Outcome::Ok;
    const Result result = prepareToWrite();
    return result ? moveOn() : result;
}

// After a power cut the last rows may be missing or half there. What the disk never got reads as zeros, which no row
// holds that was not waited for.
RecordNumber OpenTable::soundRows() const
{
    const RecordNumber count = std::min(header.state.count, header.fitting);
    RecordNumber sound = std::min(count, header.state.certainRows());
    bool isWhole = true;
    eachRaw(sound + 1, count, [&](RecordNumber record, const char* row) {
        isWhole = isWhole && (*row == ' ' || *row == '*') && !QByteArrayView(row, rowLength()).contains('\0');
        if (isWhole)
            sound = record;
    });
    return sound;
}

OpenTable::~OpenTable()
{
    (void)close();
}

Result OpenTable::close()
{
    if (!file)
        return Outcome::Ok;
    Result result;
    TableState state;
    if (isWritable && !ownStorage) {
        const bool isReadable = readState(*file, state);
        const bool needsFlush = hasWritten && !(isReadable && flushedAt == state.changeNumber);
        if (needsFlush && !file->flush())
            result = {Outcome::Failed, file->error()};
        else if (needsFlush && isReadable)
            flushedAt = state.changeNumber;
        const bool isClean = !hasWritten && !hasBuiltIndex && isReadable && state.unflushed == 0;
        if (!isClean) {
            const Folder::Hold hold(*folder);
            if (result && hold && hasLayout && !locks->isHeldByOther(lockPlace, 1))
                leaveClean();
            if (locks)
                locks->unlock(lockPlace, 1); // of two that close at once, one must find itself the last
        }
    }
    file.reset();
    for (const auto& index : indexes)
        index->close();
    locks.reset();
    lockedRows.clear();
    return result;
}

// The last user of a table: from here on indexes are known as true by the table's time and size. If anything fails the
// next user finds the mark and repairs.
void OpenTable::leaveClean()
{
    try {
        settle();
        bool isFlushed = header.state.unflushed == 0 || header.state.changeNumber == flushedAt || file->flush();
        for (const auto& index : indexes)
            isFlushed = index->makeTrue(*this) && index->flush() && isFlushed;
        if (!isFlushed || (header.state.unflushed != 0 && !writeUnflushed(*file, 0)))
            return;
        const quint64 size = quint64(file->size());
        file.reset(); // some systems set the time only now
        const quint64 modified = quint64(folder->storage().modified(path));
        for (const auto& index : indexes)
            (void)index->leave({header.state.changeNumber, modified, size, 0});
    } catch (const ReadFailure&) {
    }
}

bool OpenTable::isAt(quint64 changeNumber) const
{
    TableState now;
    if (!readState(*file, now))
        throw ReadFailure(file->error());
    return now.changeNumber == changeNumber;
}

bool OpenTable::isStill(quint64 changeNumber)
{
    if (isAt(changeNumber))
        return true;
    settle();
    return false;
}

const TableState& OpenTable::settle()
{
    const auto end = std::chrono::steady_clock::now() + LongestWait;
    for (auto pause = 0us;; pause = std::min<std::chrono::microseconds>(pause + 20us, 1ms)) {
        TableState now;
        if (!readState(*file, now))
            throw ReadFailure(file->error());
        if (now.isSettled()) {
            header.state = now;
            return header.state;
        }
        if (std::chrono::steady_clock::now() > end)
            throw ReadFailure(path + QStringLiteral(": somebody has been writing for too long"));
        if (!folder->isWrittenByOther()) {
            const Folder::Hold hold(*folder); // finishes what lies in the journal
            if (!hold && hold.result() != Outcome::Held) {
                header.state = now; // a copy or a share that cannot be written: its rows are read as they are
                return header.state;
            }
            // An odd number without a journal: rows are whole, keys may be missing.
            if (hold && readState(*file, now) && !now.isSettled())
                (void)writeChangeNumber(*file, now.changeNumber + 3);
        }
        std::this_thread::sleep_for(pause);
    }
}

void OpenTable::readRaw(RecordNumber from, RecordNumber rows, char* into) const
{
    const qint64 length = qint64(rows) * rowLength();
    const qint64 found = file->read(header.offset(from), std::span(into, size_t(length)));
    if (found != length)
        throw ReadFailure(found < 0 ? file->error() : path + QStringLiteral(": shorter than its number of rows"));
}

bool OpenTable::read(RecordNumber record, char* into)
{
    return look([&] {
        if (record == 0 || record > header.state.count)
            return false;
        readRaw(record, 1, into);
        return true;
    });
}

bool OpenTable::readRow(RecordNumber record, Row& row)
{
    row.bytes_.resize(rowLength());
    if (!read(record, row.bytes_.data()))
        return false;
    row.structure_ = header.structure;
    row.record_ = record;
    row.changed_.clear();
    row.asRead_.clear();
    return true;
}

void OpenTable::becomes(Row& row, RecordNumber record, const QByteArray& bytes) const
{
    row.bytes_ = bytes;
    row.record_ = record;
    row.changed_.clear();
    row.asRead_.clear();
}

void OpenTable::eachRow(const std::function<bool(const Row&)>& visit)
{
    const int length = rowLength();
    std::vector<char> block;
    Row row(header.structure);
    for (RecordNumber next = 1;;) {
        const RecordNumber rows = look([&]() -> RecordNumber {
            if (next > header.state.count)
                return 0;
            const RecordNumber found = std::min(rowsInBlock(), header.state.count - next + 1);
            if (block.size() < size_t(found) * size_t(length))
                block.resize(size_t(found) * size_t(length));
            readRaw(next, found, block.data());
            return found;
        });
        if (rows == 0)
            return;
        // A visitor may write; what he changed is read again.
        const quint64 changes = folder->changes();
        for (const char* from = block.data(); from != block.data() + qint64(rows) * length; from += length) {
            std::copy_n(from, length, row.bytes_.data());
            row.record_ = next++;
            if (!visit(row))
                return;
            if (folder->changes() != changes)
                break;
        }
    }
}

bool OpenTable::changedSince(quint64 changeNumber, std::vector<RecordNumber>& records) const
{
    const Journal* const notes = folder->notes();
    TableState now;
    return notes != nullptr && notes->noted(tag(), changeNumber, header.state.changeNumber, records)
           // Notes are written over in time; those that were read just now were not.
           && readState(*file, now) && now.changeNumber - changeNumber < Journal::MostNotes;
}

Result OpenTable::mark()
{
    hasWritten = true;
    if (header.state.unflushed != 0)
        return Outcome::Ok;
    const quint32 certain = (header.state.count + 1) | TableState::Unsure;
    if (!writeUnflushed(*file, certain))
        return {Outcome::Failed, file->error()};
    header.state.unflushed = certain;
    return Outcome::Ok;
}

Result OpenTable::flushMark()
{
    if (header.state.isMarked())
        return Outcome::Ok;
    const quint32 certain = header.state.unflushed & ~TableState::Unsure;
    if (!file->flush() || !writeUnflushed(*file, certain))
        return {Outcome::Failed, file->error()};
    header.state.unflushed = certain;
    return Outcome::Ok;
}

Result OpenTable::prepareToWrite()
{
    const Result result = mark();
    return result ? flushMark() : result;
}

// Far on: after a power cut an index may bear the number of a change that the table itself has lost.
Result OpenTable::moveOn()
{
    const quint64 next = (header.state.changeNumber | 0xFFFF'FFFF) + 1;
    if (!writeChangeNumber(*file, next))
        return {Outcome::Failed, file->error()};
    header.state.changeNumber = next;
    return Outcome::Ok;
}

bool OpenTable::isLockedByOther(RecordNumber first, RecordNumber last) const
{
    return locks && locks->isHeldByOther(lockPlace + first, qint64(last) - first + 1);
}

bool OpenTable::lockRow(RecordNumber record)
{
    if (record == 0 || !locks)
        return false;
    if (const auto own = lockedRows.find(record); own != lockedRows.end()) {
        ++own->second;
        return true;
    }
    if (!locks->tryLock(lockPlace + record, 1, StorageLocks::Kind::Exclusive))
        return false;
    // A store that found the row free a moment ago ends first; what is read from now on stays.
    if (const Folder::Hold hold(*folder); !hold) {
        locks->unlock(lockPlace + record, 1);
        return false;
    }
    lockedRows[record] = 1;
    return true;
}

void OpenTable::unlockRow(RecordNumber record)
{
    const auto own = lockedRows.find(record);
    if (own == lockedRows.end() || --own->second > 0)
        return;
    lockedRows.erase(own);
    locks->unlock(lockPlace + record, 1);
}

std::shared_ptr<Sequence> OpenTable::sequence(const char* key, bool descending)
{
    const QByteArray wanted = plainKey(key);
    const auto isWanted = [&](const Sequence& sequence) {
        return sequence.isDescending() == descending && plainKey(sequence.key()->expression().constData()) == wanted;
    };
    for (const auto& index : indexes)
        if (isWanted(*index))
            return index;
    std::erase_if(privateOrders, [](const auto& order) { return order.expired(); });
    for (const auto& order : privateOrders)
        if (const auto known = order.lock(); known && isWanted(*known))
            return known;
    std::optional<KeyExpression> expression = KeyExpression::parse(key, *header.structure);
    if (!expression)
        return std::make_shared<RecordSequence>(); // by a field that the file does not have: all rows are equal
    auto order = std::make_shared<PrivateSequence>(*std::move(expression), descending);
    privateOrders.push_back(order);
    return order;
}

} // namespace tables
