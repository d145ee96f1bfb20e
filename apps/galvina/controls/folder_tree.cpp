#include "apps/galvina/controls/folder_tree.h"

#include "apps/galvina/controls/name_order.h"
#include "apps/galvina/controls/rename_in_place.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"
#include "platform/files/paths.h"
#include "platform/files/system.h"

#include <QDir>
#include <QDropEvent>
#include <QLineEdit>
#include <QMimeData>
#include <QScrollBar>
#include <QStandardPaths>

#include <algorithm>

namespace galvina {

namespace {

constexpr std::chrono::seconds driveInterval(2);

struct FolderLine : QTreeWidgetItem {
    QString folder;
    std::shared_ptr<FolderLine> reader; // the newest; an answer that comes after the next reading, or after the line
                                        // has gone, finds none
};

QString pathOf(const QTreeWidgetItem* line)
{
    return line ? static_cast<const FolderLine*>(line)->folder : QString();
}

bool liesIn(const QString& path, const QString& folder)
{
    return path == folder || path.startsWith(folder.endsWith(u'/') ? folder : folder + u'/');
}

QTreeWidgetItem* lineBelow(const QTreeWidgetItem& line, const QString& folder)
{
    for (int i = 0; i < line.childCount(); ++i) {
        if (pathOf(line.child(i)) == folder)
            return line.child(i);
    }
    return nullptr;
}

QStringList foldersBelow(const QTreeWidgetItem& line)
{
    QStringList folders;
    for (int i = 0; i < line.childCount(); ++i)
        folders += pathOf(line.child(i));
    return folders;
}

QStringList inOrder(QStringList folders)
{
    const QCollator order = nameOrder();
    std::ranges::sort(folders, [&order](const QString& a, const QString& b) {
        const int byName = order.compare(a, b);
        return byName != 0 ? byName < 0 : a < b;
    });
    return folders;
}

// Hidden ones stay when they were shown already: the user has gone there.
QStringList foldersIn(const QString& folder, const QStringList& shown)
{
    const QDir dir(folder);
    QSet<QString> found;
    for (const QString& name : dir.entryList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Unsorted))
        found.insert(dir.filePath(name));
    for (const QString& path : shown) {
        if (!found.contains(path) && QFileInfo(path).isDir())
            found.insert(path);
    }
    return inOrder(found.values());
}

QString desktop()
{
    return QStandardPaths::writableLocation(QStandardPaths::DesktopLocation);
}

QString suiteDrive()
{
    return QDir::cleanPath(files::native(u"C:\\"_s));
}

// By what the system knows of them: to ask the drives themselves could take long.
QStringList drives()
{
    QStringList folders;
    for (const QFileInfo& drive : QDir::drives())
        folders += drive.filePath();
    const QDir cards(u"/media/"_s + files::system::userName()); // where Linux puts cards and sticks
    for (const QString& name : cards.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        folders += cards.filePath(name);
    return folders;
}

FolderLine* newLine(const QString& folder, const QString& caption, const QIcon& picture)
{
    auto* line = new FolderLine;
    line->folder = folder;
    line->setText(0, caption);
    line->setIcon(0, picture);
    line->setFlags(line->flags() | Qt::ItemIsEditable);
    line->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator); // until it is read
    return line;
}

FolderLine* newTopLine(const QString& folder)
{
    const auto line = [&folder](const QString& caption, const QString& drawing) {
        FolderLine* top = newLine(folder, caption, icon(drawing));
        top->setFlags(top->flags() & ~Qt::ItemIsEditable);
        top->setToolTip(0, QDir::toNativeSeparators(folder));
        return top;
    };
    if (folder == u"/"_s)
        return line(translated(u"Computer"_s), u"disk_drive"_s);
    if (QDir(folder).isRoot())
        return line(files::shown(folder), u"disk_drive"_s);
    if (folder == QDir::homePath())
        return line(translated(u"Home"_s), u"house"_s);
    if (folder == desktop())
        return line(translated(u"Desktop"_s), u"monitor"_s);
    if (folder == suiteDrive())
        return line(u"C:"_s, u"disk_drive"_s);
    return line(QFileInfo(folder).fileName(), u"disk_drive"_s); // a card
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
    setEditTriggers(NoEditTriggers); // a click opens the folder; "Rename" is in the menu
    setAcceptDrops(true);
    setVerticalScrollMode(ScrollPerPixel);
    const auto touch = [this](const QTreeWidgetItem* line) { touched_ = indexFromItem(line); };
    connect(this, &QTreeWidget::itemPressed, this, touch);
    connect(this, &QTreeWidget::currentItemChanged, this, touch);
    connect(this, &QTreeWidget::itemExpanded, this, touch);
    connect(this, &QTreeWidget::itemExpanded, this, [this](QTreeWidgetItem* line) { read(*line); });

    QStringList places = {QDir::homePath(), desktop(), suiteDrive()};
    places.removeIf([](const QString& folder) { return QDir(folder).isRoot() || !QFileInfo(folder).isDir(); });
    places.removeDuplicates();
    const auto showTop = [this, places] { showBelow(*invisibleRootItem(), places + drives()); };
    showTop();
    lookForDrives_.callOnTimeout(this, showTop);
    lookForDrives_.start(driveInterval);
}

void FolderTree::read(QTreeWidgetItem& item)
{
    auto& line = static_cast<FolderLine&>(item);
    line.reader.reset(&line, [](FolderLine*) {});
    readers_.start([this, reader = std::weak_ptr(line.reader), folder = line.folder, shown = foldersBelow(line)] {
        if (!QFileInfo(folder).isDir())
            return; // seen when the folder above it is read
        const auto show = [this, reader, folders = foldersIn(folder, shown)] {
            if (const std::shared_ptr<FolderLine> line = reader.lock())
                showBelow(*line, folders);
        };
        QMetaObject::invokeMethod(this, show, Qt::QueuedConnection);
    });
}

// Lines that are still right stay as they are, open or selected.
void FolderTree::showBelow(QTreeWidgetItem& line, const QStringList& folders)
{
    // What the user looks at must not move away, least of all between the two clicks of a double click.
    const bool seesTouched = viewport()->rect().intersects(visualRect(touched_));
    const QPersistentModelIndex fixed = seesTouched ? QModelIndex(touched_) : indexAt({0, 0});
    const int height = visualRect(fixed).y();

    QSignalBlocker quiet(this); // Qt also tells of a selected line that only moves
    const QString selected = selectedPath();
    const QSet<QString> there(folders.begin(), folders.end());
    for (int i = line.childCount() - 1; i >= 0; --i) {
        const QTreeWidgetItem* below = line.child(i);
        if (there.contains(pathOf(below)))
            continue;
        if (liesIn(selected, pathOf(below)))
            setCurrentItem(&line); // a folder that has gone gives its place to the one above
        delete below;
    }
    for (int i = 0; i < folders.size(); ++i) {
        if (pathOf(line.child(i)) != folders[i])
            line.insertChild(i, &line == invisibleRootItem()
                                    ? newTopLine(folders[i])
                                    : newLine(folders[i], QFileInfo(folders[i]).fileName(), folderIcon_));
    }
    line.setChildIndicatorPolicy(QTreeWidgetItem::DontShowIndicatorWhenChildless);
    if (fixed.isValid())
        verticalScrollBar()->setValue(verticalScrollBar()->value() + visualRect(fixed).y() - height);
    quiet.unblock();
    if (selectedPath() != selected)
        emit itemSelectionChanged();
}

void FolderTree::refresh()
{
    for (QTreeWidgetItemIterator line(this); *line; ++line) {
        if ((*line)->isExpanded())
            read(**line);
    }
}

void FolderTree::changeEvent(QEvent* event)
{
    NameTree::changeEvent(event);
    if (event->type() == QEvent::ActivationChange && isActiveWindow())
        refresh();
}

// "*" would open all that lies below: the whole disk.
void FolderTree::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Asterisk)
        expandItem(currentItem());
    else
        NameTree::keyPressEvent(event);
}

