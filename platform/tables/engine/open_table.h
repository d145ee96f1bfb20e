// The engine's own side of an open table: its files and locks, the state they are in, and reading that is never half
// done.
#pragma once

#include "platform/tables/engine/folder.h"
#include "platform/tables/engine/kept_index.h"
#include "platform/tables/engine/table_header.h"
#include "platform/tables/table.h"

#include <algorithm>
#include <chrono>
#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace tables {

// Where a caller expects an answer, a disk that cannot be read is one.
template <class Body>
Result catchingReadFailure(Body&& body)
{
    try {
        return body();
    } catch (const ReadFailure& failure) {
        return {Outcome::Failed, QString::fromStdString(failure.what())};
    }
}

struct OpenTable {
    static std::shared_ptr<OpenTable> open(const QString& folder, const QString& name, const TableLayout* layout,
                                           Access access, Result& result, std::shared_ptr<Storage> own = {});
    ~OpenTable();
    Result close();
    Result flush();
    static qint64 placeOfLocks(const QString& path); // of a table, in the folder's lock file

    // Reading. A body looks at the files and gives an answer; it runs again when somebody wrote meanwhile, and keeps
    // the others from writing where they would never leave it the time that it takes.
    template <class Body>
    auto look(Body&& body)
    {
        std::optional<Folder::Hold> quiet;
        for (std::optional<std::chrono::steady_clock::time_point> begun;;) {
            const quint64 number = header.state.changeNumber;
            try {
                auto answer = body();
                if (isStill(number))
                    return answer;
            } catch (const ReadFailure&) { // a restored backup may have fewer rows
                if (isStill(number))
                    throw;
            }
            const auto now = std::chrono::steady_clock::now();
            if (now - begun.value_or(now) > LongestTrying) {
                quiet.emplace(*folder);
                settle();
            }
            begun = begun.value_or(now);
        }
    }
    bool isStill(quint64 changeNumber); // if not, `header.state` is the new one
    bool isAt(quint64 changeNumber) const;
    bool isStillUnderHold() const;
    const TableState& settle();                 // waits for a writer, finishes the work of a dead one
    bool read(RecordNumber record, char* into); // false = no such row
    bool readRow(RecordNumber record, Row& row);
    // In record order, many rows at a time; the visitor says how many he has taken, less than all = read on from there,
    // and 0 = enough.
    void eachBlock(const std::function<RecordNumber(RecordNumber first, std::span<const char> rows)>& visit);
    void eachRow(const std::function<bool(const Row&)>& visit);
    void eachRow(std::span<const RecordNumber> records, const std::function<bool(const Row&)>& visit);
    void becomes(Row& row, RecordNumber record, const QByteArray& bytes) const; // what the file now holds
    void readRaw(RecordNumber from, RecordNumber rows, char* into) const; // inside a look, or under the folder's hold

    // Every row of a range in blocks, under the folder's hold or where a mixture of states does no harm.
    template <class Visit>
    void eachRaw(RecordNumber from, RecordNumber to, Visit&& visit) const;

    // Writing, under the folder's hold.
    Result mark();           // says in the header that a power cut could take something from here on
    Result flushMark();      // the disk has the mark; only then may anything change that the disk holds already
    Result prepareToWrite(); // both
    Result moveOn();         // another change number for the same rows
    bool isLockedByOther(RecordNumber record) const;
    Result replaced() const; // why nothing may be written any more
    Result checkLocks();     // takes them again where the lock file was removed or replaced

    bool lockRow(RecordNumber record);
    void unlockRow(RecordNumber record);

    quint32 tag() const { return quint32(lockPlace >> 32); } // of the table among those of the folder
    // Adds the rows that others or this open changed since; false = too much has happened to tell.
    bool changedSince(quint64 changeNumber, std::vector<RecordNumber>& records) const;

    int rowLength() const { return header.structure->rowLength(); }
    RecordNumber rowsInBlock() const { return RecordNumber(std::max(1, 512 * 1024 / rowLength())); }
    std::shared_ptr<Sequence> sequence(const char* key, bool descending);

    std::shared_ptr<Storage> ownStorage; // of a table in memory
    std::shared_ptr<Folder> folder;
    QString path;
    Access access = Access::Shared;
    bool isWritable = false;
    bool hasLayout = false;
    bool hasWritten = false; // rows or their count
    bool hasBuiltIndex = false;
    quint64 flushedAt = 0; // the disk has all rows as they were under this change number
    std::unique_ptr<StorageLocks> locks;
    int lockFile = 0;     // which one of those that the folder has seen
    qint64 lockPlace = 0; // of the table; its rows' locks lie behind it
    std::unique_ptr<StorageFile> file;
    Sometimes lookAtFile;
    TableHeader header;      // its state is the last settled one that was seen
    bool isRestored = false; // to an older state since it was opened: its record numbers mean other rows
    quint64 seenIn = 0;      // the folder's stillness at that time
    quint64 openedIn = 0;    // and when the file was opened
    std::vector<std::shared_ptr<KeptIndex>> indexes;
    std::vector<std::weak_ptr<Sequence>> privateOrders;
    std::map<RecordNumber, int> lockedRows;

private:
    static constexpr std::chrono::milliseconds LongestTrying{20};

    void gather(std::span<const RecordNumber> records, std::vector<char>& into) const;
    Result openLocked(const TableLayout* layout, bool isHolding);
    Result checkAsFirst();
    RecordNumber soundRows() const;
    void leaveClean();
};

template <class Visit>
void OpenTable::eachRaw(RecordNumber from, RecordNumber to, Visit&& visit) const
{
    const int length = rowLength();
    const RecordNumber most = rowsInBlock();
    std::vector<char> block(size_t(std::min<qint64>(most, qint64(to) - from + 1)) * size_t(length));
    for (RecordNumber record = from; record <= to && record >= from;) {
        const RecordNumber rows = std::min(most, to - record + 1);
        readRaw(record, rows, block.data());
        for (const char* row = block.data(); row != block.data() + qint64(rows) * length; row += length)
            visit(record++, row);
    }
}

} // namespace tables
