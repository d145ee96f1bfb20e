#include "apps/galvina/file_list/file_model.h"

#include "apps/galvina/controls/name_order.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/language/language.h"

#include <QDateTime>
#include <QDir>
#include <QGuiApplication>
#include <QMimeData>
#include <QUrl>

#include <algorithm>

namespace galvina {

namespace {

const QString captions[] = {u"Name"_s,     u"Size"_s,    u"Type"_s,     u"Modified"_s, u"Attributes"_s,
                            u"Accessed"_s, u"Created"_s, u"DOS Name"_s, u"Path"_s};

QString timeText(const QDateTime& time)
{
    return time.toString(u"dd.MM.yyyy HH:mm"_s);
}

QString attributes(const QFileInfo& file)
{
    return (file.isWritable() ? QString() : u"R"_s) + (file.isHidden() ? u"H"_s : QString());
}

QString cellText(const FileEntry& entry, FileModel::Column column)
{
    switch (column) {
    case FileModel::Size: return entry.isFolder ? QString() : MakeSizeString(entry.size);
    case FileModel::Type: return typeDescription(entry);
    case FileModel::Modified: return timeText(QDateTime::fromMSecsSinceEpoch(entry.modified));
    case FileModel::Attributes: return attributes(QFileInfo(entry.path));
    case FileModel::Accessed: return timeText(QFileInfo(entry.path).lastRead());
    case FileModel::Created: return timeText(QFileInfo(entry.path).birthTime());
    case FileModel::Path: return QDir::toNativeSeparators(entry.path);
    default: return entry.name;
    }
}

// A column sorts by its number or by its text; equal ones go by name.
std::pair<qint64, QString> sortValue(const FileEntry& entry, FileModel::Column column)
{
    const auto moment = [](const QDateTime& time) { return time.isValid() ? time.toMSecsSinceEpoch() : 0; };
    switch (column) {
    case FileModel::Name:
    case FileModel::DosName: return {};
    case FileModel::Size: return {entry.size, {}};
    case FileModel::Modified: return {entry.modified, {}};
    case FileModel::Accessed: return {moment(QFileInfo(entry.path).lastRead()), {}};
    case FileModel::Created: return {moment(QFileInfo(entry.path).birthTime()), {}};
    default: return {0, cellText(entry, column)};
    }
}

} // namespace

FileModel::FileModel() : folderIcon_(icon(u"folder"_s)), imageIcon_(icon(u"picture"_s)), fileIcon_(icon(u"page"_s)) {}

FileEntries FileModel::sorted(FileEntries entries) const
{
    const QCollator collator = nameOrder();
    struct Key {
        FileEntry* entry;
        std::pair<qint64, QString> value;
    };
    std::vector<Key> keys;
    keys.reserve(entries.size());
    for (FileEntry& entry : entries)
        keys.push_back({&entry, sortValue(entry, sortColumn_)});
    const auto ascending = [&](const Key& a, const Key& b) {
        if (a.value != b.value)
            return a.value < b.value;
        // Qt's sort keys would be faster, but on Windows "DSC100" comes before "DSC9" by them.
        const int byName = collator.compare(a.entry->name, b.entry->name);
        return byName != 0 ? byName < 0 : a.entry->path < b.entry->path;
    };
    std::sort(keys.begin(), keys.end(), [&](const Key& a, const Key& b) {
        if (a.entry->isFolder != b.entry->isFolder)
            return a.entry->isFolder;
        return sortOrder_ == Qt::AscendingOrder ? ascending(a, b) : ascending(b, a);
    });
    FileEntries result;
    result.reserve(keys.size());
    for (const Key& key : keys)
        result.push_back(std::move(*key.entry));
    return result;
}

// In a list by date, photos whose tags were saved would go out of sight, still selected, and along with the next ones.
// After a deletion the keys go on with the next photo, which may have got a new name and would be at another place.
FileEntries FileModel::inPlace(FileEntries entries) const
{
    const auto row = [this](const FileEntry& entry) { return rowOf(entry.path); };
    if (std::ranges::find(entries, -1, row) != entries.end())
        return sorted(std::move(entries));
    std::ranges::sort(entries, {}, row);
    return entries;
}

bool FileModel::update(const FileEntries& ordered)
{
    if (!std::ranges::equal(ordered, entries_, {}, &FileEntry::path, &FileEntry::path))
        return false;
    entries_ = ordered;
    emit dataChanged(index(0, 0), index(rowCount() - 1, ColumnCount - 1));
    return true;
}

void FileModel::setEntries(FileEntries ordered)
{
    beginResetModel();
    entries_ = std::move(ordered);
    rows_.clear();
    for (int row = 0; const FileEntry& entry : entries_)
        rows_.insert(entry.path, row++);
    endResetModel();
}

void FileModel::rename(const QString& path, const QString& renamed)
{
    if (const int row = rowOf(path); row >= 0) {
        entries_[row].path = renamed;
        rows_.remove(path);
        rows_.insert(renamed, row);
    }
}

void FileModel::setOrder(Column column, Qt::SortOrder order)
{
    sortColumn_ = column;
    sortOrder_ = order;
}

QIcon FileModel::iconOf(const FileEntry& entry) const
{
    return entry.isFolder ? folderIcon_ : entry.isImage ? imageIcon_ : fileIcon_;
}

int FileModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : int(entries_.size());
}

