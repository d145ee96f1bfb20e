#include "shared/settings/language.h"

#include "platform/boxes/boxes.h"
#include "platform/files/ini.h"

namespace settings {
namespace {

const QString section = QStringLiteral("LANGUAGE");
const QString key = QStringLiteral("LOCAL");
const QString file = QStringLiteral("SOLVAR.INI");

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
    boxes::C__PORUKA(serbian ? QStringLiteral("LOCAL LANGUAGE IS ON") : QStringLiteral("ENGLISH LANGUAGE IS ON"),
                     QStringLiteral("OK"), {}, QStringLiteral("G3"));
    return true;
}

} // namespace settings
