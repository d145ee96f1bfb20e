#include "apps/galvina/file_list/file_list.h"

#include "apps/galvina/controls/drop_mark.h"
#include "apps/galvina/controls/folder_tree.h"
#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/controls/rename_in_place.h"
#include "apps/galvina/file_list/file_view.h"
#include "platform/text/literals.h"

#include <QContextMenuEvent>
#include <QFileInfo>
#include <QHeaderView>
#include <QLineEdit>
#include <QListView>
#include <QMenu>
#include <QMimeData>
#include <QScrollBar>
#include <QTreeView>

#include <algorithm>

namespace galvina {

namespace {

constexpr int iconSide = 64;
constexpr std::chrono::seconds lookInterval(1);

// Lines of one width, so that they stand in columns.
class LineDelegate : public QStyledItemDelegate {
public:
    using QStyledItemDelegate::QStyledItemDelegate;
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const override
    {
        return {220, option.fontMetrics.height() + 8};
    }

protected:
    // Else the size would run into the column beside it.
    void initStyleOption(QStyleOptionViewItem* option, const QModelIndex& index) const override
    {
        QStyledItemDelegate::initStyleOption(option, index);
        if (index.column() == FileModel::Size)
            option->text += u"   "_s;
    }
};

} // namespace

FileList::FileList()
    : tiles_(new FileView<QListView>), lines_(new FileView<QListView>), report_(new FileView<QTreeView>)
{
    setObjectName(u"TREE_THUMB"_s);
    for (QListView* list : {tiles_, lines_}) {
        setUpView(*list);
        list->setFlow(QListView::LeftToRight);
        list->setWrapping(true);
        list->setResizeMode(QListView::Adjust);
        list->setUniformItemSizes(true);
        list->setSelectionRectVisible(true);
    }
    tiles_->setItemDelegate(&tileDelegate_);
    tiles_->setSpacing(4);
    tiles_->setVerticalScrollMode(QAbstractItemView::ScrollPerPixel);
    tiles_->viewport()->setAttribute(Qt::WA_Hover);
    lines_->setItemDelegate(new LineDelegate(this));
    setUpView(*report_);
    setUpColumns();
    setViewStyle(style_);

    connect(tiles_->verticalScrollBar(), &QScrollBar::valueChanged, this, [this] {
        thumbnails_.forgetAsked();
        tiles_->viewport()->update(); // asks again for those that are still to be seen
    });
    thumbnails_.onMade = [this](const QString& path) {
        tiles_->update(model_.index(model_.rowOf(path), FileModel::Name));
        tellThumbnailProgress();
    };

    // Later, when the editor has closed: a box would take its focus and so have the name handed over a second time.
    model_.onNameTyped = [this](const QString& path, const QString& name) {
        typed_ = {path, name};
        QTimer::singleShot(0, this, [this] { rename(); });
    };

    tellSoon_.setSingleShot(true);
    connect(&tellSoon_, &QTimer::timeout, this, [this] { onChanged ? onChanged() : void(); });
    connect(&selection_, &QItemSelectionModel::selectionChanged, this, [this] { tellSoon_.start(); });

    lookForChanges_.callOnTimeout(this, [this] { followChanges(); });
    lookForChanges_.start(lookInterval);
}

// The views use the model and the delegate until their end.
FileList::~FileList()
{
    ++reading_;
    follower_.waitForDone();
    delete tiles_;
    delete lines_;
    delete report_;
}

void FileList::setUpView(QAbstractItemView& view)
{
    view.setModel(&model_);
    view.setSelectionModel(&selection_);
    view.setSelectionMode(QAbstractItemView::ExtendedSelection);
    view.setSelectionBehavior(QAbstractItemView::SelectRows);
    view.setEditTriggers(QAbstractItemView::SelectedClicked);
    view.setFrameShape(QFrame::NoFrame);
    view.setIconSize({18, 18});
    view.setDragEnabled(true);
    view.viewport()->setAcceptDrops(true);
    view.installEventFilter(this);
    view.viewport()->installEventFilter(this);
    connect(&view, &QAbstractItemView::doubleClicked, this, [this](const QModelIndex& index) { execute(index); });
    addWidget(&view);
}

void FileList::setUpColumns()
{
    report_->setRootIsDecorated(false);
    report_->setUniformRowHeights(true);
    report_->setAllColumnsShowFocus(true);
    report_->setItemDelegate(new LineDelegate(this));
    QHeaderView* header = report_->header();
    header->setDefaultSectionSize(130);
    header->resizeSection(FileModel::Name, 220);
    header->resizeSection(FileModel::Path, 360);
    header->setSectionsClickable(true);
    header->setSortIndicatorShown(true);
    header->setSortIndicator(FileModel::Type, Qt::AscendingOrder);
    connect(header, &QHeaderView::sortIndicatorChanged, this, [this](int column, Qt::SortOrder order) {
        model_.setOrder(FileModel::Column(column), order);
        sort();
    });
    header->setContextMenuPolicy(Qt::CustomContextMenu);
    connect(header, &QWidget::customContextMenuRequested, this, [this, header](QPoint at) {
        QMenu menu(this);
        for (int column = FileModel::Size; column < FileModel::ColumnCount; ++column) {
            QAction* item = menu.addAction(model_.headerData(column, Qt::Horizontal, Qt::DisplayRole).toString(), this,
                                           [header, column](bool shown) { header->setSectionHidden(column, !shown); });
            item->setCheckable(true);
            item->setChecked(!header->isSectionHidden(column));
        }
        menu.exec(header->mapToGlobal(at));
    });
}

QAbstractItemView& FileList::view() const
{
    return static_cast<QAbstractItemView&>(*currentWidget());
}

bool FileList::nameIsTyped() const
{
    return view().viewport()->findChild<QLineEdit*>();
}

void FileList::showFolder(const QString& folder)
{
    folder_ = folder;
    files_.reset();
    showList(folder);
}

void FileList::showFiles(const QStringList& paths, const QString& what)
{
    files_ = paths;
    showList(what);
}

// In another list the keys go on with the same photo, if it is there.
void FileList::showList(const QString& what)
{
    const bool isOther = std::exchange(shown_, what) != what || what.isEmpty();
    if (isOther && nameIsTyped())
        setFocus(); // which hands the name over: a menu of folders or trees has not
    const QString focused = GetFocusedFilename();
    if (isOther)
        model_.setEntries({});
    reload();
    if (const QModelIndex same = model_.index(model_.rowOf(focused), 0); isOther && same.isValid())
        setCurrent(same);
    tellSoon_.start();
}

void FileList::follow(const QHash<QString, QString>& renamed)
{
    renamed_ = renamed;
    if (!files_)
        return;
    for (QString& path : *files_)
        path = renamed.value(path, path);
}

void FileList::reload()
{
    if (!files_ && folder_.isEmpty())
        return;
    ++reading_;
    Reading found = LongJob(u"Scan Files"_s).inBackground(reader());
    folderTime_ = found.folderTime;
    setEntries(model_.inPlace(std::move(found.entries)));
}

void FileList::sort()
{
    setEntries(model_.sorted(entries()));
}

std::function<FileList::Reading(const GoOn&)> FileList::reader() const
{
    return [files = files_, folder = folder_](const GoOn& goOn) {
        const QDateTime before = QFileInfo(folder).lastModified(); // what comes meanwhile is seen the next time
        return Reading{before, files ? readEntries(*files, goOn) : readFolder(folder, goOn)};
    };
}

// By the folder's time, since Windows refuses to rename the folders above one that is watched.
// Not as a job: while another program fills a large folder, that would take the user's keys away again and again.
void FileList::followChanges()
{
    if (folder_.isEmpty() || LongJob::running() || follower_.activeThreadCount() > 0)
        return;
    follower_.start([this, folder = folder_, shown = folderTime_, read = reader(), reading = reading_.load()] {
        if (QFileInfo(folder).lastModified() == shown)
            return;
        const auto take = [this, reading, found = read([&](const QString&) { return reading == reading_; })] {
            if (reading != reading_ || LongJob::running() || nameIsTyped())
                return; // the next look finds it again
            folderTime_ = found.folderTime;
            if (setEntries(model_.inPlace(found.entries)) && onFilesChanged)
                onFilesChanged();
        };
        QMetaObject::invokeMethod(this, take, Qt::QueuedConnection);
    });
}

bool FileList::setEntries(FileEntries ordered)
{
    const QHash<QString, QString> renamed = std::exchange(renamed_, {});
    if (ordered == model_.entries())
        return false;
    if (model_.update(ordered)) { // a click, a drag or a choice with Shift that has begun goes on
        prepareThumbnails();
        tellSoon_.start();
        return true;
    }
    QStringList selected = selectedPaths();
    for (QString& path : selected)
        path = renamed.value(path, path);
    const FileEntries before = model_.entries();
    const int focused = selection_.currentIndex().row();
    const int across = before.empty() ? 0 : view().horizontalScrollBar()->value();
    const int down = before.empty() ? 0 : view().verticalScrollBar()->value();
    const bool wasInView = focusIsInView();
    model_.setEntries(std::move(ordered));
    select(selected);
    setCurrent(model_.index(rowInPlaceOf(before, focused, renamed), 0));
    view().doItemsLayout();
    view().horizontalScrollBar()->setValue(across);
    view().verticalScrollBar()->setValue(down);
    if ((wasInView && !focusIsInView()) || !renamed.isEmpty())
        view().scrollTo(selection_.currentIndex());
    if (&view() == report_)
        view().horizontalScrollBar()->setValue(across);
    prepareThumbnails();
    tellSoon_.start();
    return true;
}

bool FileList::focusIsInView() const
{
    QRect place = view().visualRect(selection_.currentIndex());
    if (&view() == report_) // which scrolls sideways for its columns alone
        place.moveLeft(0);
    return view().viewport()->rect().intersects(place);
}

// Of an entry that has gone, the neighbour.
int FileList::rowInPlaceOf(const FileEntries& before, int row, const QHash<QString, QString>& renamed) const
{
    const auto rowNow = [&](int old) { return model_.rowOf(renamed.value(before[old].path, before[old].path)); };
    for (int next = row; next >= 0 && next < int(before.size()); ++next) {
        if (rowNow(next) >= 0)
            return rowNow(next);
    }
    for (int previous = row; previous >= 0; --previous) {
        if (rowNow(previous) >= 0)
            return rowNow(previous);
    }
    return -1;
}

void FileList::tellChanges()
{
    if (!tellSoon_.isActive())
        return;
    tellSoon_.stop();
    if (onChanged)
        onChanged();
}

std::vector<bool> FileList::selectedRows() const
{
    std::vector<bool> rows(entries().size());
    for (const QItemSelectionRange& range : selection_.selection()) {
        if (range.isValid())
            std::fill(rows.begin() + range.top(), rows.begin() + range.bottom() + 1, true);
    }
    return rows;
}

FileEntries FileList::selectedEntries() const
{
    const std::vector<bool> rows = selectedRows();
    FileEntries selected;
    for (size_t row = 0; row < rows.size(); ++row) {
        if (rows[row])
            selected.push_back(entries()[row]);
    }
    return selected;
}

QStringList FileList::selectedPaths() const
{
    QStringList paths;
    for (const FileEntry& entry : selectedEntries())
        paths += entry.path;
    return paths;
}

QStringList FileList::GetAllFilesFromList() const
{
    QStringList paths;
    for (const FileEntry& entry : entries()) {
        if (entry.isImage)
            paths += entry.path;
    }
    return paths;
}

int FileList::GetSelectedCount() const
{
    const std::vector<bool> rows = selectedRows();
    return int(std::count(rows.begin(), rows.end(), true));
}

QString FileList::GetFocusedFilename() const
{
    const QModelIndex current = selection_.currentIndex();
    return current.isValid() ? entries()[current.row()].path : QString();
}

void FileList::setCurrent(const QModelIndex& index)
{
    const QItemSelection selected = selection_.selection();
    view().setCurrentIndex(index);
    selection_.select(selected, QItemSelectionModel::ClearAndSelect);
}

void FileList::select(const QStringList& paths)
{
    std::vector<bool> wanted(entries().size());
    for (const QString& path : paths) {
        if (const int row = model_.rowOf(path); row >= 0)
            wanted[row] = true;
    }
    selectRows(selection_, [&wanted](int row) { return wanted[row]; });
    focus(paths.value(0));
}

void FileList::focus(const QString& path)
{
    if (const QModelIndex entry = model_.index(model_.rowOf(path), 0); entry.isValid()) {
        setCurrent(entry);
        view().scrollTo(entry);
    }
}

void FileList::selectAll()
{
    setFocus();
    selectRows(selection_, [](int) { return true; });
}

void FileList::invertSelection()
{
    setFocus();
    selectRows(selection_, [rows = selectedRows()](int row) { return !rows[row]; });
}

void FileList::editName()
{
    if (const QModelIndex name = selection_.currentIndex().siblingAtColumn(FileModel::Name); name.isValid())
        view().edit(name);
}

void FileList::endTyping()
{
    if (nameIsTyped())
        setFocus(); // which hands the name over
    rename();
}

void FileList::rename()
{
    const auto typed = std::exchange(typed_, {});
    if (!typed)
        return;
    const auto renamed = renameInPlace(typed->first, typed->second);
    if (!renamed)
        return;
    if (onFilesChanged)
        onFilesChanged();
    if (onRenamed)
        onRenamed(typed->first, *renamed);
    if (files_)
        std::ranges::replace(*files_, typed->first, *renamed);
    model_.rename(typed->first, *renamed);
    reload();
}

void FileList::markCut(const QStringList& paths)
{
    model_.markCut(paths);
    view().viewport()->update();
}

void FileList::setViewStyle(ViewStyle style)
{
    style_ = style;
    const QAbstractItemView* before = &view();
    const bool hadFocus = before->hasFocus();
    const bool asTiles = style == ViewStyle::Icons || style == ViewStyle::Thumbnails;
    setCurrentWidget(asTiles ? tiles_ : style == ViewStyle::Report ? static_cast<QWidget*>(report_) : lines_);
    setFocusProxy(&view());
    if (hadFocus)
        setFocus();
    lines_->setFlow(style == ViewStyle::List ? QListView::TopToBottom : QListView::LeftToRight);
    prepareThumbnails();
    view().doItemsLayout();
    tiles_->verticalScrollBar()->setSingleStep(40);
    const QModelIndex focused = selection_.currentIndex().siblingAtColumn(FileModel::Name);
    if (&view() != before)
        setCurrent(focused);
    view().scrollTo(focused);
}

void FileList::setThumbnailSize(int side)
{
    thumbnailSide_ = side;
    setViewStyle(style_);
}

void FileList::prepareThumbnails()
{
    const int side = style_ == ViewStyle::Thumbnails ? thumbnailSide_ : style_ == ViewStyle::Icons ? iconSide : 0;
    tileDelegate_.setPictureSide(side);
    thumbnails_.prepare(entries(), qRound(side * devicePixelRatioF()));
    tellThumbnailProgress();
}

void FileList::tellThumbnailProgress()
{
    if (onThumbnailProgress)
        onThumbnailProgress(std::max(0, thumbnails_.planned() - thumbnails_.waiting()), thumbnails_.planned());
}

// Later, when the view is through with the click: opening a folder takes its rows away.
void FileList::execute(const QModelIndex& index)
{
    if (index.isValid() && onExecute)
        QTimer::singleShot(0, this, [this, entry = entries()[index.row()]] { onExecute(entry); });
}

// Into the folder below the pointer, else into the list's own. The files are moved after the drag has ended; its source
// must not delete them, so it is told "copied".
void FileList::takeDrop(QDropEvent& event)
{
    const QModelIndex below = view().indexAt(event.position().toPoint());
    const bool onFolder = below.isValid() && entries()[below.row()].isFolder;
    const QString target = onFolder ? entries()[below.row()].path : folder_;
    const bool possible = onDropped && event.mimeData()->hasUrls() && !target.isEmpty();
    const bool wanted =
        possible
        && (onFolder ? !(event.source() == &view() && selection_.isSelected(below)) : event.source() != &view());
    const bool isDrop = event.type() == QEvent::Drop;
    const bool falls = isDrop && wanted && isDropTarget(view(), target);
    const QRect place =
        onFolder ? view().visualRect(below.siblingAtColumn(FileModel::Name)) : view().viewport()->rect();
    markDropTarget(view(), place, wanted && !isDrop ? target : QString());
    if (falls) {
        QTimer::singleShot(0, this,
                           [this, target, paths = localPaths(*event.mimeData()),
                            move = event.proposedAction() == Qt::MoveAction] { onDropped(paths, target, move); });
        event.setDropAction(Qt::CopyAction);
    }
    event.setAccepted(event.type() == QEvent::DragEnter ? possible : isDrop ? falls : wanted);
}

// The user comes back from another program, and a memory card keeps no time of what changed in a folder.
void FileList::changeEvent(QEvent* event)
{
    QStackedWidget::changeEvent(event);
    if (event->type() == QEvent::ActivationChange && isActiveWindow())
        folderTime_ = {};
}

bool FileList::eventFilter(QObject* object, QEvent* event)
{
    switch (event->type()) {
    case QEvent::DragEnter:
    case QEvent::DragMove:
    case QEvent::Drop: takeDrop(static_cast<QDropEvent&>(*event)); return false;
    case QEvent::DragLeave: markDropTarget(view(), {}, {}); return false;
    case QEvent::ContextMenu:
        if (const auto& request = static_cast<QContextMenuEvent&>(*event); onContextMenu)
            onContextMenu(request.globalPos(), request.modifiers());
        return true;
    case QEvent::KeyPress:
        if (const int key = static_cast<QKeyEvent*>(event)->key();
            (key == Qt::Key_Return || key == Qt::Key_Enter) && view().focusWidget() == &view()) {
            execute(selection_.currentIndex());
            return true;
        }
        return false;
    default: return QStackedWidget::eventFilter(object, event);
    }
}

} // namespace galvina
