// The folders of the computer as a tree. Its roots are the user's home, the desktop, the suite's "C:" and the drives.
#pragma once

#include "apps/galvina/controls/name_tree.h"

#include <QFileSystemWatcher>
#include <QSet>
#include <QTimer>

#include <functional>

namespace galvina {

// A folder is read when it is opened, and kept current while it is.
class FolderTree : public NameTree {
public:
    FolderTree();

    QString selectedPath() const;
    bool browseTo(const QString& folder); // calls nobody; false = no such folder, the tree stays where it is
    void refresh();

    std::function<void(const QString& folder)> onChosen; // by the user, also after it got a new name
    std::function<void(const QStringList& paths, const QString& folder, bool move)> onDropped;

protected:
    void commitData(QWidget* editor) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dragLeaveEvent(QDragLeaveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    void addRoot(const QString& caption, const QString& folder, const QString& drawing);
    void readChildren(QTreeWidgetItem& item, const QString& alsoHidden = {});
    void readAgain(const QSet<QString>& folders);
    void rename(const QString& path, const QString& typedName);

    QIcon folderIcon_;
    QFileSystemWatcher watcher_;
    QSet<QString> changed_;
    QTimer calm_;
    bool quiet_ = false;
};

QStringList localPaths(const QMimeData& data); // the files that are dragged, or lie on the clipboard

} // namespace galvina
