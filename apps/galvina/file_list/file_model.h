// The rows and columns of the file list, sorted: folders first.
#pragma once

#include "apps/galvina/file_list/file_entries.h"

#include <QAbstractTableModel>
#include <QIcon>
#include <QItemSelectionModel>
#include <QSet>

namespace galvina {

class FileModel : public QAbstractTableModel {
public:
    enum Column { Name, Size, Type, Modified, Attributes, Accessed, Created, DosName, Path, ColumnCount };

    FileModel();

    const FileEntries& entries() const { return entries_; }
    FileEntries sorted(FileEntries entries) const;
    FileEntries inPlace(FileEntries entries) const; // as they are shown; sorted if one is new
    bool update(const FileEntries& ordered); // what is told of the files that are shown; false = these are others
    void setEntries(FileEntries ordered);
    void rename(const QString& path, const QString& renamed); // in its row
    void setOrder(Column column, Qt::SortOrder order);        // for the next sorted()
    int rowOf(const QString& path) const { return rows_.value(path, -1); }

    void markCut(const QStringList& paths) { cut_ = {paths.begin(), paths.end()}; }
    bool isCut(const FileEntry& entry) const { return cut_.contains(entry.path); }
    QIcon iconOf(const FileEntry& entry) const;

    std::function<void(const QString& path, const QString& typedName)> onNameTyped;

    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    bool setData(const QModelIndex& index, const QVariant& value, int role) override;
    QStringList mimeTypes() const override;
    QMimeData* mimeData(const QModelIndexList& indexes) const override;
    Qt::DropActions supportedDragActions() const override;

private:
    FileEntries entries_;
    QHash<QString, int> rows_;
    QSet<QString> cut_;
    Column sortColumn_ = Type;
    Qt::SortOrder sortOrder_ = Qt::AscendingOrder;
    QIcon folderIcon_;
    QIcon imageIcon_;
    QIcon fileIcon_;
};

void selectRows(QItemSelectionModel& selection, const std::function<bool(int row)>& isWanted,
                QItemSelectionModel::SelectionFlags command = QItemSelectionModel::ClearAndSelect);

} // namespace galvina
