#include "shared/settings/fonts.h"

#include "platform/files/ini.h"
#include "platform/text/literals.h"

namespace settings {
namespace {

QString readFont(const QString& key, const QString& standard)
{
    const QString section = u"FONT"_s;
    const QString file = u"SOLVAR.INI"_s;
    const QString font = files::iniText(section, key, file);
    if (!font.trimmed().isEmpty())
        return font;
    files::writeIniText(section, key, standard, file); // a folder that cannot be written keeps working with the default
    return standard;
}

} // namespace

Fonts FONT_READ()
{
    const QString small = u"10.Consolas Bold"_s;
    Fonts fonts;
    fonts.get_font = readFont(u"get_font"_s, u"11.Consolas Bold"_s);
    fonts.say_font = readFont(u"say_font"_s, small);
    fonts.all_font = readFont(u"all_font"_s, small);
    return fonts;
}

} // namespace settings
