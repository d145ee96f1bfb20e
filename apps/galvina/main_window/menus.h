// The menus and toolbars of the main window.
#pragma once

#include "apps/galvina/main_window/actions.h"

class QMainWindow;
class QMenu;
class QToolBar;

namespace galvina {

// Those whose items come from lists or from other subjects.
struct Menus {
    QMenu* History;
    QMenu* Favorites;
    QMenu* Structure;
    QMenu* Calendar;
    QMenu* RenameFiles;
    QMenu* Toolbars;
    QMenu* Themes;
    QMenu* Language;
    QMenu* Help;
    QMenu* listPopup; // of the file list, while Ctrl is held
    QMenu* itemTools; // stands in the file list's usual menu

    QList<QToolBar*> bars; // View, Edit and Tools
};

Menus makeMenus(QMainWindow& window, const Actions& actions);

// An item that shows and hides a bar or a panel, and is ticked while that is there.
QAction* makeToggle(const QString& caption, QWidget& part);

QString toolbarSection(); // of the settings: where the windows keep the places of their bars

void addMenuButton(QToolBar& bar, QMenu& menu); // a click on it opens the menu

// An item whose caption is data, such as a folder or a mask. It goes at the menu's next clear(). Its work runs when the
// menu has closed, so it may fill that menu anew.
QAction* addDataItem(QMenu& menu, const QString& caption, const QString& drawing, const std::function<void()>& work);

} // namespace galvina
