#include "platform/windows/browse_editor.h"

#include <QFocusEvent>

#include <memory>
#include <utility>

namespace windows {

namespace {

Entry entryOf(tables::Table& table, tables::RecordNumber record, tables::Field field)
{
    const auto row = std::make_shared<RowEditor>(table, record);
    Entry entry{.at = {}, .value = (*row)[field]};
    entry.value.read = [row, read = entry.value.read] { return read(); }; // keeps the row as long as the field
    return entry;
}

} // namespace

CellEditor::CellEditor(tables::Table& table, tables::RecordNumber record, tables::Field field, QWidget* parent,
                       Action ended)
    : EntryField(entryOf(table, record, field), parent), ended_(std::move(ended))
{
    setTextMargins(3, 0, 0, 0); // the text does not move when the editor opens
}

bool CellEditor::storeTyped()
{
    if (!EntryField::storeTyped())
        return false;
    end();
    return true;
}

void CellEditor::giveUp()
{
    restoreOld();
    end();
}

void CellEditor::focusOutEvent(QFocusEvent* event)
{
    EntryField::focusOutEvent(event);
    const Qt::FocusReason reason = event->reason();
    if (reason != Qt::ActiveWindowFocusReason && reason != Qt::PopupFocusReason && reason != Qt::MenuBarFocusReason)
        QMetaObject::invokeMethod(
            this, [this] { guarded([this] { storeTyped(); }); }, Qt::QueuedConnection);
}

void CellEditor::end()
{
    if (const Action ended = std::exchange(ended_, {}))
        ended();
}

} // namespace windows
