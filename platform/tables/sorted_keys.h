// The keys of many rows in the order of an index, for building one and for orders that only one screen wants.
#pragma once

#include "platform/tables/key.h"
#include "platform/tables/ntx.h"

#include <vector>

namespace tables {

class SortedKeys {
public:
    SortedKeys(const KeyExpression& key, bool descending) : key_(&key), descending_(descending) {}

    void reserve(RecordNumber rows);
    void add(RecordNumber record, const char* row);
    void sort();

    size_t size() const { return items_.size(); }
    NtxEntry entry(size_t position) const;
    std::vector<RecordNumber> records() const;

private:
    struct Item {
        quint64 head; // the key's first bytes as a number, so that most comparisons need no more
        RecordNumber record;
        quint32 place; // of the key in keys_
    };
    const char* rest(const Item& item) const;

    const KeyExpression* key_;
    bool descending_;
    std::vector<char> keys_;
    std::vector<Item> items_;
};

} // namespace tables
