#include "platform/modal/latin_key.h"

namespace windows {

int latinKey(const QKeyEvent& event)
{
    const bool isOther = event.key() < Qt::Key_Escape && QChar::isLetter(char32_t(event.key()))
                         && QChar::script(char32_t(event.key())) != QChar::Script_Latin;
    return isOther ? letterAtPlace(event) : 0;
}

} // namespace windows
