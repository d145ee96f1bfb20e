// What a table looks like, as data: fields, widths, and the indexes that every writer keeps true.
#pragma once

#include <QByteArray>
#include <QString>

#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace tables {

// A field is named by a constant, so that a misspelt one does not compile:
//   inline constexpr Field ROBS_{"ROBS_"};
// Names are looked up without regard to letter case.
struct Field {
    const char* name;
};

enum class FieldType : char { Text = 'C', Number = 'N', Date = 'D' };

struct FieldSpec {
    Field field;
    FieldType type;
    int width; // a number's width counts sign and point
    int decimals = 0;
};

// One NTX file. Keys: a field, fields joined by "+" at full width, DTOS(), STR(), STRZERO(), UPPER(), LTRIM(),
// YEAR(), sums and differences of numbers.
struct IndexSpec {
    const char* file; // "APT.NTX"
    const char* key;  // "ROBS_+DTOS(DAT1_)"
    bool descending = false;
};

struct TableLayout {
    const char* file; // "APT.DBF"
    std::span<const FieldSpec> fields;
    std::span<const IndexSpec> indexes = {};
};

// The columns that a file really has; an old copy may have one more or one less than its layout.
class Structure {
public:
    struct Column {
        QByteArray name; // upper case
        FieldType type;
        int width;
        int decimals;
        int offset; // in the row; the first field stands behind the deletion mark, at 1
    };

    static std::shared_ptr<const Structure> of(const TableLayout& layout);
    explicit Structure(std::vector<Column> columns); // offsets are worked out here

    const std::vector<Column>& columns() const { return columns_; }
    int rowLength() const { return rowLength_; }
    const Column* find(Field field) const; // nullptr = this file does not have it; fast, called for every cell drawn
    const Column* find(QByteArrayView name) const;
    bool operator==(const Structure& other) const;

private:
    // A name in upper case as two numbers, so that finding a field costs a few steps and no string comparison.
    struct PackedName {
        quint64 head = 0;
        quint64 tail = 0;
        bool operator==(const PackedName&) const = default;
        size_t place(size_t places) const { return ((head ^ tail << 7) * 0x9E3779B97F4A7C15u >> 32) & (places - 1); }
    };
    static PackedName pack(const char* name, qsizetype length);
    const Column* find(PackedName name) const;

    std::vector<Column> columns_;
    std::vector<PackedName> names_; // by hash; a place without a column has an empty name
    std::vector<quint16> places_;   // the column of each name
    int rowLength_ = 1;
};

} // namespace tables
