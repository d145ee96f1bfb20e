// The panels around the file list. Their pages are empty places that the subjects fill.
#pragma once

#include "apps/galvina/main_window/menus.h"

class QComboBox;
class QDockWidget;
class QTabWidget;
class QVBoxLayout;

namespace galvina {

struct Panels {
    QDockWidget* Bar_Folders;
    QTabWidget* PAGES_TREE; // folders, "Structure", "Calendar"
    QVBoxLayout* structurePage;
    QVBoxLayout* calendarPage;

    QDockWidget* Bar_Preview;

    QToolBar* TBToolbar_Address;
    QComboBox* ComboBoxPath;

    QDockWidget* Bar_ViewerEditor;
    QTabWidget* PAGES_VIEWER; // "Viewer", "Editor", "Rename"
    QVBoxLayout* viewerPage;
    QVBoxLayout* editorPage;
    QComboBox* edMaskRename; // holds the mask for "Rename Files" and "Test Rename"
};

Panels makePanels(QMainWindow& window, const Actions& actions, const Menus& menus, QWidget& folderTree,
                  QWidget& fileList);

} // namespace galvina
