#include "platform/modal/latin_key.h"

namespace windows {

// The virtual key of a letter is the Latin one, whatever the keyboard types.
int letterAtPlace(const QKeyEvent& event)
{
    const quint32 key = event.nativeVirtualKey();
    return key >= 'A' && key <= 'Z' ? int(key) : 0;
}

} // namespace windows
