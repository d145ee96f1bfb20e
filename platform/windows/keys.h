// Keys that belong to buttons: "F1", "Esc", "Alt+D", "Shift+F12", "Tab", "Enter", "Insert", "Delete", "Space", "n".
#pragma once

#include <QKeyEvent>
#include <QString>

#include <initializer_list>
#include <vector>

namespace windows {

class Keys {
public:
    Keys() = default;
    Keys(const char* key);
    Keys(std::initializer_list<const char*> keys);

    void add(const char* key);
    bool isEmpty() const { return keys_.empty(); }
    bool matches(const QKeyEvent& event) const; // the keypad's Enter is Enter; "n" matches n and N
    QString name() const;                       // of the first key, for hints; empty = none

private:
    struct Key {
        int key;
        Qt::KeyboardModifiers modifiers;
    };
    std::vector<Key> keys_;
};

// Whether a text that is being edited needs this key itself: characters, Tab, Enter, Insert, Delete, the arrows, and
// the editing keys with Ctrl. F-keys, Esc and Alt combinations never do.
bool belongsToText(const QKeyEvent& event);

} // namespace windows
