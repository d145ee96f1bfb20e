// The pages of one index file: how keys lie in them, and the pages kept in memory between calls.
#pragma once

#include "platform/tables/engine/ntx.h"

#include <QtEndian>

#include <cstring>
#include <deque>
#include <span>

namespace tables {

constexpr int NtxPageSize = 1024;

// How many keys of a given width a page takes, and where they may lie.
struct NtxGeometry {
    int keySize = 0;
    int maximum = 0; // keys in a page; even, so that a full page parts into halves around its middle key

    static NtxGeometry of(int keySize);
    int itemSize() const { return keySize + 8; }
    int firstItem() const { return 2 + 2 * (maximum + 1); }
    bool isPossible() const
    {
        return keySize > 0 && keySize < NtxPageSize && maximum >= 2 && maximum < NtxPageSize
               && firstItem() + (maximum + 1) * itemSize() <= NtxPageSize;
    }
};

// One key of a page with the page of all keys before it (0 in the lowest pages).
struct NtxItem {
    quint32 left = 0;
    RecordNumber record = 0;
    const char* key = nullptr;
};

// A page begins with its number of keys and the places of its items: left page, record number, key. Behind the last key
// stands one more item, which only has the page of all keys after it.
class NtxPage {
public:
    int count() const { return qFromLittleEndian<quint16>(bytes); }
    void setCount(int count) { qToLittleEndian(quint16(count), bytes); }
    int place(int i) const { return qFromLittleEndian<quint16>(bytes + 2 + 2 * i); }
    void setPlace(int i, int place) { qToLittleEndian(quint16(place), bytes + 2 + 2 * i); }

    quint32 leftOffset(int i) const { return qFromLittleEndian<quint32>(bytes + place(i)); }
    quint32 left(int i) const { return leftOffset(i) / NtxPageSize; }
    void setLeft(int i, quint32 page) { qToLittleEndian(page * NtxPageSize, bytes + place(i)); }
    RecordNumber record(int i) const { return qFromLittleEndian<quint32>(bytes + place(i) + 4); }
    const char* key(int i) const { return bytes + place(i) + 8; }
    bool isLowest() const { return left(0) == 0; }
    NtxItem item(int i) const { return {left(i), record(i), key(i)}; }

    void clear(const NtxGeometry& geometry);
    void fill(const NtxGeometry& geometry, std::span<const NtxItem> items, quint32 last);
    void append(const NtxGeometry& geometry, const NtxItem& item); // there is room
    void insert(const NtxGeometry& geometry, int i, const NtxItem& item);
    void remove(int i);
    void setEntry(const NtxGeometry& geometry, int i, const NtxItem& item); // its left page stays
    quint32 last() const { return isLowest() ? 0 : left(count()); }
    void setLast(quint32 page); // behind all keys

    alignas(8) char bytes[NtxPageSize];
    quint32 number = 0;
    quint32 usedBy = 0; // the call that used it last
    bool isRecent = false;
    bool isChanged = false;
};

struct NtxFile::Pages {
    explicit Pages(StorageFile& storage) : file(storage) {}

    // What ends a call; run() turns it into the answer.
    struct Refusal {
        Result result;
    };
    [[noreturn]] void damaged(const char* what) const;
    [[noreturn]] void failed() const;

    // Runs one call on the file: with the header as it stands there, and with all changed pages written at its end.
    template <typename Call>
    Result run(Call&& call)
    {
        try {
            begin();
            call();
            if (!isCollecting || changed_.size() > MostPages / 4)
                writeChanges();
            return Outcome::Ok;
        } catch (const Refusal& refusal) {
            forget();
            return refusal.result;
        }
    }

    void begin();
    void readHeader();
    void writeHeader(); // whole, and true for no table
    void writeChanges();
    void forget();

    // Pages stay where they are until the next call begins.
    NtxPage& page(quint32 number);
    NtxPage& newPage();
    const NtxPage* known(quint32 number) const { return number < byNumber_.size() ? byNumber_[number] : nullptr; }
    void release(NtxPage& page);
    void change(NtxPage& page);
    void check(const NtxPage& page) const; // throws unless it can be a page of this index

    // Below 0: the entry stands before the key that is looked for. Only the given beginning of the keys is compared.
    int compare(const char* key, RecordNumber record, QByteArrayView wantedKey, RecordNumber wantedRecord) const
    {
        const int difference = wantedKey.isEmpty() ? 0 : std::memcmp(key, wantedKey.data(), size_t(wantedKey.size()));
        if (difference != 0)
            return description.descending ? -difference : difference;
        return record < wantedRecord ? -1 : record > wantedRecord;
    }
    int lowerBound(const NtxPage& page, QByteArrayView key, RecordNumber record) const;

    // Walking: a place is the way to it from the first page on.
    void push(Place& place, quint32 page, int entry);
    void descend(Place& place, quint32 number, QByteArrayView key, RecordNumber record);
    void descendToFirst(Place& place, quint32 number);
    void descendToLast(Place& place, quint32 number); // behind its last key
    void toKeyAfter(Place& place);
    void toKeyBefore(Place& place);
    void step(Place& place, bool forward);

    // Brings the pages on both sides of a key to at least half their size, or makes one page of them.
    void balance(NtxPage& parent, int child);
    NtxItem split(NtxPage& page, int i, const NtxItem& added, char* middleKey);

    StorageFile& file;
    Description description;
    NtxGeometry geometry;
    quint32 root = 0;
    quint32 firstFree = 0;
    quint32 pageCount = 0; // in the file, the header included
    bool isHeaderKnown = false;
    bool isHeaderChanged = false;
    bool isCollecting = false;

private:
    static constexpr size_t MostPages = 4096;

    void take(Place& place, const NtxPage& page, int entry);

    NtxPage& frame();
    NtxPage& readPage(quint32 number);

    std::deque<NtxPage> frames_;
    std::vector<NtxPage*> byNumber_;
    std::vector<NtxPage*> changed_;
    size_t hand_ = 0;
    quint32 call_ = 0;
};

} // namespace tables
