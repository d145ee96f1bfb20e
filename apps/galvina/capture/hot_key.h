// A key with its modifiers, as it is stored and as it is shown.
#pragma once

#include <QString>

namespace galvina {

struct HotKey {
    bool shift = false;
    bool alt = false;
    bool ctrl = false;
    int key = 0; // the virtual-key code of Windows, on every system; for letters and digits their character

    bool operator==(const HotKey&) const = default;
};

constexpr HotKey HotKey_Default_Capture{.shift = true, .ctrl = true, .key = 'S'};
constexpr int firstFunctionKey = 112;
constexpr int functionKeys = 24;

int Key_BoolToNum(HotKey hotKey);        // Alt 1, Ctrl 2, Shift 4
QString HotKeyToStr(HotKey hotKey);      // "6S"
HotKey StrToHotKey(const QString& text); // any text gives some key
QString ShowHotKey(HotKey hotKey);       // "Shift+Ctrl+S"

QString keyName(int key); // "S", "F5", "Page_Up", as X11 spells them; empty = no key that a hot key can have

// The key is taken from all other programs, so it needs Ctrl or Alt unless it is a function key.
bool isUsable(HotKey hotKey);

} // namespace galvina
