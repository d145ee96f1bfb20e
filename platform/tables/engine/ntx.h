// One NTX index file: a tree of 1024-byte pages of keys with their record numbers. Knows no rows and no locks; the
// table engine calls it with its locks held and repairs the whole file when a writer was stopped.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/row.h"
#include "platform/tables/storage.h"

#include <QByteArray>

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace tables {

struct NtxEntry {
    QByteArrayView key;
    RecordNumber record;
};

class NtxFile {
public:
    struct Description {
        QByteArray expression;
        int width = 0;
        int decimals = 0;
        bool descending = false;
    };
    // What the engine keeps in the unused part of the header, so that a stale index is known for what it is.
    struct Stamp {
        quint64 changeNumber = 0; // of the table for which this index is true; odd = for no state at all
        quint64 tableModified = 0;
        quint64 tableSize = 0;
        bool operator==(const Stamp&) const = default;
    };

    explicit NtxFile(StorageFile& file);
    ~NtxFile();

    // Fills the file anew, in place. `next` hands over the entries in ascending order of (key, record); false = no
    // more.
    Result build(const Description& description, const std::function<bool(NtxEntry&)>& next);

    Result open(); // reads and checks the header: Damaged when it is no index or one that we cannot read
    const Description& description() const;
    Stamp stamp() const; // read from the file at every call
    bool setStamp(const Stamp& stamp);
    void forgetPages(); // after somebody else has written

    // Entries stand in the order of (key bytes, record number); in a descending index the keys run backwards, equal
    // keys keep record order. Every call that finds a page that cannot be true (outside the file, pointing to itself,
    // keys out of order) ends with Damaged within the height of the tree.
    Result insert(QByteArrayView key, RecordNumber record); // once; an entry that is there already stays
    Result remove(QByteArrayView key, RecordNumber record); // Missing = it was not there

    // For many insertions and removals in a row: from the first call on pages wait in memory, the second writes them.
    void collectChanges();
    Result writeCollected();

    // Walking. A place is good until the next change; the engine finds it again by key and record.
    class Place {
    public:
        bool atEnd() const { return depth_ == 0; }
        QByteArrayView key() const { return key_; }
        RecordNumber record() const { return record_; }

    private:
        friend class NtxFile;
        static constexpr int MaximumDepth = 24;
        struct Step {
            quint32 page;
            int entry;
        };
        Step path_[MaximumDepth];
        int depth_ = 0;
        QByteArray key_;
        RecordNumber record_ = 0;
    };
    Result first(Place& place) const;
    Result last(Place& place) const;
    Result find(QByteArrayView keyBeginning, Place& place) const;             // first entry whose key is not before it
    Result find(QByteArrayView key, RecordNumber record, Place& place) const; // first entry not before (key, record)
    Result next(Place& place) const;
    Result previous(Place& place) const;

    // All record numbers while the key begins with `beginning`; for browses and ranges. With `alike`, of those in a row
    // whose keys agree that far only the last one.
    Result records(QByteArrayView beginning, std::vector<RecordNumber>& into, qsizetype alike = 0) const;

    struct Pages; // the engine's own side

private:
    std::unique_ptr<Pages> pages_;
};

} // namespace tables
