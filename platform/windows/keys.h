// Keys that belong to buttons: "F1", "Esc", "Alt+D", "Tab", "Enter", "Insert", "Delete", "Space", "n".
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

    bool isEmpty() const { return keys_.empty(); }
    bool matches(const QKeyEvent& event) const; // the keypad's Enter is Enter; "n" matches n and N

private:
    struct Key { int key; Qt::KeyboardModifiers modifiers; };
    std::vector<Key> keys_;
};

} // namespace windows
