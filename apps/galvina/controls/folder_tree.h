// The folders of the computer as a tree. At its top stand the user's home, the desktop, the suite's "C:" and the
// drives.
#pragma once

#include "apps/galvina/controls/drop_mark.h"
#include "apps/galvina/controls/name_tree.h"

#include <QThreadPool>

namespace galvina {

// A folder is read when it is opened, and again by refresh(). None is watched: Windows would then refuse to rename the
// folders above it. The reading goes on in the background, since a network may answer slowly.
class FolderTree : public DropView<NameTree> {
public:
    FolderTree();

    QString selectedPath() const;
    bool browseTo(const QString& folder); // calls nobody; false = no such folder, the tree stays where it is
    void refresh();                       // happens by itself when the user comes back from another window

    std::function<void(const QStringList& paths, const QString& folder, bool move)> onDropped;

protected:
    void changeEvent(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void commitData(QWidget* editor) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dragLeaveEvent(QDragLeaveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    void read(QTreeWidgetItem& line);
    void showBelow(QTreeWidgetItem& line, const QStringList& folders);
    void rename(const QString& path, const QString& typedName);

    QIcon folderIcon_;
    QPersistentModelIndex touched_; // the line that the user clicked or opened last
    QTimer lookForDrives_;
    QThreadPool readers_;
};

QStringList localPaths(const QMimeData& data); // the files that are dragged, or lie on the clipboard

} // namespace galvina
