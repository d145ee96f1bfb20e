// The file list in the middle of the main window: a folder, or any set of files, in one of five views.
#pragma once

#include "apps/galvina/file_list/file_model.h"
#include "apps/galvina/file_list/thumbnails.h"
#include "apps/galvina/file_list/tile_delegate.h"

#include <QDateTime>
#include <QStackedWidget>
#include <QThreadPool>
#include <QTimer>

#include <atomic>
#include <optional>

class QAbstractItemView;
class QDropEvent;
class QListView;
class QTreeView;

namespace galvina {

enum class ViewStyle { Icons, SmallIcons, List, Report, Thumbnails }; // stored in the settings as 0 to 4

class FileList : public QStackedWidget {
public:
    FileList();
    ~FileList() override;

    // What others change in the folder shows by itself, but never during a LongJob.
    void showFolder(const QString& folder);
    // Until the next showFolder(); those that do not exist are left out. While `what` stays the same it is the same
    // list, read again, and keeps its selection.
    void showFiles(const QStringList& paths, const QString& what = {});
    void reload();                                       // the selection stays
    void sort();                                         // again, after files have changed
    void follow(const QHash<QString, QString>& renamed); // new paths by the old ones, before the next reload()
    const QString& folder() const { return folder_; }

    // All in the order of the list.
    const FileEntries& entries() const { return model_.entries(); }
    FileEntries selectedEntries() const;
    QStringList selectedPaths() const;
    QStringList GetAllFilesFromList() const; // the images
    int GetSelectedCount() const;
    QString GetFocusedFilename() const;

    void select(const QStringList& paths); // the first gets the focus
    void focus(const QString& path);       // the keys go on there; the selection stays
    void selectAll();
    void invertSelection();
    void editName();  // of the focused entry
    void endTyping(); // a name that is being typed is the file's before a command takes it
    void markCut(const QStringList& paths);

    ViewStyle viewStyle() const { return style_; }
    void setViewStyle(ViewStyle style);
    void setThumbnailSize(int side);

    // The selection or the content has changed. Reported once for many changes, a moment later or at tellChanges().
    std::function<void()> onChanged;
    void tellChanges();

    std::function<void()> onFilesChanged; // by a new name typed here, or by another program
    std::function<void(const QString& path, const QString& renamed)> onRenamed; // by a name typed here
    std::function<void(const FileEntry& entry)> onExecute;                      // double click or Enter
    std::function<void(QPoint onScreen, Qt::KeyboardModifiers keys)> onContextMenu;
    std::function<void(const QStringList& paths, const QString& folder, bool move)> onDropped;
    std::function<void(int made, int planned)> onThumbnailProgress;

protected:
    void changeEvent(QEvent* event) override;
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    QAbstractItemView& view() const;
    bool nameIsTyped() const;
    void setUpView(QAbstractItemView& view);
    void setUpColumns();
    struct Reading {
        QDateTime folderTime;
        FileEntries entries;
    };
    std::function<Reading(const GoOn&)> reader() const;
    void showList(const QString& what);
    void followChanges();
    bool setEntries(FileEntries ordered);      // false = they are those that are shown
    void setCurrent(const QModelIndex& index); // also where the next Shift+click begins; the selection stays
    bool focusIsInView() const;
    int rowInPlaceOf(const FileEntries& before, int row, const QHash<QString, QString>& renamed) const;
    std::vector<bool> selectedRows() const;
    void prepareThumbnails();
    void tellThumbnailProgress();
    void execute(const QModelIndex& index);
    void rename();
    void takeDrop(QDropEvent& event);

    FileModel model_;
    QItemSelectionModel selection_{&model_};
    Thumbnails thumbnails_;
    TileDelegate tileDelegate_{model_, thumbnails_};
    QListView* tiles_;
    QListView* lines_;
    QTreeView* report_;
    ViewStyle style_ = ViewStyle::Report;
    int thumbnailSide_ = 90;

    QString folder_;
    std::optional<QStringList> files_; // shown in place of the folder
    QString shown_;                    // what they are, or the folder
    QHash<QString, QString> renamed_;
    QDateTime folderTime_; // of the last change that is shown
    QTimer lookForChanges_;
    QTimer tellSoon_;
    std::optional<std::pair<QString, QString>> typed_; // a path and its new name
    std::atomic<int> reading_ = 0;                     // counts the readings; only the last one is shown
    QThreadPool follower_;
};

} // namespace galvina
