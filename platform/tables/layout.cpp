// Finds fields by name, fast enough for every cell of every list.
#include "platform/tables/layout.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace tables {

namespace {

// Eight letters at once: the top bit of each byte tells whether it lies from "a" to "z".
quint64 upperCase(quint64 letters)
{
    constexpr quint64 each = 0x0101010101010101;
    const quint64 low = letters & 0x7F * each;
    const quint64 isSmall = (low + (0x80 - 'a') * each) & ~(low + (0x7F - 'z') * each) & ~letters & 0x80 * each;
    return letters ^ isSmall >> 2;
}

} // namespace

std::shared_ptr<const Structure> Structure::of(const TableLayout& layout)
{
    std::vector<Column> columns;
    for (const FieldSpec& spec : layout.fields)
        columns.push_back({QByteArray(spec.field.name).toUpper(), spec.type, spec.width, spec.decimals, 0});
    return std::make_shared<const Structure>(std::move(columns));
}

Structure::Structure(std::vector<Column> columns) : columns_(std::move(columns))
{
    names_.resize(std::bit_ceil(columns_.size() * 4 + 1));
    places_.resize(names_.size());
    for (size_t i = 0; i < columns_.size(); ++i) {
        Column& column = columns_[i];
        column.offset = rowLength_;
        rowLength_ += column.width;

        const PackedName name = pack(column.name.constData(), column.name.size());
        if (name == PackedName{} || find(name) != nullptr)
            continue; // of two fields with one name the first counts
        size_t place = name.place(names_.size());
        while (names_[place] != PackedName{})
            place = (place + 1) & (names_.size() - 1);
        names_[place] = name;
        places_[place] = quint16(i);
    }
}

// Field names have at most 10 characters; a longer one is none of ours and packs as no name.
Structure::PackedName Structure::pack(const char* name, qsizetype length)
{
    PackedName packed;
    if (length > 16)
        return packed;
    for (qsizetype i = 0; i < length && i < 8; ++i)
        packed.head = packed.head << 8 | quint8(name[i]);
    for (qsizetype i = 8; i < length; ++i)
        packed.tail = packed.tail << 8 | quint8(name[i]);
    packed = {upperCase(packed.head), upperCase(packed.tail)};
    packed.head ^= packed.head >> 32; // the place in the hash table hardly depends on the upper half
    return packed;
}

const Structure::Column* Structure::find(PackedName name) const
{
    if (name == PackedName{})
        return nullptr;
    for (size_t place = name.place(names_.size()); names_[place] != PackedName{};
         place = (place + 1) & (names_.size() - 1))
        if (names_[place] == name)
            return &columns_[places_[place]];
    return nullptr;
}

const Structure::Column* Structure::find(Field field) const
{
    return find(pack(field.name, qsizetype(std::strlen(field.name))));
}

const Structure::Column* Structure::find(QByteArrayView name) const
{
    return find(pack(name.data(), name.size()));
}

bool Structure::operator==(const Structure& other) const
{
    return std::ranges::equal(columns_, other.columns_, [](const Column& a, const Column& b) {
        return a.name == b.name && a.type == b.type && a.width == b.width && a.decimals == b.decimals;
    });
}

} // namespace tables
