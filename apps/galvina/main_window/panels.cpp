#include "apps/galvina/main_window/panels.h"

#include "apps/galvina/controls/typing_combo.h"
#include "platform/text/literals.h"

#include <QBoxLayout>
#include <QDockWidget>
#include <QGroupBox>
#include <QMainWindow>
#include <QMenu>
#include <QTabWidget>
#include <QToolBar>
#include <QToolButton>

namespace galvina {

namespace {

QVBoxLayout* tightColumn(QWidget* widget)
{
    auto* column = new QVBoxLayout(widget);
    column->setContentsMargins({});
    column->setSpacing(0);
    return column;
}

QVBoxLayout* addPage(QTabWidget& tabs, const QString& caption)
{
    auto* page = new QWidget;
    tabs.addTab(page, caption);
    return tightColumn(page);
}

QDockWidget* addDock(QMainWindow& window, Qt::DockWidgetArea area, const QString& name, const QString& title)
{
    auto* dock = new QDockWidget(title);
    dock->setObjectName(name);
    window.addDockWidget(area, dock);
    return dock;
}

TypingCombo* typingCombo(const QString& name)
{
    auto* combo = new TypingCombo(name);
    combo->setMaxVisibleItems(20);
    return combo;
}

QToolButton* buttonFor(QAction& action)
{
    auto* button = new QToolButton;
    button->setDefaultAction(&action);
    button->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    button->setIconSize({18, 18});
    return button;
}

void addFolderPanel(Panels& panels, QMainWindow& window, const Menus& menus, QWidget& folderTree)
{
    auto* bar = new QToolBar;
    bar->setIconSize({20, 20});
    for (QMenu* menu : {menus.Favorites, menus.History, menus.Structure, menus.Calendar})
        addMenuButton(*bar, *menu);
    panels.PAGES_TREE = new QTabWidget;
    panels.PAGES_TREE->setTabPosition(QTabWidget::South);
    panels.PAGES_TREE->setDocumentMode(true);
    panels.PAGES_TREE->addTab(&folderTree, u"Folders"_s);
    panels.structurePage = addPage(*panels.PAGES_TREE, u"Structure"_s);
    panels.calendarPage = addPage(*panels.PAGES_TREE, u"Calendar"_s);

    auto* content = new QWidget;
    QVBoxLayout* column = tightColumn(content);
    column->addWidget(bar);
    column->addWidget(panels.PAGES_TREE, 1);
    panels.Bar_Folders = addDock(window, Qt::LeftDockWidgetArea, u"Bar_Folders"_s, u"Folders"_s);
    panels.Bar_Folders->setWidget(content);
}

void addCentre(Panels& panels, QMainWindow& window, const Actions& actions, QWidget& fileList)
{
    auto* label = new QLabel(u"Folder:"_s);
    label->setContentsMargins(4, 0, 6, 0);
    panels.ComboBoxPath = typingCombo(u"ComboBoxPath"_s);
    QToolBar* bar = panels.TBToolbar_Address = new QToolBar(u"Address"_s);
    bar->setIconSize({20, 20});
    bar->addWidget(label);
    bar->addWidget(panels.ComboBoxPath);
    for (const Act act : {act_file_go_back, act_file_open_folder, act_file_refresh})
        bar->addAction(&actions[act]);

    window.setCentralWidget(new QWidget);
    QVBoxLayout* column = tightColumn(window.centralWidget());
    column->addWidget(bar);
    column->addWidget(&fileList, 1);
}

void addViewerEditor(Panels& panels, QMainWindow& window, const Actions& actions)
{
    QTabWidget* tabs = panels.PAGES_VIEWER = new QTabWidget;
    tabs->setDocumentMode(true);
    panels.viewerPage = addPage(*tabs, u"Viewer"_s);
    panels.editorPage = addPage(*tabs, u"Editor"_s);

    auto* group = new QGroupBox(u"Rename Photos"_s);
    auto* row = new QHBoxLayout(group);
    row->addWidget(panels.edMaskRename = typingCombo(u"edMaskRename"_s), 1);
    row->addWidget(buttonFor(actions[act_List_Rename_Test]));
    row->addWidget(buttonFor(actions[act_List_Rename]));
    QVBoxLayout* renamePage = addPage(*tabs, u"Rename"_s);
    renamePage->setContentsMargins(8, 8, 8, 8);
    renamePage->addWidget(group);
    renamePage->addStretch();

    auto* corner = new QWidget;
    auto* buttons = new QHBoxLayout(corner);
    buttons->setContentsMargins({});
    buttons->setSpacing(2);
    for (const Act act : {act_Tag_Editor, act_Edit_SaveTag, act_Edit_DeleteTag}) {
        QToolButton* button = buttonFor(actions[act]);
        button->setAutoRaise(true);
        buttons->addWidget(button);
    }
    tabs->setCornerWidget(corner);
    panels.Bar_ViewerEditor = addDock(window, Qt::BottomDockWidgetArea, u"Bar_ViewerEditor"_s, u"Viewer / Editor"_s);
    panels.Bar_ViewerEditor->setWidget(tabs);
}

} // namespace

Panels makePanels(QMainWindow& window, const Actions& actions, const Menus& menus, QWidget& folderTree,
                  QWidget& fileList)
{
    Panels panels{};
    window.setCorner(Qt::BottomLeftCorner, Qt::LeftDockWidgetArea);
    addFolderPanel(panels, window, menus, folderTree);
    panels.Bar_Preview = addDock(window, Qt::LeftDockWidgetArea, u"Bar_Preview"_s, u"Preview"_s);
    addCentre(panels, window, actions, fileList);
    addViewerEditor(panels, window, actions);
    return panels;
}

} // namespace galvina
