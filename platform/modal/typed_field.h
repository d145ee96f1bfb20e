// An editor that may hold something typed but not stored yet: entry fields, memos, cells of a browse. Whatever acts
// next stores it first.
#pragma once

class QWidget;

namespace windows {

class TypedField {
public:
    virtual ~TypedField() = default;

    virtual bool storeTyped() = 0; // false: refused; the field keeps the focus and what was typed
    virtual void restoreOld() = 0; // what was typed since is dropped
};

// Stores what is being typed in the window on top. False: it was refused.
bool storeTypedField();
// Before an action: also a field that was left with a refused value stops it (false).
bool storeTypedFields();
void restoreOldValues(const QWidget& window);

} // namespace windows
