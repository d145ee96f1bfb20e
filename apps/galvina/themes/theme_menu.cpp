#include "apps/galvina/themes/theme_menu.h"

#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/themes/scheme_style.h"
#include "apps/galvina/themes/schemes.h"

#include <QActionGroup>

namespace galvina {
namespace {

const QString plainTheme = u"Default"_s; // the look of the suite

void useTheme(const QString& name)
{
    useScheme(name == plainTheme ? nullptr : &schemes()[GetThemesIndex(name)]);
}

} // namespace

void SetMenuThemes(TForm_main& window)
{
    QStringList names = {plainTheme};
    for (const Scheme& scheme : schemes())
        names += scheme.name.toString();
    QString& ThemeName = window.options().ThemeName;
    if (!names.contains(ThemeName))
        ThemeName = names.first();

    auto* group = new QActionGroup(&window);
    for (const QString& name : std::as_const(names)) {
        QAction* item = addDataItem(*window.menus().Themes, name, {}, [&ThemeName, name] {
            ThemeName = name;
            useTheme(name);
        });
        item->setCheckable(true);
        item->setChecked(name == ThemeName);
        group->addAction(item);
    }
    useTheme(ThemeName);
}

} // namespace galvina
