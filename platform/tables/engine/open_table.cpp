#include "platform/tables/engine/open_table.h"

#include "platform/tables/engine/new_table.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <optional>

namespace tables {

namespace {

QByteArray plainKey(const char* key)
{
    return QByteArray(key).replace(' ', "").toUpper();
}

// An old copy may lack fields and hold dropped ones. Another table, copied under this name, has mostly others: those of
// machines all begin with the machine's code.
bool isAnotherTable(const Structure& found, const TableLayout& layout)
{
    const auto isKnown = [&](const FieldSpec& spec) { return found.find(spec.field) != nullptr; };
    return 2 * size_t(std::ranges::count_if(layout.fields, isKnown)) <= found.columns().size();
}

// The next file of a rewrite that was killed. Where a next label lies beside it, the two tell which label counts.
void removeLeftover(Storage& storage, const QString& table)
{
    const QString next = NewTable::pathBeside(table);
    if (storage.exists(next) && !storage.exists(NewTable::pathBeside(table.left(table.lastIndexOf(u'.')) + u".CFG"_s)))
        storage.remove(next);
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
    const QString cleanFolder = storage.locate(folder);
    const QString fullName = name.contains(u'.') ? name : name + u".DBF"_s;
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
    table->lockFile = table->folder->lockFilesSeen();
    result = catchingReadFailure([&] { return table->openLocked(layout, isHolding); });
    if (!result) {
        if (result.detail().isEmpty() || !result.detail().contains(path))
            result = {result.outcome(), path + u": "_s + result.detail()};
        table->file.reset(); // nothing was written; there is nothing to leave clean
        return nullptr;
    }
    return table;
}

Result OpenTable::openLocked(const TableLayout* layout, bool isHolding)
{
    const auto kind = access == Access::Exclusive ? StorageLocks::Kind::Exclusive : StorageLocks::Kind::Shared;
    const bool isAlone = isHolding && !locks->isHeldByOther(lockPlace);
    if (locks && !locks->tryLock(lockPlace, kind))
        return locks->error().isEmpty() ? Result(Outcome::Held) : Result(Outcome::Failed, locks->error());
    QString error;
    file = folder->storage().open(path, Storage::Mode::ReadWrite, &error);
    isWritable = file != nullptr;
    if (!file && access == Access::Reading)
        file = folder->storage().open(path, Storage::Mode::Read, &error);
    if (!file)
        return {Outcome::Failed, error};
    openedIn = folder->stillness();
    if (const Result result = readHeader(*file, header); !result)
        return result;
    if (layout != nullptr && isAnotherTable(*header.structure, *layout))
        return {Outcome::Damaged, u"ovo je neka druga tabela - it is another table"_s};
    if (header.state.isSettled())
        seenIn = openedIn;
    const bool isFirst = isAlone && isWritable;
    if (header.state.count > header.fitting && !(isFirst && header.state.unflushed != 0))
        return {Outcome::Damaged, u"shorter than its number of rows"_s};

    if (layout != nullptr)
        for (const IndexSpec& index : layout->indexes)
            if (std::optional<KeyExpression> key = KeyExpression::parse(index.key, *header.structure)) {
                indexes.push_back(std::make_shared<KeptIndex>(index, *std::move(key)));
                indexes.back()->open(*this);
            }
    if (!header.state.isSettled())
        settle();
    if (isFirst && layout != nullptr)
        removeLeftover(folder->storage(), path);
    if (isFirst)
        if (const Result result = checkAsFirst(); !result && (access != Access::Reading || result == Outcome::Damaged))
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
    const RecordNumber sound = state.unflushed != 0 ? soundRows() : state.count;
    // A copy that broke off may have its full size already, with zeros in place of the rest.
    bool isBrokenOff = false;
    eachRaw(std::max<RecordNumber>(sound, 1), sound,
            [&](RecordNumber, const char* row) { isBrokenOff = *row == '\0'; });
    if (isBrokenOff)
        return {Outcome::Damaged, u"its last rows are empty"_s};
    if (state.unflushed != 0) {
        hasWritten = true;
        if (sound < state.count) {
            if (!writeCount(*file, sound))
                return {Outcome::Failed, file->error()};
            state.count = sound;
        }
        return moveOn();
    }
    if (indexes.empty())
        return Outcome::Ok;
    const NtxFile::Stamp stamp = {state.changeNumber, quint64(folder->storage().modified(path)), quint64(header.size)};
    const bool isStrange = std::ranges::any_of(indexes, [&](const auto& index) { return index->isStrangeTo(stamp); });
    if (!isStrange)
        return Outcome::Ok;
    const Result result = prepareToWrite();
    return result ? moveOn() : result;
}

// After a power cut the last rows may be missing or half there: a block of the disk that was never written reads as
// zeros, behind the old end of the table.
RecordNumber OpenTable::soundRows() const
{
    const RecordNumber count = std::min(header.state.count, header.fitting);
    RecordNumber sound = std::min(count, header.state.certainRows());
    // But for the first byte: the end of the table stood there, or the beginning of a row that an earlier cut took.
    const auto isBlockMissing = [](std::span<const char> bytes) {
        const std::span<const char> rest = bytes.size() > 1 || bytes.front() == EndOfTable ? bytes.subspan(1) : bytes;
        return std::ranges::all_of(rest, [](char byte) { return byte == '\0'; });
    };
    bool isWhole = true;
    eachRaw(sound + 1, count, [&](RecordNumber record, const char* row) {
        const qint64 place = header.offset(record), end = place + rowLength();
        for (qint64 from = place, to; from < end && isWhole; from = to) {
            to = std::min(end, (from / DiskBlock + 1) * DiskBlock);
            isWhole = !isBlockMissing(std::span(row + (from - place), size_t(to - from)));
        }
        if (isWhole)
            sound = record;
    });
    return sound;
}

OpenTable::~OpenTable()
{
    (void)close();
}

Result OpenTable::flush()
{
    return !hasWritten || file->flush() ? Result() : Result(Outcome::Failed, file->error());
}

Result OpenTable::close()
{
    if (!file)
        return Outcome::Ok;
    Result result;
    TableState state;
    if (isWritable && !ownStorage) {
        const bool isReadable = isStillUnderHold() || readState(*file, state);
        if (isStillUnderHold())
            state = header.state;
        const bool needsFlush = hasWritten && !(isReadable && flushedAt == state.changeNumber);
        if (needsFlush && !file->flush())
            result = {Outcome::Failed, file->error()};
        else if (needsFlush && isReadable)
            flushedAt = state.changeNumber;
        const bool isClean = !hasWritten && !hasBuiltIndex && isReadable && state.unflushed == 0;
        if (!isClean) {
            const Folder::Hold hold(*folder);
            if (locks)
                locks->unlock(lockPlace); // of two that close at once, one must find itself the last
            if (result && hold && hasLayout && !locks->isHeldByOther(lockPlace))
                leaveClean();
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
            (void)index->leave({header.state.changeNumber, modified, size});
    } catch (const ReadFailure&) {
    }
}

Result OpenTable::mark()
{
    hasWritten = true;
    if (header.state.unflushed != 0)
        return Outcome::Ok;
    const quint32 certain = (header.state.count + 1) | TableState::Unsure;
    if (!writeUnflushed(*file, certain) || !writeDate(*file, header))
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

// Far on: after a power cut an index may bear the number of a change that the table itself has lost. The disk has the
// new number before any index bears it, else the next one to move on would come to the same.
Result OpenTable::moveOn()
{
    const quint64 next = (header.state.changeNumber | 0xFFFF'FFFF) + 1;
    if (!writeChangeNumber(*file, next) || !file->flush())
        return {Outcome::Failed, file->error()};
    header.state.changeNumber = next;
    return Outcome::Ok;
}

Result OpenTable::replaced() const
{
    return {Outcome::Failed, path + u": was removed or replaced since it was opened"_s};
}

bool OpenTable::isLockedByOther(RecordNumber record) const
{
    return locks && !lockedRows.contains(record) && locks->isHeldByOther(lockPlace + record);
}

Result OpenTable::checkLocks()
{
    if (lockFile == folder->lockFilesSeen())
        return Outcome::Ok;
    // Where the folder was only away for a while, all locks are still held. A server that has forgotten them tells so
    // when one more is asked for.
    const qint64 behindAllRows = lockPlace + 0xFFFF'FFFF;
    if (locks && locks->tryLock(behindAllRows, StorageLocks::Kind::Shared)) {
        locks->unlock(behindAllRows);
        if (locks->isInPlace()) {
            lockFile = folder->lockFilesSeen();
            return Outcome::Ok;
        }
    }
    QString error;
    std::unique_ptr<StorageLocks> again = folder->storage().openLocks(folder->lockFile(), &error);
    if (!again)
        return {Outcome::Failed, error};
    const auto kind = access == Access::Exclusive ? StorageLocks::Kind::Exclusive : StorageLocks::Kind::Shared;
    bool isLocked = again->tryLock(lockPlace, kind);
    for (const auto& [record, times] : lockedRows)
        isLocked = isLocked && again->tryLock(lockPlace + record, StorageLocks::Kind::Exclusive);
    if (!isLocked)
        return Outcome::Held;
    locks = std::move(again);
    lockFile = folder->lockFilesSeen();
    return Outcome::Ok;
}

bool OpenTable::lockRow(RecordNumber record)
{
    if (record == 0 || !locks)
        return false;
    if (const auto own = lockedRows.find(record); own != lockedRows.end()) {
        ++own->second;
        return true;
    }
    // Nobody stores while it is taken: what is read from now on stays.
    const Folder::Hold hold(*folder);
    if (!hold || !checkLocks() || !locks->tryLock(lockPlace + record, StorageLocks::Kind::Exclusive))
        return false;
    lockedRows[record] = 1;
    return true;
}

void OpenTable::unlockRow(RecordNumber record)
{
    const auto own = lockedRows.find(record);
    if (own == lockedRows.end() || --own->second > 0)
        return;
    lockedRows.erase(own);
    locks->unlock(lockPlace + record);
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
