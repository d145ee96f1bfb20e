// What a user does to a window: keys, mouse, touch, dropping something on it, and closing it.
#pragma once

class QEvent;

namespace windows {

bool isKey(const QEvent& event);
bool isInput(const QEvent& event); // keys too; a window that the program itself closes is none

} // namespace windows
