#include "platform/tables/row.h"

#include "platform/tables/stored_number.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/numbers.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <stdexcept>

namespace tables {

namespace {

QByteArrayView withoutFilling(QByteArrayView bytes)
{
    while (!bytes.isEmpty() && (bytes.back() == ' ' || bytes.back() == '\0'))
        bytes.chop(1);
    return bytes;
}

} // namespace

Row::Row(std::shared_ptr<const Structure> structure, RecordNumber record, QByteArray bytes)
    : structure_(std::move(structure)), record_(record), bytes_(std::move(bytes))
{
    if (structure_ && bytes_.size() != structure_->rowLength())
        bytes_ = bytes_.leftJustified(structure_->rowLength(), ' ', true);
}

const Structure::Column* Row::column(Field field) const
{
    return structure_ ? structure_->find(field) : nullptr;
}

QByteArrayView Row::stored(const Structure::Column& column) const
{
    return QByteArrayView(bytes_).sliced(column.offset, column.width);
}

QByteArrayView Row::stored(Field field) const
{
    const Structure::Column* found = column(field);
    return found ? stored(*found) : QByteArrayView();
}

bool Row::markedDeleted() const
{
    return !bytes_.isEmpty() && bytes_.front() == '*';
}

QString Row::text(Field field) const
{
    return text::decode(withoutFilling(stored(field)));
}

QString Row::wholeText(Field field) const
{
    return text::decode(stored(field));
}

bool Row::isBlank(Field field) const
{
    return withoutFilling(stored(field)).isEmpty();
}

qint64 Row::whole(Field field) const
{
    return scaled(field, 0);
}

qint64 Row::hundredths(Field field) const
{
    return scaled(field, 2);
}

qint64 Row::scaled(Field field, int decimals) const
{
    const std::optional<qint64> number = readNumber(stored(field), decimals);
    if (!number)
        throw std::overflow_error(std::string("number too large in field ") + field.name);
    return *number;
}

std::optional<qint64> Row::number(Field field, int decimals) const
{
    return isNumber(stored(field)) ? readNumber(stored(field), decimals) : std::nullopt;
}

QDate Row::date(Field field) const
{
    return text::dateFromStored(stored(field));
}

QString Row::shown(Field field) const
{
    const Structure::Column* found = column(field);
    if (found == nullptr)
        return {};
    if (found->type == FieldType::Date)
        return text::dateText(date(field));
    if (found->type == FieldType::Number) {
        const int decimals = std::min(found->decimals, 18);
        if (const std::optional<qint64> number = this->number(field, decimals)) {
            const QString shown = text::numberText(*number, decimals, found->width);
            if (shown.size() <= found->width)
                return shown;
        }
        return wholeText(field); // it lost decimals to fit; no noughts are invented for them
    }
    return text(field);
}

void Row::put(const Structure::Column& column, QByteArrayView bytes)
{
    const QByteArrayView kept = bytes.first(std::min<qsizetype>(bytes.size(), column.width));
    markChanged(size_t(&column - structure_->columns().data()));
    char* const target = bytes_.data() + column.offset;
    std::fill(std::ranges::copy(kept, target).out, target + column.width, ' ');
}

bool Row::putDamaged(const Structure::Column& column, QByteArrayView number)
{
    const bool fits = number.size() <= column.width;
    if (fits)
        put(column, number.toByteArray().rightJustified(column.width, ' '));
    return fits;
}

void Row::markChanged(size_t column)
{
    if (changed_.empty()) {
        asRead_ = bytes_;
        changed_.resize(structure_->columns().size() + 1);
    }
    changed_[column] = true;
}

void Row::set(Field field, QStringView text)
{
    const Structure::Column* found = column(field);
    if (found == nullptr)
        return;
    if (found->type == FieldType::Text)
        put(*found, text::encode(text));
    else if (found->type == FieldType::Date)
        set(field, text::dateFromText(text));
    else if (const auto number = text::writtenNumber(text, std::min(found->decimals, 18)))
        (void)setScaled(field, *number, std::min(found->decimals, 18));
}

void Row::set(Field field, QDate date)
{
    const Structure::Column* found = column(field);
    if (found != nullptr)
        put(*found, found->type == FieldType::Date ? text::storedDate(date) : text::encode(text::dateText(date)));
}

bool Row::setWhole(Field field, qint64 value)
{
    return setScaled(field, value, 0);
}

bool Row::setHundredths(Field field, qint64 value)
{
    return setScaled(field, value, 2);
}

bool Row::setScaled(Field field, qint64 value, int decimals)
{
    const Structure::Column* found = column(field);
    if (found == nullptr)
        return true; // like a text that has nowhere to go
    if (std::array<char, 255> digits; decimals == found->decimals && decimals <= 18
                                      && writeNumber(value, decimals, std::span(digits).first(size_t(found->width)))) {
        put(*found, QByteArrayView(digits.data(), found->width));
        return true;
    }
    for (int wanted = found->decimals; wanted >= 0; --wanted) {
        const int rounded = std::min(wanted, decimals);
        QByteArray digits = text::numberText(text::withDecimals(value, decimals, rounded), rounded).toLatin1();
        if (wanted > rounded)
            digits.append(rounded == 0 ? "." : "").append(wanted - rounded, '0');
        if (digits.size() <= found->width) {
            put(*found, digits.rightJustified(found->width, ' '));
            return true;
        }
    }
    return false;
}

void Row::setStored(Field field, QByteArrayView bytes)
{
    if (const Structure::Column* found = column(field))
        put(*found, bytes);
}

void Row::setMarkedDeleted(bool deleted)
{
    if (!structure_)
        return;
    markChanged(structure_->columns().size());
    bytes_[0] = deleted ? '*' : ' ';
}

void Row::clear()
{
    if (!structure_)
        return;
    for (const Structure::Column& column : structure_->columns())
        put(column, {});
}

bool Row::copyFrom(const Row& other)
{
    if (!structure_ || !other.structure_)
        return true;
    if (structure_ == other.structure_ || *structure_ == *other.structure_) {
        for (const Structure::Column& column : structure_->columns())
            put(column, other.stored(column));
        return true;
    }
    bool allFit = true;
    for (const Structure::Column& column : structure_->columns()) {
        const Structure::Column* from = other.structure_->find(QByteArrayView(column.name));
        if (from == nullptr)
            continue;
        const QByteArrayView bytes = other.stored(*from);
        const Field field{column.name.constData()};
        if (column.type != from->type)
            set(field, other.shown(field));
        else if (column.type != FieldType::Number || withoutFilling(bytes).isEmpty())
            put(column, bytes);
        else if (column.width == from->width && column.decimals == from->decimals)
            put(column, bytes);
        else if (!isNumber(bytes)) // stays as it is, for somebody to correct
            allFit = putDamaged(column, bytes.trimmed()) && allFit;
        else if (const auto number = readNumber(bytes, std::min(from->decimals, 18)))
            allFit = setScaled(field, *number, std::min(from->decimals, 18)) && allFit;
        else
            allFit = false;
    }
    return allFit;
}

bool Row::isChanged() const
{
    return !changed_.empty();
}

bool Row::isChanged(Field field) const
{
    const Structure::Column* found = column(field);
    return found != nullptr && !changed_.empty() && changed_[size_t(found - structure_->columns().data())];
}

void Row::writeChanges(char* rowBytes) const
{
    if (changed_.empty())
        return;
    if (changed_.back())
        rowBytes[0] = bytes_[0];
    for (size_t i = 0; i + 1 < changed_.size(); ++i) {
        const Structure::Column& column = structure_->columns()[i];
        if (changed_[i])
            std::memcpy(rowBytes + column.offset, bytes_.constData() + column.offset, size_t(column.width));
    }
}

} // namespace tables
