#include "apps/galvina/controls/folder_tree.h"

#include "apps/galvina/controls/drop_mark.h"
#include "apps/galvina/controls/name_order.h"
#include "apps/galvina/controls/rename_in_place.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"
#include "platform/files/paths.h"

#include <QDir>
#include <QDropEvent>
#include <QLineEdit>
#include <QMimeData>
#include <QScopedValueRollback>
#include <QStandardPaths>

namespace galvina {

namespace {

struct FolderItem : QTreeWidgetItem {
    using QTreeWidgetItem::QTreeWidgetItem;
    bool operator<(const QTreeWidgetItem& other) const override
    {
        static const QCollator order = nameOrder();
        return order(text(0), other.text(0));
    }
};

QString pathOf(const QTreeWidgetItem* item)
{
    return item ? item->data(0, Qt::UserRole).toString() : QString();
}

bool liesIn(const QString& path, const QString& folder)
{
    return path == folder || path.startsWith(folder.endsWith(u'/') ? folder : folder + u'/');
}

QTreeWidgetItem* childNamed(const QTreeWidgetItem& item, const QString& name)
{
    for (int i = 0; i < item.childCount(); ++i) {
        if (item.child(i)->text(0) == name)
            return item.child(i);
    }
    return nullptr;
}

} // namespace

QStringList localPaths(const QMimeData& data)
{
    QStringList paths;
    for (const QUrl& url : data.urls()) {
        if (url.isLocalFile())
            paths += QDir::cleanPath(url.toLocalFile());
    }
    return paths;
}

FolderTree::FolderTree() : folderIcon_(icon(u"folder"_s))
{
    setEditTriggers(SelectedClicked);
    setAcceptDrops(true);

    addRoot(u"Home"_s, QDir::homePath(), u"house"_s);
    if (const QString desktop = QStandardPaths::writableLocation(QStandardPaths::DesktopLocation);
        desktop != QDir::homePath())
        addRoot(u"Desktop"_s, desktop, u"monitor"_s);
    if (const QString suite = QDir::cleanPath(files::native(u"C:\\"_s)); !QDir(suite).isRoot())
        addRoot(u"C:"_s, suite, u"disk_drive"_s);
    for (const QFileInfo& drive : QDir::drives())
        addRoot(drive.filePath() == u"/"_s ? u"Computer"_s : files::shown(drive.filePath()), drive.filePath(),
                u"disk_drive"_s);

    connect(this, &QTreeWidget::itemExpanded, this, [this](QTreeWidgetItem* item) {
        readChildren(*item);
        watcher_.addPath(pathOf(item));
    });
    connect(this, &QTreeWidget::currentItemChanged, this, [this](QTreeWidgetItem* item, QTreeWidgetItem* before) {
        // Getting the focus makes the first line current without anybody having chosen it.
        if (item && before && !quiet_ && onChosen)
            onChosen(pathOf(item));
    });
    connect(this, &QTreeWidget::itemClicked, this, [this](QTreeWidgetItem* item) {
        if (onChosen)
            onChosen(pathOf(item));
    });

    // A batch changes a folder with every file; it is read once for many of them.
    calm_.setSingleShot(true);
    calm_.setInterval(400);
    connect(&watcher_, &QFileSystemWatcher::directoryChanged, this, [this](const QString& folder) {
        changed_.insert(folder);
        if (!calm_.isActive())
            calm_.start();
    });
    connect(&calm_, &QTimer::timeout, this, [this] { readAgain(std::exchange(changed_, {})); });
}

void FolderTree::addRoot(const QString& caption, const QString& folder, const QString& drawing)
{
    if (!QFileInfo(folder).isDir())
        return;
    auto* item = new QTreeWidgetItem(this, {translated(caption)});
    item->setData(0, Qt::UserRole, folder);
    item->setIcon(0, icon(drawing));
    item->setToolTip(0, QDir::toNativeSeparators(folder));
    item->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
}

// Lines that are still right stay as they are, open or selected.
void FolderTree::readChildren(QTreeWidgetItem& item, const QString& alsoHidden)
{
    const QScopedValueRollback quiet(quiet_, true);
    const QDir folder(pathOf(&item));
    const QStringList listed = folder.entryList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Unsorted);
    QSet<QString> missing(listed.begin(), listed.end());
    if (!alsoHidden.isEmpty())
        missing.insert(alsoHidden);
    for (int i = item.childCount() - 1; i >= 0; --i) {
        if (!missing.remove(item.child(i)->text(0)) && !QFileInfo(pathOf(item.child(i))).isDir())
            delete item.child(i);
    }
    QList<QTreeWidgetItem*> added;
    for (const QString& name : std::as_const(missing)) {
        auto* child = new FolderItem(QStringList{name});
        child->setData(0, Qt::UserRole, folder.filePath(name));
        child->setIcon(0, folderIcon_);
        child->setFlags(child->flags() | Qt::ItemIsEditable);
        child->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
        added += child;
    }
    if (!added.isEmpty()) {
        item.addChildren(added);
        item.sortChildren(0, Qt::AscendingOrder);
    }
    item.setChildIndicatorPolicy(QTreeWidgetItem::DontShowIndicatorWhenChildless);
}

