#include "platform/tables/engine/key.h"

#include "platform/tables/stored_number.h"
#include "platform/tables/table.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/numbers.h"

#include <algorithm>
#include <cctype>
#include <cstring>
#include <iterator>
#include <limits>

namespace tables {

KeyValue::KeyValue(const QString& value) : kind(Kind::Text), text(value) {}
KeyValue::KeyValue(QStringView value) : kind(Kind::Text), text(value.toString()) {}
KeyValue::KeyValue(QDate value) : kind(Kind::Date), date(value) {}
KeyValue::KeyValue(qint64 value) : kind(Kind::Number), number(value) {}

namespace {

constexpr qint64 largest = std::numeric_limits<qint64>::max();

// Keys are made of any row, damaged ones included, so a sum that is too large counts as the largest number.
qint64 addWithinRange(qint64 a, qint64 b)
{
    if (b > 0 && a > largest - b)
        return largest;
    if (b < 0 && a < -largest - b)
        return -largest;
    return a + b;
}

} // namespace

struct KeyExpression::Part {
    enum class Kind {
        Copy,
        Upper,
        WithoutBlanks, // LTRIM
        Number,        // noughts in front; a negative number has its digits turned round, so that bytes sort as numbers
        BlankFilled,   // STR
        ZeroFilled     // STRZERO
    };
    struct Term {
        int offset;
        int width;
        bool negative;
    };

    Kind kind = Kind::Copy;
    int width = 0;
    int offset = 0;               // of a text
    std::vector<Term> terms = {}; // a number is a sum of fields
    int termDecimals = 0;
    int decimals = 0;

    bool isText() const { return kind <= Kind::WithoutBlanks; }

    void writeText(QByteArrayView bytes, char* key) const
    {
        const QByteArray upper = kind == Kind::Upper ? text::upperBytes(bytes) : QByteArray();
        if (kind == Kind::Upper)
            bytes = upper;
        while (kind == Kind::WithoutBlanks && bytes.startsWith(' '))
            bytes = bytes.sliced(1);
        char* const end = std::ranges::copy(bytes.first(std::min<qsizetype>(bytes.size(), width)), key).out;
        std::fill(end, key + width, ' ');
    }

    void writeNumber(qint64 value, char* key) const
    {
        const bool negative = value < 0;
        const bool sign = negative && kind != Kind::Number;
        char digits[48];
        char* const end = std::end(digits);
        char* begin = end;
        quint64 rest = negative ? 0 - quint64(value) : quint64(value);
        for (int i = 0; i <= decimals || rest != 0; ++i, rest /= 10) {
            if (i == decimals && i > 0)
                *--begin = '.';
            *--begin = char('0' + rest % 10);
        }
        const auto length = int(end - begin);
        if (length + sign > width) {
            std::fill_n(key, width, ':'); // too wide: sorts behind all that fit
            return;
        }
        std::fill_n(key, width - length, kind == Kind::BlankFilled ? ' ' : '0');
        std::copy(begin, end, key + width - length);
        if (sign)
            key[kind == Kind::BlankFilled ? width - length - 1 : 0] = '-';
        if (negative && kind == Kind::Number)
            std::transform(key, key + width, key, [](char c) { return char('0' + ',' - c); });
    }

    void write(const char* row, char* key) const
    {
        if (kind == Kind::Copy) {
            std::memcpy(key, row + offset, size_t(width));
        } else if (isText()) {
            writeText({row + offset, width}, key);
        } else {
            qint64 sum = 0;
            for (const Term& term : terms) {
                const qint64 value = readNumber({row + term.offset, term.width}, termDecimals).value_or(largest);
                sum = addWithinRange(sum, term.negative ? -value : value);
            }
            writeNumber(decimals == termDecimals ? sum : text::withDecimals(sum, termDecimals, decimals), key);
        }
    }

    void write(const KeyValue& value, char* key) const
    {
        if (isText()) {
            writeText(value.kind == KeyValue::Kind::Date     ? text::storedDate(value.date)
                      : value.kind == KeyValue::Kind::Number ? QByteArray::number(value.number)
                                                             : text::encode(value.text),
                      key);
        } else {
            const QByteArray written = value.kind == KeyValue::Kind::Number ? QByteArray::number(value.number)
                                       : value.kind == KeyValue::Kind::Date ? QByteArray::number(value.date.year())
                                                                            : value.text.toLatin1();
            writeNumber(readNumber(written, decimals).value_or(largest), key);
        }
    }
};

// expression = item { ("+" | "-") item }
// item = field | DTOS(field) | UPPER(field) | LTRIM(field) | YEAR(field) | STR(numbers [, width [, decimals]]) |
// STRZERO(...)
class KeyExpression::Parser {
public:
    Parser(QByteArrayView expression, const Structure& structure) : rest_(expression), structure_(structure) {}

    bool whole(std::vector<Part>& parts) { return sum(parts) && rest_.isEmpty(); }

private:
    // Numbers alone are added up; beside a text each stands for itself.
    bool sum(std::vector<Part>& parts)
    {
        bool subtracts = false;
        char sign = '+';
        do {
            Part part;
            if (!item(part))
                return false;
            for (Part::Term& term : part.terms)
                term.negative = sign == '-';
            subtracts = subtracts || sign == '-';
            parts.push_back(std::move(part));
            sign = take('+') ? '+' : take('-') ? '-' : '\0';
        } while (sign != '\0');

        const bool numbers =
            std::ranges::all_of(parts, [](const Part& part) { return part.kind == Part::Kind::Number; });
        if (!numbers)
            return !subtracts;
        if (parts.size() > 1)
            parts = {added(parts)};
        return true;
    }

