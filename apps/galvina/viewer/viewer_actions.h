// The commands of the viewer, and the menus and toolbars that show them.
#pragma once

#include <QAction>

class QMainWindow;
class QMenu;
class QToolBar;

namespace galvina {

class ViewerActions {
    QMainWindow& window_;
    QAction* make(const char* caption, const char* drawing, const char* keys = "", bool checkable = false);
    static constexpr bool checkable = true;

public:
    ViewerActions(QMainWindow& window, QMenu& help); // the window has its status bar already

    QAction* act_next_image = make("Next Image", "next", "PgDown");
    QAction* act_prev_image = make("Prev Image", "previous", "PgUp");
    QAction* act_First_Image = make("First Image", "image_first", "Home");
    QAction* act_Last_Image = make("Last Image", "image_last", "End");
    QAction* act_zoom_IN = make("Zoom In", "zoom_in", "+; =");
    QAction* act_Zoom_Out = make("Zoom Out", "zoom_out", "-; Ctrl+A");
    QAction* act_zoom_fit_image = make("Fit Image", "zoom_fit");
    QAction* act_FullSize = make("Full Size", "zoom_full");
    QAction* act_Fit_Width = make("Fit Width", "");
    QAction* act_Fit_Height = make("Fit Height", "");
    QAction* act_ZoomZock = make("Lock Zoom", "", "", checkable);
    QAction* act_view_FullScreen = make("Full Screen", "full_screen", "F", checkable);
    QAction* act_view_SlideShow = make("Slide Show", "play", "", checkable);
    QAction* act_view_ChangeViewerMode = make("Go to Images browser", "view_thumbnails", "Esc; Return; Enter");
    QAction* act_viewer_exit = make("Exit", "exit");
    QAction* mode_Viewer = make("Viewer", "pointer", "", checkable);
    QAction* mode_Grid = make("Grid", "select_area", "", checkable);
    QAction* mod_Rotate_Right = make("Rotate 90 Right", "rotate_right");
    QAction* mod_Rot_Left = make("Rotate 90 Left", "rotate_left");
    QAction* mod_Flip_Vertical = make("Flip Vertical", "flip_vertical", "", checkable);
    QAction* mod_Flip_Horizontal = make("Flip Horizontal", "flip_horizontal", "", checkable);
    QAction* mod_Brigthness = make("Brightness / Contract", "brightness");
    QAction* mod_HueSaturation = make("Hue / Saturation", "hue");
    QAction* mod_Colorize = make("Adjust Color", "colour_channels");
    QAction* mod_Crop = make("Crop Image", "crop");
    QAction* mod_Resize_Image = make("Resize Image", "resize");
    QAction* viewer_file_SaveAs = make("Save Image as..", "save");
    QAction* act_edit_CopyImage = make("Copy Image", "copy_image");
    QAction* act_edit_Copy_to_Folder = make("Copy to folder...", "folder_copy");
    QAction* act_Edit_Move_to_Folder = make("Move to Folder...", "folder_move");
    QAction* act_Edit_TagEditor = make("Tag Editor", "tag");

    QToolBar* Full_View_Tools = nullptr;
    QToolBar* Full_Edit_Tools = nullptr;
    QMenu* RM_ViewerFull = nullptr;

private:
    void makeToolbars();
    void makeMenus(QMenu& help);
};

} // namespace galvina