void FolderTree::readAgain(const QSet<QString>& folders)
{
    const std::function<void(QTreeWidgetItem&)> visit = [&](QTreeWidgetItem& item) {
        if (folders.contains(pathOf(&item)))
            readChildren(item);
        for (int i = 0; i < item.childCount(); ++i)
            visit(*item.child(i));
    };
    visit(*invisibleRootItem());
}

void FolderTree::refresh()
{
    const QStringList opened = watcher_.directories();
    readAgain({opened.begin(), opened.end()});
}

QString FolderTree::selectedPath() const
{
    return pathOf(selectedItems().value(0));
}

bool FolderTree::browseTo(const QString& folder)
{
    if (folder.isEmpty() || !QFileInfo(folder).isDir())
        return false;
    const QString path = QDir::cleanPath(QFileInfo(folder).absoluteFilePath());
    if (path == selectedPath())
        return true;
    QTreeWidgetItem* item = nullptr; // begins as the nearest root
    for (int i = 0; i < topLevelItemCount(); ++i) {
        if (const QString root = pathOf(topLevelItem(i)); liesIn(path, root) && root.size() > pathOf(item).size())
            item = topLevelItem(i);
    }
    if (!item)
        return false;
    const QScopedValueRollback quiet(quiet_, true);
    for (const QString& name : path.sliced(pathOf(item).size()).split(u'/', Qt::SkipEmptyParts)) {
        if (!childNamed(*item, name))
            readChildren(*item, name);
        item->setExpanded(true);
        item = childNamed(*item, name);
        if (!item)
            return false;
    }
    setCurrentItem(item);
    item->setExpanded(true);
    scrollToItem(item);
    return true;
}

// Later, when the editor has closed: a box would take its focus and so have the name handed over a second time.
void FolderTree::commitData(QWidget* editor)
{
    if (const auto* line = qobject_cast<QLineEdit*>(editor); line && line->isModified()) {
        QTimer::singleShot(0, this, [this, path = selectedPath(), name = line->text()] { rename(path, name); });
        qobject_cast<QLineEdit*>(editor)->setModified(false);
    }
}

void FolderTree::rename(const QString& path, const QString& typedName)
{
    const auto renamed = renameInPlace(path, typedName);
    if (!renamed || *renamed == path)
        return;
    refresh();
    if (browseTo(*renamed) && onChosen)
        onChosen(*renamed);
}

void FolderTree::dragEnterEvent(QDragEnterEvent* event)
{
    event->setAccepted(onDropped && event->mimeData()->hasUrls());
}

void FolderTree::dragMoveEvent(QDragMoveEvent* event)
{
    const QModelIndex below = indexAt(event->position().toPoint());
    markDropTarget(*this, below);
    event->setAccepted(below.isValid());
}

void FolderTree::dragLeaveEvent(QDragLeaveEvent*)
{
    markDropTarget(*this, {});
}

// The files are moved here, after the drag has ended; its source must not delete them, so it is told "copied".
void FolderTree::dropEvent(QDropEvent* event)
{
    markDropTarget(*this, {});
    const QString folder = pathOf(itemAt(event->position().toPoint()));
    if (folder.isEmpty() || !onDropped)
        return;
    QTimer::singleShot(0, this,
                       [this, folder, paths = localPaths(*event->mimeData()),
                        move = event->proposedAction() == Qt::MoveAction] { onDropped(paths, folder, move); });
    event->setDropAction(Qt::CopyAction);
    event->accept();
}

} // namespace galvina
