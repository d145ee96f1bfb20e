// Every command of the main window. Menus, toolbars and buttons show these actions; the subjects give them their work.
#pragma once

#include <QAction>

#include <functional>
#include <map>

namespace galvina {

enum Act {
    act_file_open_folder,
    act_file_refresh,
    act_file_go_back,
    act_Subfolders,
    act_file_Favorites_Add,
    act_file_Favorites_Edit,
    act_File_Search,
    act_file_Print,
    act_ed_Print,
    act_EXIT,
    act_ed_Cut,
    act_ed_Copy,
    act_ed_Paste,
    act_ed_Delete,
    act_ed_NewFolder,
    act_edit_Copy_Image,
    act_edit_Select_All,
    act_edit_Select_None,
    act_edit_Invert_Selections,
    act_edit_Copy_to_Folder,
    act_edit_Move_to_Folder,
    act_Tag_Editor,
    act_Edit_SaveTag,
    act_Edit_DeleteTag,
    act_Mask_Structure,
    act_Mask_Rename,
    act_struct_Folder,
    act_struct_Files,
    act_List_Rename,
    act_List_Rename_Test,
    act_view_icon,
    act_view_small_icon,
    act_view_list,
    act_view_report,
    act_view_thumbs,
    act_view_VirtualReport,
    act_thumbnails_1,
    act_thumbnails_2,
    act_thumbnails_3,
    act_thumbnails_4,
    act_view_Filters,
    act_viewer_full,
    act_tools_rotateFiles,
    act_tools_Resize_Images,
    act_tools_Convert_Files,
    act_tools_Screen_Capture,
    act_tools_Gen_FileList,
    act_Options,
    act_help_Help,
    act_help_Homepage,
    act_help_Suggestion,
    act_help_Friend,
    act_help_Forum,
    act_help_Update,
    act_help_About,
};

class Actions {
public:
    explicit Actions(QWidget& window);

    QAction& operator[](Act act) const { return *actions_.at(act); }

    // An action is disabled until it has its work. That is not begun while a LongJob runs.
    void handle(Act act, const std::function<void()>& work) const;

private:
    std::map<Act, QAction*> actions_;
};

} // namespace galvina
