#include "platform/tables/engine/table_header.h"

#include "platform/text/clock.h"
#include "platform/text/literals.h"

#include <QDate>
#include <QtEndian>

#include <algorithm>
#include <array>
#include <limits>
#include <optional>

namespace tables {

namespace {

constexpr int PrefixLength = 32;
constexpr int ColumnLength = 32;
constexpr char EndOfColumns = 0x0D;
constexpr char PlainTable = 0x03; // without memo fields
constexpr char CodePage1250 = char(0xC8);

enum Offset { Date = 1, Count = 4, HeaderLength = 8, RowLength = 10, ChangeNumber = 16, Unflushed = 24, CodePage = 29 };
enum ColumnOffset { NameLength = 11, Type = 11, Width = 16, Decimals = 17 };

template <class Number>
Number numberAt(const char* bytes, int offset)
{
    return qFromLittleEndian<Number>(bytes + offset);
}

template <class Number>
void put(char* bytes, int offset, Number number)
{
    qToLittleEndian<Number>(number, bytes + offset);
}

TableState stateOf(const char* prefix)
{
    const RecordNumber count = numberAt<quint32>(prefix, Count);
    const quint64 changeNumber = numberAt<quint64>(prefix, ChangeNumber);
    if (changeNumber >> 48 != TableState::FirstNumber >> 48)
        return {.count = count};
    return {changeNumber, numberAt<quint32>(prefix, Unflushed), count};
}

void putDate(char* date)
{
    const QDate today = text::today();
    date[0] = char(today.year() - 1900);
    date[1] = char(today.month());
    date[2] = char(today.day());
}

std::optional<Structure::Column> readColumn(const char* bytes)
{
    Structure::Column column;
    column.name = QByteArray(bytes, qstrnlen(bytes, NameLength)).trimmed().toUpper();
    column.width = uchar(bytes[Width]);
    column.decimals = uchar(bytes[Decimals]);
    column.offset = 0;
    switch (bytes[Type]) {
    case 'N':
    case 'F': column.type = FieldType::Number; break;
    case 'D': column.type = FieldType::Date; break;
    case 'C':
    case 'L':
        column.type = FieldType::Text;
        column.decimals = 0;
        break;
    default: return std::nullopt;
    }
    const bool sound = !column.name.isEmpty()
                       && std::ranges::none_of(column.name, [](char c) { return uchar(c) < ' '; }) && column.width > 0
                       && (column.type != FieldType::Date || column.width == 8)
                       && (column.decimals == 0 || column.decimals < column.width);
    return sound ? std::optional(column) : std::nullopt;
}

} // namespace

Result readHeader(const StorageFile& file, TableHeader& header)
{
    std::array<char, std::numeric_limits<quint16>::max()> bytes; // a header cannot be longer
    const qint64 size = file.size();
    constexpr size_t usual = 4096; // longer than the headers that we write, so that one read is enough
    const qint64 read = size < 0 ? -1 : file.read(0, std::span(bytes).first(usual));
    if (read < 0)
        return {Outcome::Failed, file.error()};
    if (read < PrefixLength || bytes[0] != PlainTable)
        return {Outcome::Damaged, u"not a table"_s};
    header.length = numberAt<quint16>(bytes.data(), HeaderLength);
    const int rowLength = numberAt<quint16>(bytes.data(), RowLength);
    if (header.length <= PrefixLength || header.length > size || rowLength < 2)
        return {Outcome::Damaged, u"the header's lengths cannot be true"_s};
    if (header.length > read && file.read(0, std::span(bytes).first(size_t(header.length))) != header.length)
        return {Outcome::Failed, file.error()};

    std::vector<Structure::Column> columns;
    int offset = PrefixLength;
    for (; offset + ColumnLength < header.length && bytes[size_t(offset)] != EndOfColumns; offset += ColumnLength) {
        const std::optional<Structure::Column> column = readColumn(bytes.data() + offset);
        if (!column)
            return {Outcome::Damaged, u"the field list cannot be read"_s};
        columns.push_back(*column);
    }
    header.structure = std::make_shared<const Structure>(std::move(columns));
    if (offset >= header.length || bytes[size_t(offset)] != EndOfColumns || header.structure->rowLength() != rowLength)
        return {Outcome::Damaged, u"the fields do not add up to the row"_s};
    header.state = stateOf(bytes.data());
    header.size = size;
    std::copy_n(bytes.data() + Date, header.date.size(), header.date.data());
    header.fitting =
        RecordNumber(std::min<qint64>((size - header.length) / rowLength, std::numeric_limits<RecordNumber>::max()));
    return Outcome::Ok;
}

QByteArray composeHeader(const Structure& structure, const TableState& state)
{
    QByteArray bytes(PrefixLength + ColumnLength * qsizetype(structure.columns().size()) + 1, '\0');
    char* const header = bytes.data();
    header[0] = PlainTable;
    header[CodePage] = CodePage1250;
    putDate(header + Date);
    put<quint32>(header, Count, state.count);
    put<quint16>(header, HeaderLength, quint16(bytes.size()));
    put<quint16>(header, RowLength, quint16(structure.rowLength()));
    put<quint64>(header, ChangeNumber, state.changeNumber);
    put<quint32>(header, Unflushed, state.unflushed);
    char* column = header + PrefixLength;
    for (const Structure::Column& from : structure.columns()) {
        std::copy_n(from.name.constData(), std::min<qsizetype>(from.name.size(), NameLength - 1), column);
        column[Type] = char(from.type);
        column[Width] = char(from.width);
        column[Decimals] = char(from.decimals);
        column += ColumnLength;
    }
    *column = EndOfColumns;
    return bytes;
}

bool readState(const StorageFile& file, TableState& state)
{
    std::array<char, PrefixLength> prefix;
    if (file.read(0, prefix) != PrefixLength)
        return false;
    state = stateOf(prefix.data());
    return true;
}

bool writeChangeNumber(StorageFile& file, quint64 changeNumber)
{
    std::array<char, sizeof changeNumber> bytes;
    put(bytes.data(), 0, changeNumber);
    return file.write(ChangeNumber, bytes);
}

bool writeCount(StorageFile& file, RecordNumber count)
{
    std::array<char, sizeof count> bytes;
    put(bytes.data(), 0, count);
    return file.write(Count, bytes);
}

bool writeDate(StorageFile& file, TableHeader& header)
{
    std::array<char, Count - Date> today;
    putDate(today.data());
    if (today == header.date)
        return true;
    const bool isWritten = file.write(Date, today);
    if (isWritten)
        header.date = today;
    return isWritten;
}

bool writeUnflushed(StorageFile& file, quint32 unflushed)
{
    std::array<char, sizeof unflushed> bytes;
    put(bytes.data(), 0, unflushed);
    return file.write(Unflushed, bytes);
}

} // namespace tables
