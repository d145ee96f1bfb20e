#include "shared/settings/fonts.h"

#include "platform/files/ini.h"

namespace settings {
namespace {

QString readFont(const QString& key, const QString& standard)
{
    const QString section = QStringLiteral("FONT");
    const QString file = QStringLiteral("SOLVAR.INI");
    const QString font = files::iniText(section, key, file);
    if (!font.trimmed().isEmpty())
        return font;
    files::writeIniText(section, key, standard, file); // a folder that cannot be written keeps working with the default
    return standard;
}

} // namespace

Fonts FONT_READ()
{
    const QString small = QStringLiteral("10.Consolas Bold");
    Fonts fonts;
    fonts.get_font = readFont(QStringLiteral("get_font"), QStringLiteral("11.Consolas Bold"));
    fonts.say_font = readFont(QStringLiteral("say_font"), small);
    fonts.all_font = readFont(QStringLiteral("all_font"), small);
    return fonts;
}

} // namespace settings
