#include "apps/galvina/themes/theme_menu.h"

#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/themes/scheme_style.h"
#include "apps/galvina/themes/schemes.h"

#include <QActionGroup>

namespace galvina {

void SetMenuThemes(TForm_main& window)
{
    QStringList names = {u"Default"_s};
    for (const Scheme& scheme : schemes())
        names += scheme.name.toString();
    QString& ThemeName = window.options().ThemeName;
    if (!names.contains(ThemeName))
        ThemeName = names.first();

    auto* group = new QActionGroup(&window);
    for (const QString& name : std::as_const(names)) {
        QAction* item = addDataItem(*window.menus().Themes, name, {}, [&ThemeName, name] {
            ThemeName = name;
            useScheme(findScheme(name));
        });
        item->setCheckable(true);
        item->setChecked(name == ThemeName);
        group->addAction(item);
    }
    useScheme(findScheme(ThemeName));
}

} // namespace galvina
