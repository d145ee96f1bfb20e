// An editor that may hold something typed but not stored yet: entry fields, memos, cells of a browse. Whatever acts
// next stores it first.
#pragma once

namespace windows {

class TypedField {
public:
    virtual ~TypedField() = default;

    virtual bool storeTyped() = 0; // false: refused; the field keeps the focus and what was typed
    virtual void restoreOld() = 0; // what was typed since is dropped
};

// Stores what is being typed in the window on top. False: it was refused, and what wanted to act must not.
bool storeTypedField();

} // namespace windows
