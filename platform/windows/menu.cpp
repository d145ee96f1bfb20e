#include "platform/windows/menu.h"

#include "platform/look/pictures.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "platform/windows/form_items.h"

#include <QLabel>
#include <QMenu>
#include <QMenuBar>
#include <QWidgetAction>

#include <algorithm>

namespace windows {

namespace {

void readRules(QAction& action, const MenuEntry& entry)
{
    if (const auto* title = qobject_cast<QWidgetAction*>(&action)) {
        static_cast<QLabel*>(title->defaultWidget())->setText(entry.caption());
        return;
    }
    QString caption = entry.caption().replace(u'&', u"&&"_s);
    if (const qsizetype key = action.data().isNull() ? -1 : caption.indexOf(action.data().toChar()); key >= 0)
        caption.insert(key, u'&');
    action.setText(caption);
    action.setEnabled(entry.enabled());
    if (entry.checked)
        action.setChecked(entry.checked());
}

// A line of text that cannot be chosen.
QAction* titleAction(QWidget& menu)
{
    auto* label = new QLabel;
    label->setTextFormat(Qt::PlainText);
    label->setMargin(5);
    label->setIndent(8);
    QFont bold = menu.font();
    bold.setBold(true);
    label->setFont(bold);
    QPalette look = label->palette(); // the keys pass it, yet it is there to be read
    look.setColor(QPalette::Disabled, QPalette::WindowText, look.color(QPalette::Active, QPalette::WindowText));
    label->setPalette(look);
    auto* action = new QWidgetAction(&menu);
    action->setDefaultWidget(label);
    action->setEnabled(false);
    return action;
}

// Adds the entries to a menu or a menu bar. Their rules are read now and whenever the menu opens.
void fill(QWidget& menu, const std::vector<MenuEntry>& entries, const std::function<void(const MenuEntry&)>& run)
{
    for (const MenuEntry& entry : entries) {
        auto* action = entry.isTitle ? titleAction(menu) : new QAction(&menu);
        const bool separator = !entry.action && entry.entries.empty() && !entry.isTitle && entry.caption().isEmpty();
        action->setSeparator(separator);
        menu.addAction(action);
        if (separator)
            continue;
        action->setCheckable(bool(entry.checked));
        action->setToolTip(tooltipText(entry.hint));
        if (!entry.picture.isEmpty())
            action->setIcon(picture(entry.picture).icon());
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

// Alt and a letter open each menu: the first letter of one of its words that no menu before it has taken.
void giveKeys(QMenuBar& bar, const std::vector<MenuEntry>& entries)
{
    QString taken;
    const QList<QAction*> actions = bar.actions();
    for (qsizetype at = 0; at < actions.size(); ++at) {
        const QString caption = entries[size_t(at)].caption();
        const auto isFree = [&](QChar letter) {
            return letter.isLetter() && !taken.contains(letter, Qt::CaseInsensitive);
        };
        QString letters;
        for (const QString& word : caption.split(u' ', Qt::SkipEmptyParts))
            letters += word.front();
        letters += caption;
        const auto key = std::ranges::find_if(letters, isFree);
        if (key == letters.end())
            continue;
        taken += *key;
        actions[at]->setData(*key);
        readRules(*actions[at], entries[size_t(at)]);
    }
}

} // namespace

void fillMenuBar(QMenuBar& bar, const std::vector<MenuEntry>& entries)
{
    bar.clear();
    fill(bar, entries, act);
    guarded([&] { giveKeys(bar, entries); });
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
