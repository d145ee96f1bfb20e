// The editor of one cell of a browse: an entry field as forms have it, laid over the cell.
#pragma once

#include "platform/windows/entry_field.h"

namespace windows {

class CellEditor : public EntryField {
public:
    // It belongs to the row, whatever happens to the list. `ended` runs once, when the value is stored or given up.
    CellEditor(tables::Table& table, tables::RecordNumber record, tables::Field field, QWidget* parent, Action ended);

    bool storeTyped() override;                    // whatever acts next ends the editing
    bool leaveRefused() override { return false; } // the list has no place where the value could stay
    void giveUp();                                 // Esc, or its row is gone

protected:
    void focusOutEvent(QFocusEvent* event) override;

private:
    void end();

    Action ended_;
};

} // namespace windows
