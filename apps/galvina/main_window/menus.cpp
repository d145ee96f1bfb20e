#include "apps/galvina/main_window/menus.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/settings/store.h"
#include "platform/text/literals.h"

#include <QEvent>
#include <QMainWindow>
#include <QMenuBar>
#include <QTimer>
#include <QToolBar>
#include <QToolButton>

#include <variant>

namespace galvina {

namespace {

struct Separator {};
constexpr Separator line;
using Item = std::variant<Act, QMenu*, Separator>;

void fill(QMenu& menu, const Actions& actions, std::initializer_list<Item> items)
{
    for (const Item& item : items) {
        if (const Act* act = std::get_if<Act>(&item))
            menu.addAction(&actions[*act]);
        else if (QMenu* const* submenu = std::get_if<QMenu*>(&item))
            menu.addMenu(*submenu);
        else
            menu.addSeparator();
    }
}

// Shows the items that have a picture.
QToolBar* addBar(QMainWindow& window, const QString& name, const QString& title, const QList<QAction*>& items)
{
    QToolBar* bar = window.addToolBar(title);
    bar->setObjectName(name);
    for (QAction* item : items) {
        const bool parts = item->isSeparator() && !bar->actions().isEmpty() && !bar->actions().last()->isSeparator();
        if (!parts && (item->icon().isNull() || !item->isVisible()))
            continue;
        if (item->menu())
            addMenuButton(*bar, *item->menu());
        else
            bar->addAction(item);
    }
    if (bar->actions().last()->isSeparator())
        bar->removeAction(bar->actions().last());
    return bar;
}

// A panel can also be closed by its own button, so the tick follows the part.
class Toggle : public QAction {
public:
    Toggle(const QString& caption, QWidget& part) : QAction(caption, &part)
    {
        setCheckable(true);
        setChecked(!part.isHidden() || !part.testAttribute(Qt::WA_WState_ExplicitShowHide));
        connect(this, &QAction::triggered, &part, &QWidget::setVisible);
        part.installEventFilter(this);
    }

protected:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::ShowToParent || event->type() == QEvent::HideToParent)
            setChecked(event->type() == QEvent::ShowToParent);
        return false;
    }
};

} // namespace

Menus makeMenus(QMainWindow& window, const Actions& actions)
{
    const auto menu = [&](const QString& title, const QString& drawing = {}, std::initializer_list<Item> items = {}) {
        auto* made = new QMenu(title, &window);
        made->setIcon(icon(drawing));
        fill(*made, actions, items);
        return made;
    };
    Menus menus{.History = menu(u"History"_s, u"clock"_s),
                .Favorites = menu(u"Favorites"_s, u"star"_s),
                .Structure = menu(u"Structure"_s, u"structure"_s),
                .Calendar = menu(u"Calendar"_s, u"calendar"_s),
                .RenameFiles = menu(u"Rename Files"_s, u"rename"_s),
                .Toolbars = menu(u"Toolbars..."_s),
                .Themes = menu(u"Themes..."_s, u"theme"_s),
                .Language = menu(u"Language..."_s, u"flags"_s),
                .Help = menu(u"Help"_s, {},
                             {act_help_Help, line, act_help_Homepage, act_help_Suggestion, act_help_Friend,
                              act_help_Forum, act_help_Update, line, act_help_About}),
                .listPopup = menu({}, {},
                                  {act_edit_Copy_Image, act_Tag_Editor, act_Mask_Rename, line, act_tools_rotateFiles,
                                   act_tools_Convert_Files, act_tools_Resize_Images, act_tools_Screen_Capture,
                                   act_tools_Gen_FileList, line}),
                .itemTools = menu(u"Morvel Galvina"_s, u"app_galvina"_s,
                                  {act_Tag_Editor, act_tools_Convert_Files, act_tools_Resize_Images}),
                .bars = {}};
    menus.Language->menuAction()->setVisible(false);
    menus.listPopup->addAction(u"Search"_s)->setEnabled(false);
    menus.listPopup->addAction(&actions[act_file_Favorites_Add]);
    QMenu* editors = menu(u"Open in Editor..."_s);
    editors->addAction(u"Morvel Galvina"_s)->setEnabled(false);
    editors->addAction(u"Configure Editors..."_s)->setEnabled(false);

    QMenu* file = menu(u"File"_s, {},
                       {act_file_open_folder, act_file_refresh, act_file_go_back, act_Subfolders, line, menus.History,
                        menus.Favorites, line, act_ed_NewFolder, act_edit_Copy_to_Folder, act_edit_Move_to_Folder, line,
                        act_File_Search, act_file_Print, line, act_EXIT});
    QMenu* edit = menu(u"Edit"_s, {},
                       {act_ed_Cut, act_ed_Copy, act_edit_Copy_Image, act_ed_Paste, line, act_ed_Delete, line,
                        act_Tag_Editor, act_Edit_SaveTag, act_Edit_DeleteTag, line, act_edit_Select_All,
                        act_edit_Select_None, act_edit_Invert_Selections});
    QMenu* view = menu(u"View"_s, {},
                       {act_view_icon, act_view_small_icon, act_view_list, act_view_report, act_view_thumbs,
                        act_view_VirtualReport, line, menus.Toolbars, act_Subfolders, act_view_Filters, line,
                        menus.Themes, menus.Language});
    QMenu* tools = menu(u"Tools"_s, {},
                        {editors, line, menus.RenameFiles, line, act_tools_rotateFiles, act_tools_Resize_Images,
                         act_tools_Convert_Files, act_tools_Screen_Capture, act_tools_Gen_FileList, line, act_Options});
    for (QMenu* top : {file, edit, view, tools, menus.Help})
        window.menuBar()->addMenu(top);

    window.setIconSize({20, 20});
    menus.bars = {addBar(window, u"TB_VIEW"_s, u"View"_s, view->actions()),
                  addBar(window, u"TB_EDIT"_s, u"Edit"_s, edit->actions()),
                  addBar(window, u"TB_TOOLS"_s, u"Tools"_s, tools->actions())};
    addBar(window, u"TB_FILES"_s, u"Files"_s,
           menu({}, {},
                {act_File_Search, act_edit_Copy_to_Folder, act_edit_Move_to_Folder, act_ed_NewFolder, line,
                 act_thumbnails_1, act_thumbnails_2, act_thumbnails_3, act_thumbnails_4})
               ->actions());
    return menus;
}

QAction* makeToggle(const QString& caption, QWidget& part)
{
    return new Toggle(caption, part);
}

QString toolbarSection()
{
    return TMyOptions::GetRegistry_MyPath() + u"\\Toolbars"_s;
}

void addMenuButton(QToolBar& bar, QMenu& menu)
{
    bar.addAction(menu.menuAction());
    auto* button = static_cast<QToolButton*>(bar.widgetForAction(menu.menuAction()));
    button->setPopupMode(QToolButton::InstantPopup);
    // The button is not told when the pointer leaves it for the menu, and would stay lit.
    QObject::connect(&menu, &QMenu::aboutToHide, button, [button] { button->setAttribute(Qt::WA_UnderMouse, false); });
}

QAction* addDataItem(QMenu& menu, const QString& caption, const QString& drawing, const std::function<void()>& work)
{
    QAction* item = menu.addAction(icon(drawing), QString(caption).replace(u'&', u"&&"_s));
    item->setObjectName(u"lb_item"_s);
    QObject::connect(item, &QAction::triggered, &menu, [&menu, work] { QTimer::singleShot(0, &menu, work); });
    return item;
}

} // namespace galvina
