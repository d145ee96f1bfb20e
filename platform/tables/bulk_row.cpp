// The usual case is done here. What is rare is left to Row, so that its rules stand in one place.
#include "platform/tables/bulk_row.h"

#include "platform/tables/stored_number.h"
#include "platform/text/dates.h"

#include <algorithm>

namespace tables {

void BulkRow::take(const Row& row)
{
    record_ = row.record();
    bytes_.resize(row.bytes().size());
    std::ranges::copy(row.bytes(), bytes_.data());
}

inline const Structure::Column* BulkRow::column(Field field) const
{
    Found& found = found_[quint32(quintptr(field.name)) % found_.size()];
    if (found.name != field.name)
        found = {field.name, structure_->find(field)};
    return found.column;
}

inline QByteArrayView BulkRow::stored(Field field) const
{
    const Structure::Column* found = column(field);
    return found ? QByteArrayView(bytes_).sliced(found->offset, found->width) : QByteArrayView();
}

QString BulkRow::text(Field field) const
{
    return row().text(field);
}

qint64 BulkRow::scaled(Field field, int decimals) const
{
    const std::optional<qint64> number = readNumber(stored(field), decimals);
    return number ? *number : row().scaled(field, decimals);
}

std::optional<qint64> BulkRow::number(Field field, int decimals) const
{
    const QByteArrayView bytes = stored(field);
    return isNumber(bytes) ? readNumber(bytes, decimals) : std::nullopt;
}

QDate BulkRow::date(Field field) const
{
    return text::dateFromStored(stored(field));
}

void BulkRow::set(Field field, QDate date)
{
    const Structure::Column* found = column(field);
    if (found && found->type == FieldType::Date && found->width == 8) {
        std::ranges::copy(text::storedDate(date), bytes_.data() + found->offset);
        return;
    }
    Row whole = row();
    whole.set(field, date);
    take(whole);
}

bool BulkRow::setScaled(Field field, qint64 value, int decimals)
{
    const Structure::Column* found = column(field);
    if (found && found->decimals == decimals && decimals <= 18
        && writeNumber(value, decimals, {bytes_.data() + found->offset, size_t(found->width)}))
        return true;
    Row whole = row();
    const bool fits = whole.setScaled(field, value, decimals);
    take(whole);
    return fits;
}

} // namespace tables
