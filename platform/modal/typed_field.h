// An editor that may hold something typed but not stored yet: entry fields, memos, cells of a browse. Whatever acts
// next stores it first.
#pragma once

#include <QString>

namespace windows {

class TypedField {
public:
    virtual ~TypedField() = default;

    virtual bool storeTyped() = 0; // false: refused; the field keeps the focus and what was typed
    virtual bool restoreOld() = 0; // Esc: true when there was something to bring back

    // What Esc took away, until something else happens in the field. storeAgain() puts it back and stores it.
    virtual QString takenAway() const { return {}; }
    virtual bool storeAgain() { return true; }
};

// Stores what is being typed in the window on top. False: it was refused, and what wanted to act must not.
bool storeTypedField();

} // namespace windows