int FileModel::columnCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : ColumnCount;
}

QVariant FileModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid())
        return {};
    const FileEntry& entry = entries_[index.row()];
    switch (role) {
    case Qt::DisplayRole:
    case Qt::EditRole: return cellText(entry, Column(index.column()));
    case Qt::DecorationRole: return index.column() == Name ? iconOf(entry) : QVariant();
    case Qt::TextAlignmentRole:
        return int((index.column() == Size ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter);
    case Qt::ForegroundRole: return isCut(entry) ? QGuiApplication::palette().placeholderText() : QVariant();
    case Qt::ToolTipRole: return u"<nobr>%1</nobr>"_s.arg(entry.name.toHtmlEscaped());
    default: return {};
    }
}

QVariant FileModel::headerData(int section, Qt::Orientation orientation, int role) const
{
    return orientation == Qt::Horizontal && role == Qt::DisplayRole ? translated(captions[section]) : QVariant();
}

Qt::ItemFlags FileModel::flags(const QModelIndex& index) const
{
    if (!index.isValid())
        return {};
    return Qt::ItemIsEnabled | Qt::ItemIsSelectable | Qt::ItemIsDragEnabled | Qt::ItemNeverHasChildren
           | (index.column() == Name ? Qt::ItemIsEditable : Qt::NoItemFlags);
}

bool FileModel::setData(const QModelIndex& index, const QVariant& value, int)
{
    if (onNameTyped && value.toString() != entries_[index.row()].name)
        onNameTyped(entries_[index.row()].path, value.toString());
    return false; // the row changes when the file has
}

QStringList FileModel::mimeTypes() const
{
    return {u"text/uri-list"_s};
}

QMimeData* FileModel::mimeData(const QModelIndexList& indexes) const
{
    QList<QUrl> urls;
    for (const QModelIndex& index : indexes) {
        if (index.column() == Name)
            urls += QUrl::fromLocalFile(entries_[index.row()].path);
    }
    auto* data = new QMimeData;
    data->setUrls(urls);
    return data;
}

Qt::DropActions FileModel::supportedDragActions() const
{
    return Qt::CopyAction | Qt::MoveAction;
}

// Neighbours are joined to one range: Qt's work grows with the square of their number.
void selectRows(QItemSelectionModel& selection, const std::function<bool(int row)>& isWanted,
                QItemSelectionModel::SelectionFlags command)
{
    const QAbstractItemModel& model = *selection.model();
    QItemSelection ranges;
    for (int row = 0; row < model.rowCount(); ++row) {
        const int first = row;
        while (row < model.rowCount() && isWanted(row))
            ++row;
        if (row > first)
            ranges.select(model.index(first, 0), model.index(row - 1, model.columnCount() - 1));
    }
    selection.select(ranges, command);
}

} // namespace galvina
