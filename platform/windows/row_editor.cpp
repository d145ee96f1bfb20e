#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "platform/windows/form.h"
#include "platform/windows/value.h"

namespace windows {

RowEditor::RowEditor(tables::Table& table, tables::RecordNumber record)
    : table_(table), record_(record), row_(table.row(record))
{
}

RowEditor::RowEditor(tables::Table& table, tables::Row unmade) : table_(table), record_(0), row_(std::move(unmade)) {}

void RowEditor::refresh()
{
    if (record_ == 0)
        return;
    if (tables::Row there = table_.row(record_); isSame(there))
        row_ = std::move(there);
}

// After a backup was restored below the window, another row may stand in its place. When others have gone on writing
// since, the first field still tells most of them apart: it names a machine or company.
bool RowEditor::isSame(const tables::Row& there) const
{
    if (!row_.exists() || !there.exists() || table_.isRestored())
        return false;
    const tables::Field name{row_.structure()->columns().front().name.constData()};
    return there.stored(name) == row_.stored(name);
}

tables::Result RowEditor::store(const std::function<void(tables::Row&)>& change)
{
    const bool isMade = record_ != 0;
    tables::Row row = isMade ? table_.row(record_) : row_;
    if (isMade && !isSame(row))
        return fail(tables::Outcome::Changed);
    const QByteArray before = row.bytes();
    change(row);
    if (row.bytes() == before)
        return {};
    if (const tables::Result result = isMade ? table_.store(row) : table_.append(row); !result)
        return fail(result);
    record_ = row.record();
    row_ = row;
    return {};
}

tables::Result RowEditor::fail(const tables::Result& result) const
{
    if (onFailure)
        onFailure(result);
    else if (result == tables::Outcome::Held)
        boxes::S_NET();
    else if (result == tables::Outcome::Changed)
        boxes::C_GRESKA(u"Ovo je u međuvremenu izmenjeno ili obrisano, ili je vraćena rezervna kopija.\r"
                        "Ništa nije upisano. Zatvorite prozor i otvorite ga ponovo.\r \r"
                        "This was changed or deleted meanwhile, or a backup was restored.\r"
                        "Nothing was stored. Close the window and open it again."_s);
    else
        boxes::C_GRESKA(u"Operacija nije uspela - The operation failed\r"_s + result.detail());
    return result;
}

Value RowEditor::operator[](tables::Field field)
{
    // What somebody else has changed can't be stored: the field shows the old value again and lets the user go on.
    const auto isSettled = [](const tables::Result& result) { return result || result == tables::Outcome::Changed; };
    const tables::Structure::Column* column = row_.structure() ? row_.structure()->find(field) : nullptr;
    if (!column)
        return {.read = [] { return QString(); }}; // an old copy of the table without this field: nothing to type
    const int decimals = column->decimals;
    switch (column->type) {
    case tables::FieldType::Date:
        return {.kind = ValueKind::Date,
                .width = 10,
                .read = [this, field] { return text::dateText(row_.date(field)); },
                .store =
                    [this, field, isSettled](const Typed& typed) {
                        return isSettled(store([&](tables::Row& row) { row.set(field, typed.date()); }));
                    }};
    case tables::FieldType::Number:
        return {.kind = ValueKind::Number,
                .width = column->width,
                .decimals = decimals,
                .read =
                    [this, field, decimals] {
                        const std::optional<qint64> number = row_.number(field, decimals);
                        return number ? text::numberText(*number, decimals) : row_.text(field).trimmed();
                    },
                .store =
                    [this, field, decimals, isSettled](const Typed& typed) {
                        bool fits = true;
                        const auto set = [&](tables::Row& row) {
                            fits = row.setScaled(field, typed.scaled(decimals), decimals);
                        };
                        if (!isSettled(store(set)))
                            return false;
                        return fits || typed.refuse(u"Broj je prevelik\nThe number is too large"_s);
                    }};
    default:
        return {.kind = ValueKind::Text,
                .width = column->width,
                .forTable = true,
                .read = [this, field] { return row_.text(field); },
                .store =
                    [this, field, isSettled](const Typed& typed) {
                        return isSettled(store([&](tables::Row& row) { row.set(field, QStringView(typed.text())); }));
                    }};
    }
}

void Form::edits(RowEditor& row)
{
    beforeRefresh([&row] { row.refresh(); });
}

} // namespace windows
