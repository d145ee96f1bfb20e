// The Latin letter of a key that types another script. Buttons and menus name their keys by Latin letters, which stand
// on every keyboard beside the others.
#pragma once

#include <QKeyEvent>

namespace windows {

// That of the key's place on a Serbian keyboard; 0 = it types a Latin letter itself, or has none.
int latinKey(const QKeyEvent& event);

// By what the system tells of the key; 0 = it is no letter.
int letterAtPlace(const QKeyEvent& event);

} // namespace windows
