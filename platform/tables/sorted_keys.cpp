#include "platform/tables/sorted_keys.h"

#include <QtEndian>

#include <algorithm>
#include <cstring>

namespace tables {

void SortedKeys::reserve(RecordNumber rows)
{
    keys_.reserve(size_t(rows) * size_t(key_->width()));
    items_.reserve(rows);
}

void SortedKeys::add(RecordNumber record, const char* row)
{
    const size_t width = size_t(key_->width());
    const size_t place = items_.size();
    keys_.resize(keys_.size() + width);
    char* const key = keys_.data() + place * width;
    key_->write(row, key);
    char head[sizeof(quint64)] = {};
    std::memcpy(head, key, std::min(width, sizeof head));
    const quint64 number = qFromBigEndian<quint64>(head);
    items_.push_back({descending_ ? ~number : number, record, quint32(place)});
}

const char* SortedKeys::rest(const Item& item) const
{
    return keys_.data() + size_t(item.place) * size_t(key_->width()) + sizeof item.head;
}

void SortedKeys::sort()
{
    const int left = key_->width() - int(sizeof(quint64));
    const auto isBefore = [&](const Item& a, const Item& b) {
        if (a.head != b.head)
            return a.head < b.head;
        if (left > 0)
            if (const int difference = std::memcmp(rest(a), rest(b), size_t(left)); difference != 0)
                return (difference < 0) != descending_;
        return a.record < b.record;
    };
    if (!std::ranges::is_sorted(items_, isBefore))
        std::ranges::sort(items_, isBefore);
}

NtxEntry SortedKeys::entry(size_t position) const
{
    const Item& item = items_[position];
    const size_t width = size_t(key_->width());
    return {QByteArrayView(keys_.data() + size_t(item.place) * width, qsizetype(width)), item.record};
}

std::vector<RecordNumber> SortedKeys::records() const
{
    std::vector<RecordNumber> records;
    records.reserve(items_.size());
    for (const Item& item : items_)
        records.push_back(item.record);
    return records;
}

} // namespace tables
