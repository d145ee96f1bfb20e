// The journal of a folder: what a change is about to write, so that a stop in the middle leaves all of it or nothing.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/row.h"
#include "platform/tables/storage.h"

#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace tables {

// Goes on where the last call stopped; `before` = what that call gave.
quint64 checksum(std::span<const char> bytes, quint64 before = 0);

struct RowChange {
    RecordNumber record;
    QByteArray before;
    QByteArray after;
};

// What one change does to one table.
struct TableChange {
    QString file;             // its name in the folder
    quint64 changeNumber = 0; // odd, as the table bears it while it is written
    quint64 numberAfter = 0;  // even, and one step further for each row, so that each can be noted under a number
    int headerLength = 0;
    int rowLength = 0;
    std::vector<RowChange> rows;
    RecordNumber countBefore = 0;
    RecordNumber countAfter = 0; // the appended rows stand behind the last row already
    quint64 appendedChecksum = 0;
    QString finishedFile; // not empty: this file of the folder comes in the table's place
};

class Journal {
public:
    static std::unique_ptr<Journal> open(Storage& storage, const QString& folder, QString* error);

    // The change is decided when this returns true; `lasting` waits for the disk. `id`: 0 when nobody will ask for it.
    bool begin(std::span<const TableChange> changes, bool lasting, quint64 id);
    bool end();
    bool abandon(); // the change was given up and undone; no power cut may bring it back

    // Brings a change to its end that somebody began and did not finish. The folder's write lock is held.
    Result finish();
    bool wasFinished(quint64 id) const; // in that way, lately
    QString error() const { return file_->error(); }
    bool isInPlace() { return isSeenInPlace_ = file_->isInPlace(); }
    quint64 lastChange() const { return lastChange_; }
    void letGo() { isSeenInPlace_ = false; } // others may come now

    // Which rows changed lately, so that orders in memory need not be made anew. `table` tells tables apart; the first
    // row is noted under `first`, each next one two higher; record 0 = only rows were appended.
    void note(quint32 table, quint64 first, std::span<const RecordNumber> records);
    // What was noted after one number up to another; false = no longer known.
    bool noted(quint32 table, quint64 after, quint64 upTo, std::vector<RecordNumber>& records) const;
    static constexpr int MostNotes = 4096;

private:
    Journal(Storage& storage, const QString& folder, std::unique_ptr<StorageFile> file)
        : storage_(storage), folder_(folder), file_(std::move(file))
    {
    }
    Result finish(const TableChange& change);

    Storage& storage_;
    QString folder_;
    std::unique_ptr<StorageFile> file_;
    QByteArray buffer_;
    bool isSeenInPlace_ = true;        // under the present hold
    quint64 begun_ = 0;                // checksum of the last change that began here
    quint64 lastChange_ = 0;           // of the last one by anybody
    std::optional<quint64> abandoned_; // the same, while the disk does not know yet that it was given up
};

} // namespace tables