    static Part added(const std::vector<Part>& parts)
    {
        Part sum{.kind = Part::Kind::Number};
        int before = 0; // digits before the point
        for (const Part& part : parts) {
            sum.decimals = std::max(sum.decimals, part.decimals);
            before = std::max(before, part.width - (part.decimals > 0 ? part.decimals + 1 : 0));
            sum.terms.insert(sum.terms.end(), part.terms.begin(), part.terms.end());
        }
        sum.termDecimals = sum.decimals;
        sum.width = before + 1 + (sum.decimals > 0 ? sum.decimals + 1 : 0);
        return sum;
    }

    bool item(Part& part)
    {
        const QByteArrayView name = word();
        if (!take('('))
            return field(name, part);
        if (name == "STR" || name == "STRZERO")
            return numberText(name == "STR" ? Part::Kind::BlankFilled : Part::Kind::ZeroFilled, part);
        const Structure::Column* column = structure_.find(word());
        if (column == nullptr || !take(')'))
            return false;
        part.offset = column->offset;
        part.width = column->width;
        if (name == "UPPER" || name == "LTRIM") {
            part.kind = name == "UPPER" ? Part::Kind::Upper : Part::Kind::WithoutBlanks;
            return column->type == FieldType::Text;
        }
        if (column->type != FieldType::Date || column->width != 8)
            return false;
        if (name == "YEAR") {
            part = {.kind = Part::Kind::Number, .width = 4, .terms = {{column->offset, 4, false}}};
            return true;
        }
        return name == "DTOS";
    }

    bool field(QByteArrayView name, Part& part)
    {
        const Structure::Column* column = structure_.find(name);
        if (column == nullptr)
            return false;
        part.offset = column->offset;
        part.width = column->width;
        if (column->type == FieldType::Number) {
            // A large number may have dropped its decimals to fit the field; in the key there is room for both.
            const int decimals = std::min(column->decimals, 18);
            part = {.kind = Part::Kind::Number,
                    .width = column->width + (decimals > 0 ? decimals + 1 : 0),
                    .terms = {{column->offset, column->width, false}},
                    .termDecimals = decimals,
                    .decimals = decimals};
        }
        return true;
    }

    bool numberText(Part::Kind kind, Part& part)
    {
        std::vector<Part> numbers;
        if (!sum(numbers) || numbers.size() != 1 || numbers.front().kind != Part::Kind::Number)
            return false;
        part = numbers.front();
        part.kind = kind;
        if (take(',')) {
            part.width = number();
            part.decimals = take(',') ? number() : 0;
        }
        return take(')') && part.width > 0 && part.width <= 64 && part.decimals >= 0 && part.decimals <= 18
               && part.decimals + 2 <= part.width + (part.decimals == 0 ? 1 : 0);
    }

    QByteArrayView word()
    {
        qsizetype length = 0;
        while (length < rest_.size() && (std::isalnum(quint8(rest_[length])) || rest_[length] == '_'))
            ++length;
        const QByteArrayView found = rest_.first(length);
        rest_ = rest_.sliced(length);
        return found;
    }

    int number()
    {
        const QByteArrayView digits = word();
        return digits.size() <= 3 ? digits.toByteArray().toInt() : 0;
    }

    bool take(char c)
    {
        const bool there = !rest_.isEmpty() && rest_.front() == c;
        if (there)
            rest_ = rest_.sliced(1);
        return there;
    }

    QByteArrayView rest_;
    const Structure& structure_;
};

std::optional<KeyExpression> KeyExpression::parse(const char* expression, const Structure& structure)
{
    KeyExpression key;
    key.expression_ = QByteArray(expression).replace(' ', "").toUpper();
    std::vector<Part> parts;
    if (!Parser(key.expression_, structure).whole(parts))
        return std::nullopt;
    for (const Part& part : parts)
        key.width_ += part.width;
    if (parts.size() == 1 && parts.front().kind == Part::Kind::Number)
        key.decimals_ = parts.front().decimals;
    key.parts_ = std::make_shared<const std::vector<Part>>(std::move(parts));
    return key;
}

void KeyExpression::write(const char* rowBytes, char* key) const
{
    for (const Part& part : *parts_) {
        part.write(rowBytes, key);
        key += part.width;
    }
}

QByteArray KeyExpression::of(const char* rowBytes) const
{
    QByteArray key(width_, Qt::Uninitialized);
    write(rowBytes, key.data());
    return key;
}

QByteArray KeyExpression::beginning(std::initializer_list<KeyValue> values) const
{
    QByteArray key(width_, Qt::Uninitialized);
    qsizetype length = 0;
    auto part = parts_->begin();
    for (const KeyValue& value : values) {
        if (part == parts_->end())
            break;
        part->write(value, key.data() + length);
        length += part->width;
        ++part;
    }
    return key.first(length);
}

} // namespace tables
