#include "apps/galvina/main_window/actions.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/controls/widgets.h"

#include <QActionGroup>

namespace galvina {

namespace {

struct ActionRow {
    Act act;
    const char* caption;
    const char* drawing;
    const char* key = "";
    const char* hint = nullptr; // the caption
};

const ActionRow actionTable[] = {
    {act_file_open_folder, "Open Folder", "folder", "Ctrl+N"},
    {act_file_refresh, "Refresh", "refresh", "F5"},
    {act_file_go_back, "Go Back", "go_back"},
    {act_Subfolders, "Scan Subfolders", "subfolders"},
    {act_file_Favorites_Add, "Add to Favorites", "star_add"},
    {act_file_Favorites_Edit, "Organize Favorites", "edit"},
    {act_File_Search, "Search Files", "find", "Ctrl+F"},
    {act_file_Print, "Print...", "print", "Ctrl+P"},
    {act_ed_Print, "Print Image", "print"},
    {act_EXIT, "Close program", "exit"},
    {act_ed_Cut, "Cut", "cut"},
    {act_ed_Copy, "Copy", "copy"},
    {act_ed_Paste, "Paste", "paste"},
    {act_ed_Delete, "Delete", "delete"},
    {act_ed_NewFolder, "Create New Folder", "folder_new"},
    {act_edit_Copy_Image, "Copy Image", "copy_image"},
    {act_edit_Select_All, "Select All", "select_all"},
    {act_edit_Select_None, "Select None", "select_none"},
    {act_edit_Invert_Selections, "Invert Selection", "select_invert"},
    {act_edit_Copy_to_Folder, "Copy to folder...", "folder_copy"},
    {act_edit_Move_to_Folder, "Move to Folder...", "folder_move"},
    {act_Tag_Editor, "Tag Editor", "tag", "", "Advanced Tag Editor"},
    {act_Edit_SaveTag, "SaveTags", "tag_save", "Ctrl+S"},
    {act_Edit_DeleteTag, "Delete Tag", "tag_delete"},
    {act_Mask_Structure, "Structure Mask Editor", "rename_mask", "", "Edit Mask - Structure"},
    {act_Mask_Rename, "Rename Mask Editor", "rename_mask", "", "Edit Rename - Mask"},
    {act_struct_Folder, "[Folders]", "folder"},
    {act_struct_Files, "[Files]", "photos"},
    {act_List_Rename, "Rename Files", "rename", "Ctrl+R", "Rename all selected files"},
    {act_List_Rename_Test, "Test Rename", "rename_test", "F2", "Test - Rename Files"},
    {act_view_icon, "Icons", "view_icons"},
    {act_view_small_icon, "Small Icons", "view_small_icons"},
    {act_view_list, "List", "view_list"},
    {act_view_report, "Report", "view_report"},
    {act_view_thumbs, "Thumbnails", "view_thumbnails"},
    {act_view_VirtualReport, "Virtual report", "view_report"},
    {act_thumbnails_1, "Size: 90x90", "thumbnails_90"},
    {act_thumbnails_2, "Size: 120x120", "thumbnails_120"},
    {act_thumbnails_3, "Size: 160x160", "thumbnails_160"},
    {act_thumbnails_4, "Size: 200x200", "thumbnails_200"},
    {act_view_Filters, "Files Filters", "filter"},
    {act_viewer_full, "Show Viewer", "full_screen"},
    {act_tools_rotateFiles, "Rotate Images", "rotate_right", "", "Rotate selected Images"},
    {act_tools_Resize_Images, "Resize Images", "resize"},
    {act_tools_Convert_Files, "Convert Images", "convert"},
    {act_tools_Screen_Capture, "Screen Capture", "capture"},
    {act_tools_Gen_FileList, "Generate Filelist", "list"},
    {act_Options, "Program Options", "gear"},
    {act_help_Help, "Show Help", "help"},
    {act_help_Homepage, "Visit Homepage", "house"},
    {act_help_Suggestion, "Send Suggestion", "envelope"},
    {act_help_Friend, "Tell a Friend", "thumb_up"},
    {act_help_Forum, "Visit Forum", "persons"},
    {act_help_Update, "Check New Version", "download"},
    {act_help_About, "About", "information"},
};

} // namespace

Actions::Actions(QWidget& window)
{
    for (const ActionRow& row : actionTable) {
        auto* action = new QAction(icon(row.drawing), row.caption, &window);
        action->setShortcut(QKeySequence(QString(row.key), QKeySequence::PortableText));
        action->setStatusTip(row.hint ? row.hint : row.caption);
        action->setToolTip(action->statusTip());
        action->setEnabled(false);
        if (*row.key)
            window.addAction(action); // its key works also while no bar shows it
        actions_[row.act] = action;
    }

    const auto oneOf = [&](std::initializer_list<Act> acts) {
        auto* group = new QActionGroup(&window);
        for (const Act act : acts)
            group->addAction(actions_[act])->setCheckable(true);
    };
    oneOf(
        {act_view_icon, act_view_small_icon, act_view_list, act_view_report, act_view_thumbs, act_view_VirtualReport});
    oneOf({act_thumbnails_1, act_thumbnails_2, act_thumbnails_3, act_thumbnails_4});
    actions_[act_Subfolders]->setCheckable(true);
    actions_[act_view_VirtualReport]->setVisible(false);
    actions_[act_Options]->setVisible(false);
}

void Actions::handle(Act act, const std::function<void()>& work) const
{
    QAction& action = (*this)[act];
    action.setEnabled(true);
    QObject::connect(&action, &QAction::triggered, &action, [work] {
        if (!LongJob::running())
            work();
    });
}

} // namespace galvina
