#include "platform/tables/engine/sorted_keys.h"

#include <QtEndian>

#include <algorithm>
#include <cstring>

namespace tables {

void SortedKeys::reserve(RecordNumber rows)
{
    items_.reserve(rows);
    if (restLength() > 0)
        rests_.reserve(size_t(rows) * size_t(restLength()));
}

void SortedKeys::clear()
{
    items_ = {};
    rests_ = {};
}

void SortedKeys::add(RecordNumber record, const char* row)
{
    if (buffer_.isEmpty())
        buffer_.resize(std::max(key_->width(), HeadLength));
    char* const key = buffer_.data();
    key_->write(row, key);
    const quint64 reversed = descending_ ? ~quint64(0) : 0;
    items_.push_back({qFromBigEndian<quint64>(key) ^ reversed,
                      qFromBigEndian<quint64>(key + sizeof(quint64)) ^ reversed, record, quint32(items_.size())});
    if (restLength() > 0)
        rests_.insert(rests_.end(), key + HeadLength, key + key_->width());
}

void SortedKeys::sort()
{
    const int left = restLength();
    const auto isBefore = [&](const Item& a, const Item& b) {
        if (a.head != b.head)
            return a.head < b.head;
        if (a.middle != b.middle)
            return a.middle < b.middle;
        if (left > 0)
            if (const int difference = std::memcmp(rest(a), rest(b), size_t(left)); difference != 0)
                return (difference < 0) != descending_;
        return a.record < b.record;
    };
    if (!std::ranges::is_sorted(items_, isBefore))
        std::ranges::sort(items_, isBefore);
}

QByteArrayView SortedKeys::key(size_t position) const
{
    const Item& item = items_[position];
    const quint64 reversed = descending_ ? ~quint64(0) : 0;
    char* const key = buffer_.data();
    qToBigEndian(item.head ^ reversed, key);
    qToBigEndian(item.middle ^ reversed, key + sizeof(quint64));
    if (restLength() > 0)
        std::memcpy(key + HeadLength, rest(item), size_t(restLength()));
    return QByteArrayView(key, key_->width());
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
