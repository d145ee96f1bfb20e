#include "apps/galvina/organizer/organizer.h"

#include "apps/galvina/batch/batch_actions.h"
#include "apps/galvina/capture/capture.h"
#include "apps/galvina/file_commands/file_commands.h"
#include "apps/galvina/masks/rename_actions.h"
#include "apps/galvina/search/search_action.h"
#include "apps/galvina/tag_panel/tag_panel.h"
#include "apps/galvina/themes/theme_menu.h"
#include "apps/galvina/trees/tree_pages.h"
#include "apps/galvina/viewer/viewer.h"

namespace galvina {

Organizer::Organizer()
{
    options_.Load();
    window_ = std::make_unique<TForm_main>(options_);
    addFileCommands(*window_);
    SetMenuThemes(*window_);
    addVirtualTrees(*window_);
    addSearch(*window_);
    addRenaming(*window_);
    addBatchTools(*window_);
    addTagPanel(*window_);
    addViewer(*window_);
    addScreenCapture(*window_);
    window_->FormShow();
}

} // namespace galvina
