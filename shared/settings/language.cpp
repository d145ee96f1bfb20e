#include "shared/settings/language.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/settings/settings.h"

namespace settings {

Language LANGUAGE_READ()
{
    return {.serbian = serbian.get()};
}

bool LANGUAGE_CHANGE()
{
    const bool local = !serbian.get();
    if (!setOrReport(serbian, local))
        return false;
    boxes::C__PORUKA(local ? u"LOCAL LANGUAGE IS ON"_s : u"ENGLISH LANGUAGE IS ON"_s, u"OK"_s, {}, u"G3"_s);
    return true;
}

} // namespace settings
