#include "shared/settings/language.h"

#include "platform/boxes/boxes.h"
#include "platform/files/ini.h"
#include "platform/text/literals.h"

namespace settings {
namespace {

const QString section = u"LANGUAGE"_s;
const QString key = u"LOCAL"_s;
const QString file = u"SOLVAR.INI"_s;

} // namespace

Language LANGUAGE_READ()
{
    return {.serbian = files::iniSwitch(section, key, file)};
}

bool LANGUAGE_CHANGE()
{
    const bool serbian = !LANGUAGE_READ().serbian;
    if (!files::writeIniSwitch(section, key, serbian, file)) {
        boxes::notWritten(file);
        return false;
    }
    boxes::C__PORUKA(serbian ? u"LOCAL LANGUAGE IS ON"_s : u"ENGLISH LANGUAGE IS ON"_s, u"OK"_s, {}, u"G3"_s);
    return true;
}

} // namespace settings
