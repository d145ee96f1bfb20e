#include "platform/windows/menu.h"

#include "platform/windows/form.h"
#include "platform/windows/look/pictures.h"
#include "platform/windows/look/style.h"

#include <QActionEvent>
#include <QMenu>
#include <QMenuBar>

namespace windows {

namespace {

void readRules(QAction& action, const MenuEntry& entry)
{
    action.setText(entry.caption().replace(u'&', QStringLiteral("&&")));
    action.setEnabled(!entry.isTitle && entry.enabled());
    if (entry.checked)
        action.setChecked(entry.checked());
}

// Adds the entries to a menu or a menu bar. Their rules are read now and whenever the menu opens.
void fill(QWidget& menu, const std::vector<MenuEntry>& entries, const std::function<void(const MenuEntry&)>& run)
{
    for (const MenuEntry& entry : entries) {
        auto* action = new QAction(&menu);
        const bool separator = !entry.action && entry.entries.empty() && !entry.isTitle && entry.caption().isEmpty();
        action->setSeparator(separator);
        menu.addAction(action);
        if (separator)
            continue;
        action->setCheckable(bool(entry.checked));
        action->setToolTip(entry.hint);
        if (!entry.picture.isEmpty())
            action->setIcon(picture(entry.picture).icon());
        if (entry.isTitle) {
            QFont bold = menu.font();
            bold.setBold(true);
            action->setFont(bold);
        }
        if (!entry.entries.empty()) {
            auto* submenu = new QMenu(&menu);
            submenu->setToolTipsVisible(true);
            fill(*submenu, entry.entries, run);
            action->setMenu(submenu);
        } else {
            QObject::connect(action, &QAction::triggered, &menu, [entry, run] { run(entry); });
        }
        const auto read = [action, entry] { guarded([&] { readRules(*action, entry); }); };
        read();
        if (auto* popup = qobject_cast<QMenu*>(&menu))
            QObject::connect(popup, &QMenu::aboutToShow, action, read);
        else if (action->menu())
            QObject::connect(action->menu(), &QMenu::aboutToShow, action, read);
    }
}

void act(const MenuEntry& entry)
{
    const MenuEntry chosen = entry; // the menu may be gone when the action returns
    if (chosen.action)
        runAction([&] {
            if (chosen.enabled())
                chosen.action();
        });
}

} // namespace

void fillMenuBar(QMenuBar& bar, const std::vector<MenuEntry>& entries)
{
    bar.clear();
    fill(bar, entries, act);
}

void popupMenu(const std::vector<MenuEntry>& entries, QPoint at, int preselected)
{
    QMenu menu(Form::top());
    menu.setToolTipsVisible(true);
    // What was chosen runs when the menu is gone: it may open a window or close the one below.
    const MenuEntry* chosen = nullptr;
    MenuEntry copy;
    fill(menu, entries, [&](const MenuEntry& entry) {
        copy = entry;
        chosen = &copy;
    });
    if (preselected >= 0 && preselected < menu.actions().size())
        menu.setActiveAction(menu.actions().at(preselected));
    menu.exec(at);
    if (chosen)
        act(*chosen);
}

} // namespace windows
