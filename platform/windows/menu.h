// Menu bars and popup menus as data: the same entries serve both.
#pragma once

#include "platform/windows/live.h"

#include <QPoint>
#include <QString>

#include <functional>
#include <vector>

class QMenu;
class QMenuBar;

namespace windows {

struct MenuEntry {
    Live<QString> caption = {}; // "&" is a character; blanks are kept; empty with no action = separator
    std::function<void()> action = {};
    Live<bool> enabled = true;
    std::function<bool()> checked = {}; // an entry with a check mark
    QString picture = {};
    QString hint = {};
    std::vector<MenuEntry> entries = {}; // a submenu
    bool isTitle = false;                // shown bold, without an action
};

// Rules are read again whenever a menu opens. Alt and a letter, which is underlined, open each one.
void fillMenuBar(QMenuBar& bar, const std::vector<MenuEntry>& entries);

// Opens at the point and runs what was chosen; `preselected` counts from 0, separators included.
void popupMenu(const std::vector<MenuEntry>& entries, QPoint at, int preselected = -1);

} // namespace windows
