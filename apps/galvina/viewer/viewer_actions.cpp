#include "apps/galvina/viewer/viewer_actions.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/main_window/menus.h"
#include "platform/text/literals.h"

#include <QActionGroup>
#include <QMainWindow>
#include <QMenuBar>
#include <QStatusBar>
#include <QToolBar>

namespace galvina {
namespace {

using Items = std::initializer_list<QAction*>;
constexpr QAction* line = nullptr;

template <class Holder>
Holder* filled(Holder* holder, Items items)
{
    for (QAction* item : items) {
        if (item == line)
            holder->addSeparator();
        else
            holder->addAction(item);
    }
    return holder;
}

} // namespace

ViewerActions::ViewerActions(QMainWindow& window, QMenu& help) : window_(window)
{
    auto* modes = new QActionGroup(&window);
    modes->addAction(mode_Viewer)->setChecked(true);
    modes->addAction(mode_Grid);
    act_view_SlideShow->setToolTip(u"Slide Show (Start / Stop)"_s);
    viewer_file_SaveAs->setToolTip(u"Save Image as..."_s);
    makeToolbars();
    makeMenus(help);
}

QAction* ViewerActions::make(const char* caption, const char* drawing, const char* keys, bool isCheckable)
{
    auto* action = new QAction(icon(drawing), caption, &window_);
    action->setToolTip(caption);
    action->setCheckable(isCheckable);
    if (*keys) {
        action->setShortcuts(QKeySequence::listFromString(keys));
        window_.addAction(action); // its keys work also on the full screen, where no bar shows it
    }
    return action;
}

void ViewerActions::makeToolbars()
{
    window_.setIconSize({20, 20});
    Full_View_Tools = filled(window_.addToolBar(u"View Tools"_s),
                             {mode_Viewer, mode_Grid, line, act_First_Image, act_prev_image, act_next_image,
                              act_Last_Image, line, act_zoom_IN, act_Zoom_Out, act_zoom_fit_image, act_FullSize, line,
                              act_view_SlideShow, act_view_FullScreen});
    Full_View_Tools->setObjectName(u"Full_View_Tools"_s);
    Full_Edit_Tools =
        filled(window_.addToolBar(u"Edit Tools"_s),
               {act_Edit_TagEditor, line, mod_Rot_Left, mod_Rotate_Right, mod_Flip_Vertical, mod_Flip_Horizontal, line,
                mod_Crop, mod_Resize_Image, line, mod_Brigthness, mod_HueSaturation, mod_Colorize});
    Full_Edit_Tools->setObjectName(u"Full_Edit_Tools"_s);
}

void ViewerActions::makeMenus(QMenu& help)
{
    const auto menu = [this](const QString& title, Items items) {
        return filled(new QMenu(title, &window_), items)->menuAction();
    };
    const auto withoutWork = [this](const char* caption, const char* drawing) {
        QAction* item = make(caption, drawing);
        item->setEnabled(false);
        return item;
    };
    QAction* mainMenu = makeToggle(u"Main Menu"_s, *window_.menuBar());
    QAction* viewTools = makeToggle(u"View Tools"_s, *Full_View_Tools);
    QAction* editTools = makeToggle(u"Edit Tools"_s, *Full_Edit_Tools);
    QAction* statusBar = makeToggle(u"Status Bar"_s, *window_.statusBar());

    QAction* file = menu(u"File"_s, {withoutWork("Open", "folder"), viewer_file_SaveAs, withoutWork("Print", "print"),
                                     line, act_viewer_exit});
    QAction* edit =
        menu(u"Edit"_s, {act_edit_CopyImage, line, act_edit_Copy_to_Folder, act_Edit_Move_to_Folder, line,
                         act_Edit_TagEditor, withoutWork("Rename Image", "rename"), withoutWork("Delete", "delete")});
    QAction* view = menu(u"View"_s, {act_next_image, act_prev_image, act_First_Image, act_Last_Image, line, viewTools,
                                     editTools, statusBar});
    QAction* zoom = menu(u"Zoom"_s, {act_zoom_IN, act_Zoom_Out, act_zoom_fit_image, act_FullSize, line, act_ZoomZock,
                                     line, act_Fit_Height, act_Fit_Width});
    QAction* modify =
        menu(u"Modify"_s, {mod_Rotate_Right, mod_Rot_Left, mod_Flip_Horizontal, mod_Flip_Vertical, line, mod_Brigthness,
                           mod_HueSaturation, mod_Colorize, line, mod_Crop, mod_Resize_Image});
    filled(window_.menuBar(), {file, edit, view, zoom, modify, help.menuAction()});

    RM_ViewerFull =
        filled(new QMenu(&window_),
               {act_next_image, act_prev_image, line, act_zoom_IN, act_Zoom_Out, act_zoom_fit_image, act_FullSize,
                act_Fit_Height, act_Fit_Width, act_ZoomZock, line, edit, modify, line, act_view_FullScreen,
                act_view_ChangeViewerMode, line, menu(u"View"_s, {mainMenu, viewTools, editTools, statusBar})});
}

} // namespace galvina
