// Draws a file as a tile: its picture, and its name below.
#pragma once

#include <QStyledItemDelegate>

namespace galvina {

class FileModel;
class Thumbnails;

class TileDelegate : public QStyledItemDelegate {
public:
    TileDelegate(const FileModel& model, Thumbnails& thumbnails) : model_(model), thumbnails_(thumbnails) {}

    void setPictureSide(int side) { side_ = side; }

    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override;
    bool editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override;
    void updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option,
                              const QModelIndex& index) const override;

private:
    const FileModel& model_;
    Thumbnails& thumbnails_;
    int side_ = 90;
};

} // namespace galvina