QString FolderTree::selectedPath() const
{
    return pathOf(selectedItems().value(0));
}

bool FolderTree::browseTo(const QString& folder)
{
    const QString path = QDir::cleanPath(QFileInfo(folder).absoluteFilePath());
    if (!folder.isEmpty() && path == selectedPath())
        return true;
    if (!QFileInfo(folder).isDir())
        return false;
    // From the nearest line above it. A folder can stand below several of the top lines: the user's branch comes first.
    QTreeWidgetItem* line = selectedItems().value(0);
    while (line && !liesIn(path, pathOf(line)))
        line = line->parent();
    for (int i = 0; i < topLevelItemCount(); ++i) {
        if (const QString top = pathOf(topLevelItem(i)); liesIn(path, top) && top.size() > pathOf(line).size())
            line = topLevelItem(i);
    }
    if (!line)
        return false;
    const QSignalBlocker quiet(this);
    for (const QString& name : path.sliced(pathOf(line).size()).split(u'/', Qt::SkipEmptyParts)) {
        const QString below = QDir(pathOf(line)).filePath(name);
        if (!lineBelow(*line, below))
            showBelow(*line, inOrder(foldersBelow(*line) << below)); // the others come when it is read
        line->setExpanded(true);
        read(*line);
        line = lineBelow(*line, below);
    }
    setCurrentItem(line);
    touched_ = currentIndex();
    line->setExpanded(true);
    read(*line);
    scrollToItem(line);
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
    if (browseTo(*renamed) && onSelected)
        onSelected();
}

void FolderTree::dragEnterEvent(QDragEnterEvent* event)
{
    event->setAccepted(onDropped && event->mimeData()->hasUrls());
    DropView::dragEnterEvent(event);
    if (event->isAccepted()) {
        dragMoveEvent(event); // a quick hand lets go before it moves on
        event->accept();
    }
}

void FolderTree::dragMoveEvent(QDragMoveEvent* event)
{
    const QTreeWidgetItem* below = itemAt(event->position().toPoint());
    markDropTarget(*this, visualItemRect(below), pathOf(below));
    event->setAccepted(below);
    DropView::dragMoveEvent(event);
}

void FolderTree::dragLeaveEvent(QDragLeaveEvent* event)
{
    markDropTarget(*this, {}, {});
    DropView::dragLeaveEvent(event);
}

// The files are moved here, after the drag has ended; its source must not delete them, so it is told "copied".
void FolderTree::dropEvent(QDropEvent* event)
{
    DropView::dropEvent(event);
    const QString folder = pathOf(itemAt(event->position().toPoint()));
    const bool isMarked = isDropTarget(*this, folder);
    markDropTarget(*this, {}, {});
    if (!isMarked || !onDropped)
        return;
    QTimer::singleShot(0, this,
                       [this, folder, paths = localPaths(*event->mimeData()),
                        move = event->proposedAction() == Qt::MoveAction] { onDropped(paths, folder, move); });
    event->setDropAction(Qt::CopyAction);
    event->accept();
}

} // namespace galvina
