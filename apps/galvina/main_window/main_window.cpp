#include "apps/galvina/main_window/main_window.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/dialogs/about.h"
#include "apps/galvina/dialogs/options_dialog.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/files/paths.h"
#include "platform/programs/starter.h"

#include <QActionGroup>
#include <QCloseEvent>
#include <QComboBox>
#include <QDir>
#include <QDockWidget>
#include <QLineEdit>
#include <QMenu>
#include <QScreen>
#include <QTabWidget>
#include <QToolBar>

namespace galvina {

namespace {

const QString windowName = u"Form_main"_s;

// In the order of ViewStyle.
constexpr Act viewActions[] = {act_view_icon, act_view_small_icon, act_view_list, act_view_report, act_view_thumbs};

void tell(const TForm_main::Listeners& listeners)
{
    for (const auto& listener : listeners)
        listener();
}

} // namespace

TForm_main::TForm_main(TFullOptions& options)
    : options_(options), folders_(new FolderTree), files_(new FileList), status_(new StatusBar), actions_(*this),
      menus_(makeMenus(*this, actions_)), panels_(makePanels(*this, actions_, menus_, *folders_, *files_))
{
    setObjectName(windowName);
    setWindowTitle(programName);
    setStatusBar(status_);
    folders_->setFrameShape(QFrame::NoFrame);
    connectBrowsing();
    connectViews();
    connectHelp();
    addToggles();
    Init_Languages();
    Init_FormList();
    handle(act_EXIT, [this] { close(); });
    handle(act_Options, [this] { TFormOptions(options_, this).run(); });
}

// The tabs still tell of changes while they are taken apart.
TForm_main::~TForm_main()
{
    panels_.PAGES_TREE->disconnect(this);
}

void TForm_main::FormShow()
{
    translateWindow(*this);
    tell(onLanguageChanged);
    Options_Load();
    show();
    files_->setFocus();
    if (QFileInfo(options_.LastFolder).isDir())
        scan_.SetFolder_Browise(options_.LastFolder);
}

void TForm_main::connectBrowsing()
{
    folders_->onSelected = [this] {
        if (const QString folder = folders_->selectedPath(); folder != scan_.GetFolder_Browise() || scan_.showsFound())
            scan_.SetFolder_Browise(folder);
    };
    files_->onChanged = [this] { tell(onSelectionChanged); };
    files_->onFilesChanged = [this] {
        folders_->refresh();
        scan_.forgetFiles();
    };
    files_->onThumbnailProgress = [this](int made, int planned) { status_->Setprogress(made, planned); };
    files_->onExecute = [this](const FileEntry& entry) {
        if (entry.isFolder)
            scan_.SetFolder_Browise(entry.path);
        else if (entry.isImage)
            action(act_viewer_full).trigger();
    };

    const auto browseTyped = [this] {
        const QString folder = typedFolder(panels_.ComboBoxPath->currentText(), scan_.GetFolder_Browise());
        if (!folder.isEmpty() && (folder != scan_.GetFolder_Browise() || scan_.showsFound()))
            scan_.SetFolder_Browise(folder);
        panels_.ComboBoxPath->setEditText(QDir::toNativeSeparators(scan_.GetFolder_Browise()));
        files_->setFocus();
    };
    const QLineEdit* typed = panels_.ComboBoxPath->lineEdit();
    connect(panels_.ComboBoxPath, &QComboBox::activated, this, browseTyped, Qt::QueuedConnection);
    connect(typed, &QLineEdit::returnPressed, this, browseTyped, Qt::QueuedConnection);
    // Else Qt takes a typed folder of the list for a chosen one too, also when the field is only left.
    disconnect(typed, &QLineEdit::editingFinished, panels_.ComboBoxPath, nullptr);
    connect(panels_.PAGES_TREE, &QTabWidget::currentChanged, this, [this](int tab) {
        if (tab == 0)
            scan_.Scanner_Start();
    });

    handle(act_file_refresh, [this] { scan_.Refresh_Tree(); });
    handle(act_Subfolders, [this] { scan_.showFolders(action(act_Subfolders).isChecked()); });
    handle(act_struct_Folder, [this] { scan_.showFolders(false); });
    handle(act_struct_Files, [this] { scan_.showFolders(true); });
}

void TForm_main::connectViews()
{
    for (int style = 0; const Act act : viewActions)
        handle(act, [this, style = ViewStyle(style++)] { files_->setViewStyle(style); });
    handle(act_view_VirtualReport, [this] { files_->setViewStyle(ViewStyle::Report); });

    const std::pair<Act, int> sizes[] = {
        {act_thumbnails_1, 90}, {act_thumbnails_2, 120}, {act_thumbnails_3, 160}, {act_thumbnails_4, 200}};
    for (const auto& [act, side] : sizes) {
        handle(act, [this, side = side] { files_->setThumbnailSize(side); });
    }
    action(act_thumbnails_1).setChecked(true);
}

// The program has no web page and no mail address, so the other actions of the Help menu stay disabled.
void TForm_main::connectHelp()
{
    handle(act_help_About, [this] { TForm_About(options_, this).run(); });
    handle(act_help_Help, [] {
        const QString page = files::native(u"Galvina.html"_s);
        if (!QFileInfo::exists(page))
            showError(TXT().messFileNotFound.replace(u"%s"_s, page));
        else if (const programs::Outcome opened = programs::DC_SPAWNURL(page); !opened)
            showError(opened.reason);
    });
}

void TForm_main::addToggles()
{
    const std::pair<QString, QWidget*> parts[] = {{u"Folders"_s, panels_.Bar_Folders},
                                                  {u"Preview"_s, panels_.Bar_Preview},
                                                  {u"Viewer/Editor"_s, panels_.Bar_ViewerEditor},
                                                  {u"Address"_s, panels_.TBToolbar_Address},
                                                  {u"View"_s, menus_.bars[0]},
                                                  {u"Edit"_s, menus_.bars[1]},
                                                  {u"Tools"_s, menus_.bars[2]},
                                                  {u"Status Bar"_s, status_}};
    for (const auto& [caption, part] : parts)
        menus_.Toolbars->addAction(makeToggle(caption, *part));
}

QMenu* TForm_main::createPopupMenu()
{
    auto* popup = new QMenu(this);
    popup->addActions(menus_.Toolbars->actions());
    return popup;
}

void TForm_main::Init_Languages()
{
    auto* group = new QActionGroup(this);
    for (const Language& language : languages()) {
        QAction* item = addDataItem(*menus_.Language, language.name, {}, [this, language] {
            useLanguage(language);
            translateWindow(*this);
            tell(onLanguageChanged);
        });
        group->addAction(item)->setCheckable(true);
    }
}

void TForm_main::Init_FormList()
{
    const auto listFolders = [this](QMenu& menu, const QStringList& folders, const QString& drawing) {
        menu.clear();
        for (const QString& folder : folders)
            addDataItem(menu, folder, drawing, [this, folder] { scan_.SetFolder_Browise(folder); });
    };
    listFolders(*menus_.History, options_.History, u"folder"_s);
    menus_.History->menuAction()->setEnabled(!options_.History.isEmpty()); // an empty menu would keep all keys
    panels_.ComboBoxPath->clear();
    panels_.ComboBoxPath->addItems(options_.History);
    panels_.ComboBoxPath->setEditText(QDir::toNativeSeparators(scan_.GetFolder_Browise()));

    listFolders(*menus_.Favorites, options_.Favorites, u"star"_s);
    menus_.Favorites->addSeparator();
    menus_.Favorites->addActions({&action(act_file_Favorites_Add), &action(act_file_Favorites_Edit)});

    if (options_.Structures.isEmpty())
        options_.Structures = Default_QL_Structures();
    menus_.Structure->clear();
    menus_.Structure->addActions({&action(act_struct_Folder), &action(act_struct_Files)});
    menus_.Structure->addSeparator();
    for (const QString& mask : std::as_const(options_.Structures))
        addDataItem(*menus_.Structure, mask, {}, [this, mask] { scan_.showTree(ScanView::Structure, mask); });
    menus_.Structure->addSeparator();
    menus_.Structure->addAction(&action(act_Mask_Structure));

    if (options_.MaskRename.isEmpty())
        options_.MaskRename = Default_QL_MaskRename();
    if (std::exchange(shownMasks_, options_.MaskRename) == options_.MaskRename)
        return; // the mask that the user has typed stays
    menus_.RenameFiles->clear();
    for (const QString& mask : std::as_const(options_.MaskRename)) {
        addDataItem(*menus_.RenameFiles, mask, {}, [this, mask] {
            QAction& preview = action(act_List_Rename_Test);
            preview.setData(mask); // not into the box: after Cancel, "Rename Files" would go by it
            preview.trigger();
            preview.setData({});
        });
    }
    menus_.RenameFiles->addSeparator();
    menus_.RenameFiles->addActions({&action(act_List_Rename_Test), &action(act_Mask_Rename)});
    panels_.edMaskRename->clear();
    panels_.edMaskRename->addItems(options_.MaskRename);
}

void TForm_main::finish(LongJob& job, Selection selection)
{
    const QString line = job.finish();
    folders_->refresh();
    scan_.forgetFiles();
    if (scan_.info().ScanMode == ScanView::Files && !scan_.showsFound())
        scan_.Scanner_Start();
    else
        files_->reload();
    if (selection == Selection::Ends)
        files_->select({});
    const bool allWell = job.allDone() && job.doneCount() > 0;
    showResult(job.caption(), allWell ? TXT().txtOK + u" ("_s + line + u')' : line);
}

void TForm_main::showResult(const QString& caption, const QString& result)
{
    files_->tellChanges(); // else the name of the selected file would take the place of the result
    status_->Status_Info(StatusBar::lastItem, QString(caption).remove(u"..."_s) + u"... "_s + result, u"information"_s);
}

QString typedFolder(const QString& typed, const QString& shown)
{
    const QString path = typed.trimmed();
    const bool hasRoot = path.startsWith(u'/') || path.startsWith(u'\\') || path.mid(1, 1) == u":"_s;
    if (path.isEmpty() || (!hasRoot && shown.isEmpty()))
        return {};
    if (QDir::isAbsolutePath(typed) && QFileInfo(typed).isDir())
        return QDir::cleanPath(typed);
    return QDir::cleanPath(files::native(hasRoot ? path : shown + u'/' + path));
}

void TForm_main::Options_Load()
{
    constexpr QSize roomyScreen(1280, 920); // on a smaller one the window leaves less free around it, or nothing
    placeOnScreen(*this, options_.Load_Form_Registry(windowName, screen()->size().expandedTo(roomyScreen)));
    const QString docks = options_.LoadValue(toolbarSection(), u"State"_s, QString());
    if (!restoreState(QByteArray::fromBase64(docks.toLatin1()))) {
        resizeDocks({panels_.Bar_Folders}, {250}, Qt::Horizontal);
        resizeDocks({panels_.Bar_Folders, panels_.Bar_Preview}, {height() * 6 / 10, height() * 3 / 10}, Qt::Vertical);
        resizeDocks({panels_.Bar_ViewerEditor}, {1}, Qt::Vertical); // as low as its pages allow
    }
    panels_.TBToolbar_Address->setVisible(options_.LoadValue(toolbarSection(), u"Address"_s, true));
    status_->setVisible(options_.LoadValue(windowName, u"StatusBar"_s, true));
    const int style = options_.ViewMode_Index;
    action(style >= 0 && style < int(std::size(viewActions)) ? viewActions[style] : act_view_report).trigger();
}

bool TForm_main::Options_Save()
{
    tell(onClosing);
    options_.ViewMode_Index = int(files_->viewStyle());
    if (!scan_.GetFolder_Browise().isEmpty())
        options_.LastFolder = scan_.GetFolder_Browise();
    return options_.together([this] {
        options_.SaveValue(windowName, u"StatusBar"_s, !status_->isHidden());
        options_.Save();
        if (!isMaximized() && !isMinimized())
            options_.Save_Form_Registry(windowName, geometry());
        options_.SaveValue(toolbarSection(), u"State"_s, QString::fromLatin1(saveState().toBase64()));
        options_.SaveValue(toolbarSection(), u"Address"_s, !panels_.TBToolbar_Address->isHidden());
    });
}

bool TForm_main::event(QEvent* event)
{
    if (event->type() != QEvent::StatusTip)
        return QMainWindow::event(event);
    status_->OnHint(static_cast<QStatusTipEvent*>(event)->tip());
    return true;
}

void TForm_main::closeEvent(QCloseEvent* event)
{
    if (LongJob* job = LongJob::running()) {
        job->SET_STOP_BREAK();
        return event->ignore();
    }
    files_->endTyping();
    if (!Options_Save())
        showWarning(u"The settings could not be saved."_s);
}

} // namespace galvina
