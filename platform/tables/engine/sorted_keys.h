// The keys of many rows in the order of an index, for building one and for orders that only one screen wants.
#pragma once

#include "platform/tables/engine/key.h"
#include "platform/tables/engine/ntx.h"

#include <vector>

namespace tables {

class SortedKeys {
public:
    SortedKeys(const KeyExpression& key, bool descending) : key_(&key), descending_(descending) {}

    void reserve(RecordNumber rows);
    void add(RecordNumber record, const char* row);
    void sort();
    void clear();

    size_t size() const { return items_.size(); }
    QByteArrayView key(size_t position) const; // until the next one is asked for
    RecordNumber record(size_t position) const { return items_[position].record; }
    std::vector<RecordNumber> records() const;

private:
    // The key's first bytes as numbers; most keys are not longer, and comparing needs no look at the rest.
    struct Item {
        quint64 head;
        quint64 middle;
        RecordNumber record;
        quint32 place; // of the rest in rests_
    };
    static constexpr int HeadLength = 2 * sizeof(quint64);

    int restLength() const { return key_->width() - HeadLength; } // below 1: there is none
    const char* rest(const Item& item) const { return rests_.data() + size_t(item.place) * size_t(restLength()); }

    const KeyExpression* key_;
    bool descending_;
    std::vector<Item> items_;
    std::vector<char> rests_;
    mutable QByteArray buffer_;
};

} // namespace tables
