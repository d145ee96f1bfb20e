// A text with {{...}} in it: read once, then filled for a row, a group or a page.
#pragma once

#include "platform/reports/call.h"
#include "platform/reports/engine/markup.h"

#include <span>

namespace reports::engine {

// Number fields and number values, added and subtracted.
struct Formula {
    struct Term {
        bool minus = false;
        int field = -1;   // -1 = a value
        qint64 value = 0; // of a value
        int decimals = 0;
        size_t sum = 0; // where the field's sum stands in Scope::sums
    };
    std::vector<Term> terms;
    int decimals = 0;
    bool summed = false; // over the rows of the scope, not of one row
};

struct Piece {
    enum Kind { Literal, Value, Text, Date, NumberValue, Number, Percent, Count, Row, Page, Pages };
    Kind kind = Literal;
    QString text = {}; // Literal, Value, NumberValue
    int field = 0;     // Text, Date
    Formula a = {};    // Number, Percent
    Formula b = {};    // Percent

    bool isNumber() const { return kind >= NumberValue; }
};

// What a phrase is filled from. Fields are those of the row on which `rows` stands.
struct Scope {
    const Rows& rows;
    qint64 row = 0; // its number within its group, from 1
    qint64 count = 0;
    std::span<const qint64> sums = {};
    int page = 0;
    int pages = 0;
};

struct Phrase {
    std::vector<Piece> pieces;

    bool isNumber() const;              // it holds numbers and no other values: it stands right and is never wrapped
    QString fill(const Scope&) const;   // in one pass: what a value holds is never read as a template
    QString asHtml(const Scope&) const; // the literal text is markup, the values are escaped
};

// Where a phrase stands decides what it may name.
enum class Use {
    Cell,    // {{row}}; {{percent}} is that of the row
    CellSum, // a cell's phrase as its total: every number is summed
    Group,   // {{sum}}, {{count}}; {{percent}} is that of the sums
    Page     // as Group, and {{page}}, {{pages}}
};

class PhraseReader {
public:
    using Lookup = std::function<Value(const QString& name)>;
    PhraseReader(const Rows& rows, Lookup lookup) : rows_(rows), lookup_(std::move(lookup)) {}

    Phrase read(const QString& text, Use use, const Element& place);
    Rows::Field field(const QString& name, const Element& place) const;
    const std::vector<int>& summedFields() const { return summed_; }

private:
    Piece piece(const QString& inside, Use use, const Element& place);
    std::optional<Piece> named(const QString& name, Use use, const Element& place) const;
    Formula formula(QStringList& words, bool summed, const Element& place);

    const Rows& rows_;
    Lookup lookup_;
    std::vector<int> summed_;
};

} // namespace reports::engine
