// The main window of the photo organizer: folders, file list, panels and the table of actions. It does little itself;
// each subject hangs its work on it, in a function that organizer.cpp calls:
//
//   void addResize(TForm_main& window)
//   {
//       window.handle(act_tools_Resize_Images, [&window] { ... window.files().selectedPaths() ... });
//   }
//
// A subject with state is a QObject whose parent is the window.
#pragma once

#include "apps/galvina/controls/folder_tree.h"
#include "apps/galvina/file_list/file_list.h"
#include "apps/galvina/main_window/folder_scan.h"
#include "apps/galvina/main_window/panels.h"
#include "apps/galvina/main_window/status_bar.h"
#include "apps/galvina/settings/options.h"

#include <QMainWindow>

namespace galvina {

class LongJob;

// A folder that was typed as a path of the system or of the suite, or relative to the one that the window shows.
QString typedFolder(const QString& typed, const QString& shown);

class TForm_main : public QMainWindow {
public:
    explicit TForm_main(TFullOptions& options); // loaded already; saved when the window closes
    ~TForm_main() override;

    void FormShow(); // when the subjects are there: takes its stored place, shows itself and browses the last folder

    QAction& action(Act act) const { return actions_[act]; }
    void handle(Act act, const std::function<void()>& work) const
    {
        actions_.handle(act, [this, work] {
            files_->endTyping();
            work();
        });
    }

    TFullOptions& options() const { return options_; }
    FileList& files() const { return *files_; }
    FolderTree& folders() const { return *folders_; }
    FolderScan& scan() { return scan_; }
    StatusBar& status() const { return *status_; }
    const Menus& menus() const { return menus_; }
    const Panels& panels() const { return panels_; }

    void Init_FormList(); // after History, Favorites, Structures or MaskRename of the settings have changed

    // The end of a job that changed files: tells its failures, reads the list again and shows the closing line.
    enum class Selection { Ends, Stays };
    void finish(LongJob& job, Selection selection = Selection::Ends);
    void showResult(const QString& caption, const QString& result); // "Save Tags... OK" in the status bar

    using Listeners = std::vector<std::function<void()>>;
    Listeners onSelectionChanged; // also when the list's content has changed
    Listeners onLanguageChanged;
    Listeners onClosing; // before the settings are saved

    QMenu* createPopupMenu() override;

protected:
    bool event(QEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    void connectBrowsing();
    void connectViews();
    void connectHelp();
    void addToggles();
    void Init_Languages();
    void Options_Load();
    bool Options_Save();

    TFullOptions& options_;
    FolderTree* folders_;
    FileList* files_;
    StatusBar* status_;
    Actions actions_;
    Menus menus_;
    Panels panels_;
    FolderScan scan_{*this};
    QStringList shownMasks_;
};

} // namespace galvina
