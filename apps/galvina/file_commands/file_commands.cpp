#include "apps/galvina/file_commands/file_commands.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/dialogs/dest_folder.h"
#include "apps/galvina/dialogs/list_editor.h"
#include "apps/galvina/file_commands/clipboard.h"
#include "apps/galvina/file_commands/file_listing.h"
#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/images/image_file.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/text/clock.h"

#include <QClipboard>
#include <QDir>
#include <QGuiApplication>
#include <QMenu>
#include <QShortcut>
#include <QStandardPaths>
#include <QStorageInfo>

namespace galvina {

namespace {

void runTransfer(TForm_main& window, Transfer how, const QStringList& paths, const QString& folder, OverwriteMode mode)
{
    if (paths.isEmpty() || folder.isEmpty() || LongJob::running())
        return;
    LongJob job(how == Transfer::Move ? u"Move"_s : u"Copy"_s, paths.size());
    transfer(how, paths, folder, mode, job);
    window.finish(job);
}

void FILES_DELETE(TForm_main& window, const FileEntries& entries)
{
    if (entries.empty())
        return;
    const bool permanently = QGuiApplication::keyboardModifiers() & Qt::ShiftModifier;
    if (!askYesNo(deleteQuestion(entries, permanently)))
        return;
    LongJob job(u"Delete"_s, qsizetype(entries.size()));
    for (const FileEntry& entry : entries) {
        if (!job.DoFileProcess(entry.path))
            break;
        QString reason;
        const bool deleted = job.inBackground([&](const GoOn& goOn) {
            return MyFile_Delete(entry.path, permanently ? Deletion::Permanent : Deletion::ToTrash, &reason, goOn);
        });
        job.ended(entry.path, deleted, reason);
    }
    window.finish(job);
}

void paste(TForm_main& window, const QString& folder)
{
    const ClipboardFiles files = clipboardFiles();
    runTransfer(window, files.cut ? Transfer::Move : Transfer::Copy, files.paths, folder, OverwriteMode::Ask);
    if (files.cut && std::ranges::none_of(files.paths, [](const QString& path) { return QFileInfo::exists(path); }))
        QGuiApplication::clipboard()->clear();
}

void copyFiles(const QStringList& paths, bool cut)
{
    if (!paths.isEmpty())
        copyToClipboard({paths, cut});
}

void newFolder(TForm_main& window)
{
    const QString parent = window.scan().GetFolder_Browise();
    if (parent.isEmpty())
        return;
    const QString folder = JobTargets().numberedName(QDir(parent).filePath(translated(u"New Folder"_s)));
    if (!files::exact::makeFolder(folder))
        return showError(u"Create folder error!"_s);
    window.scan().showFolders(false); // the other views show no folders
    window.folders().refresh();
    window.files().select({});
    window.files().focus(folder);
    window.files().setFocus();
    window.files().editName();
}

void copyImage(const QString& path)
{
    if (path.isEmpty())
        return;
    QString reason;
    if (const auto picture = Decode_BitMap(path, {}, &reason))
        copyToClipboard(picture->image);
    else
        showError(QFileInfo(path).fileName() + u": "_s + translated(reason));
}

void generateFileList(TForm_main& window)
{
    const QDir cache(QStandardPaths::writableLocation(QStandardPaths::CacheLocation));
    const QString file = cache.filePath(u"Files_List.txt"_s);
    const QString listing = fileListing(window.scan().GetFolder_Browise(), window.files().entries(), text::now());
    QString reason;
    if (!cache.mkpath(u"."_s) || !files::exact::writeWhole(file, listing.toUtf8(), &reason))
        return showError(translated(u"Can not save: %1"_s).arg(file) + u'\n' + reason);
    if (const programs::Outcome opened = programs::DC_SPAWNURL(file); !opened)
        showError(opened.reason);
}

void organizeFavorites(TForm_main& window)
{
    QStringList& favorites = window.options().Favorites;
    TForm_ListEditor editor(window.options(), &window);
    editor.Form_Setup(u"Favorites"_s, u"Organize Favorites"_s, TForm_ListEditor::Entries::Folders);
    editor.Form_Set_Items(favorites);
    if (!editor.run())
        return;
    const QStringList edited = editor.items();
    favorites.clear();
    for (auto folder = edited.rbegin(); folder != edited.rend(); ++folder)
        QL_AddLine(*folder, favorites);
    window.Init_FormList();
}

void showListMenu(TForm_main& window, QPoint at, Qt::KeyboardModifiers keys)
{
    if (keys & Qt::ControlModifier)
        return window.menus().listPopup->popup(at);
    FileList& list = window.files();
    list.endTyping();
    const FileEntries selected = list.selectedEntries();
    QMenu menu(&window);
    if (selected.empty()) {
        menu.addActions({&window.action(act_ed_Paste), &window.action(act_ed_NewFolder)});
    } else {
        const auto focused = std::ranges::find(selected, list.GetFocusedFilename(), &FileEntry::path);
        const FileEntry entry = focused == selected.end() ? selected.front() : *focused;
        menu.addAction(icon(u"full_screen"_s), translated(u"Open"_s), [&list, entry] { list.onExecute(entry); });
        menu.addSeparator();
        menu.addActions({&window.action(act_ed_Cut), &window.action(act_ed_Copy)});
        if (entry.isFolder)
            menu.addAction(icon(u"paste"_s), translated(u"Paste"_s), [&window, entry] { paste(window, entry.path); });
        else
            menu.addAction(&window.action(act_ed_Paste));
        menu.addAction(&window.action(act_ed_Delete));
        menu.addAction(icon(u"rename"_s), TXT().Overwrite_Rename, [&] { list.editName(); });
    }
    menu.addSeparator();
    menu.addMenu(window.menus().itemTools);
    menu.exec(at);
}

void showTreeMenu(TForm_main& window, QPoint inTree)
{
    FolderTree& tree = window.folders();
    QTreeWidgetItem* item = tree.itemAt(inTree);
    if (!item || item != tree.currentItem())
        return;
    const QString folder = tree.selectedPath();
    const bool isRoot = !item->parent();
    QMenu menu(&window);
    const auto add = [&](const QString& drawing, const QString& caption, bool enabled, std::function<void()> work) {
        menu.addAction(icon(drawing), translated(caption), std::move(work))->setEnabled(enabled);
    };
    add(u"cut"_s, u"Cut"_s, !isRoot, [&] { copyFiles({folder}, true); });
    add(u"copy"_s, u"Copy"_s, !isRoot, [&] { copyFiles({folder}, false); });
    add(u"paste"_s, u"Paste"_s, true, [&] { paste(window, folder); });
    add(u"delete"_s, u"Delete"_s, !isRoot,
        [&] { FILES_DELETE(window, {{.path = folder, .name = QFileInfo(folder).fileName(), .isFolder = true}}); });
    add(u"rename"_s, u"Rename"_s, !isRoot, [&] { tree.edit(tree.currentIndex()); });
    menu.addSeparator();
    menu.addActions({&window.action(act_ed_NewFolder), &window.action(act_file_Favorites_Add)});
    menu.exec(tree.viewport()->mapToGlobal(inTree));
}

// They do what its menu does.
void addTreeKeys(TForm_main& window)
{
    FolderTree& tree = window.folders();
    const auto add = [&tree](QKeySequence::StandardKey keys, const std::function<void(const QString& folder)>& work) {
        const auto* shortcut = new QShortcut(keys, &tree, nullptr, nullptr, Qt::WidgetShortcut);
        QObject::connect(shortcut, &QShortcut::activated, &tree, [&tree, work] { work(tree.selectedPath()); });
    };
    const auto take = [&tree](const QString& folder, bool cut) {
        if (const QTreeWidgetItem* line = tree.selectedItems().value(0); line && line->parent())
            copyFiles({folder}, cut);
    };
    add(QKeySequence::Cut, [take](const QString& folder) { take(folder, true); });
    add(QKeySequence::Copy, [take](const QString& folder) { take(folder, false); });
    add(QKeySequence::Paste, [&window](const QString& folder) { paste(window, folder); });
}

// These keys belong to the list only while it has the focus: in a tag field, or a name typed here, they edit the text.
void addListKeys(TForm_main& window)
{
    const std::pair<Act, QList<QKeySequence>> keys[] = {{act_ed_Cut, {Qt::CTRL | Qt::Key_X}},
                                                        {act_ed_Copy, {Qt::CTRL | Qt::Key_C}},
                                                        {act_ed_Paste, {Qt::CTRL | Qt::Key_V}},
                                                        {act_ed_Delete, {Qt::Key_Delete, Qt::SHIFT | Qt::Key_Delete}},
                                                        {act_Edit_DeleteTag, {Qt::CTRL | Qt::Key_Delete}}};
    for (const auto& [act, shortcuts] : keys) {
        window.action(act).setShortcuts(shortcuts);
        window.action(act).setShortcutContext(Qt::WidgetShortcut);
        for (QWidget* view : window.files().findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
            view->addAction(&window.action(act));
    }
}

} // namespace

void transferToChosenFolder(TForm_main& window, QWidget* owner, const QString& title, Transfer how,
                            const QStringList& paths, const QString& startFolder)
{
    TForm_DestFolder dialog(window.options(), owner);
    dialog.Form_Setup(title, true, startFolder);
    const QString folder =
        dialog.run() ? typedFolder(dialog.GetForm_DestFolder(), window.scan().GetFolder_Browise()) : QString();
    if (folder.isEmpty())
        return;
    if (!QFileInfo(folder).isDir()) {
        const QString question = translated(u"Folder %s not exists! Do you want to create?"_s);
        if (!askYesNo(QString(question).replace(u"%s"_s, dialog.GetForm_DestFolder())))
            return;
        if (!files::exact::makeFolder(folder))
            return showError(u"Create folder error!"_s);
    }
    runTransfer(window, how, paths, folder, OverwriteMode(dialog.overwriteMode()));
}

void addFileCommands(TForm_main& window)
{
    FileList& list = window.files();
    window.handle(act_file_open_folder, [&window] {
        if (const auto folder = SelectFolderMy(window.options(), &window, window.scan().GetFolder_Browise()))
            window.scan().SetFolder_Browise(*folder);
    });
    window.handle(act_file_Favorites_Add, [&window] {
        QL_AddLine(QDir::toNativeSeparators(window.scan().GetFolder_Browise()), window.options().Favorites);
        window.Init_FormList();
    });
    window.handle(act_file_Favorites_Edit, [&window] { organizeFavorites(window); });

    const auto transferSelected = [&window](const QString& title, Transfer how) {
        transferToChosenFolder(window, &window, title, how, window.files().selectedPaths(),
                               window.scan().GetFolder_Browise());
    };
    window.handle(act_edit_Copy_to_Folder, [=] { transferSelected(u"Copy to folder..."_s, Transfer::Copy); });
    window.handle(act_edit_Move_to_Folder, [=] { transferSelected(u"Move to Folder..."_s, Transfer::Move); });
    window.handle(act_ed_Cut, [&list] { copyFiles(list.selectedPaths(), true); });
    window.handle(act_ed_Copy, [&list] { copyFiles(list.selectedPaths(), false); });
    window.handle(act_ed_Paste, [&] { paste(window, list.folder()); });
    window.handle(act_ed_Delete, [&] { FILES_DELETE(window, list.selectedEntries()); });
    window.handle(act_ed_NewFolder, [&window] { newFolder(window); });
    window.handle(act_edit_Copy_Image, [&list] { copyImage(list.selectedPaths().value(0)); });
    window.handle(act_tools_Gen_FileList, [&window] { generateFileList(window); });

    window.handle(act_edit_Select_All, [&list] { list.selectAll(); });
    window.handle(act_edit_Select_None, [&list] { list.select({}); });
    window.handle(act_edit_Invert_Selections, [&list] { list.invertSelection(); });

    addListKeys(window);
    addTreeKeys(window);
    list.onContextMenu = [&window](QPoint at, Qt::KeyboardModifiers keys) { showListMenu(window, at, keys); };
    window.folders().setContextMenuPolicy(Qt::CustomContextMenu);
    QObject::connect(&window.folders(), &QWidget::customContextMenuRequested, &window,
                     [&window](QPoint at) { showTreeMenu(window, at); });
    list.onDropped =
        window.folders().onDropped = [&window](const QStringList& paths, const QString& folder, bool move) {
            // To another disk only Shift moves, as on the desktop: what is dragged from a card stays there.
            const bool isFar = QStorageInfo(paths.value(0)) != QStorageInfo(folder);
            const bool isForced = QGuiApplication::keyboardModifiers().testFlag(Qt::ShiftModifier);
            runTransfer(window, move && (isForced || !isFar) ? Transfer::Move : Transfer::Copy, paths, folder,
                        OverwriteMode::Ask);
        };
    // Only what was cut here is marked: asking another program for its clipboard can take seconds.
    QObject::connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, &list, [&list] {
        const ClipboardFiles files =
            QGuiApplication::clipboard()->ownsClipboard() ? clipboardFiles() : ClipboardFiles();
        list.markCut(files.cut ? files.paths : QStringList());
    });
}

} // namespace galvina
