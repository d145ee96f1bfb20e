// What all views of the file list do otherwise than Qt's.
#pragma once

#include "apps/galvina/controls/drop_mark.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/file_list/file_model.h"
#include "apps/galvina/files/file_texts.h"
#include "platform/text/literals.h"

#include <QAbstractItemDelegate>
#include <QDrag>
#include <QGuiApplication>
#include <QLineEdit>
#include <QListView>
#include <QMouseEvent>
#include <QTreeView>

namespace galvina {

template <class View>
class FileView : public DropView<View> {
protected:
    // The keys that choose between a copy and a move change the selection at once. Dragged is what was selected before.
    // A right click selects what its menu stands on, also with Ctrl, and beside the files none.
    void mousePressEvent(QMouseEvent* event) override
    {
        const QModelIndex below = this->indexAt(event->position().toPoint());
        const bool isSelected = selection().isSelected(below);
        selectedAtPress_ = isSelected ? selection().selection() : QItemSelection();
        if (event->button() == Qt::RightButton && !isSelected)
            selection().select(below, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
        View::mousePressEvent(event);
    }

    // A small picture beside the pointer: the dragged tiles themselves would hide the folder that is aimed at.
    void startDrag(Qt::DropActions actions) override
    {
        if (!selectedAtPress_.isEmpty())
            selection().select(selectedAtPress_, QItemSelectionModel::ClearAndSelect);
        auto* drag = new QDrag(this);
        drag->setMimeData(this->model()->mimeData(this->selectedIndexes()));
        drag->setPixmap(icon(u"photos"_s).pixmap(32, 32));
        drag->setHotSpot({-16, -16});
        drag->exec(actions, Qt::MoveAction);
    }

    // By the order of the list: Qt takes whole rows of tiles that have a space between them. To Qt that space is part
    // of the tile before it, also for a rubber band.
    void setSelection(const QRect& fromTo, QItemSelectionModel::SelectionFlags command) override
    {
        const QModelIndex from = this->indexAt(fromTo.topLeft());
        const QModelIndex to = this->indexAt(fromTo.bottomRight());
        const auto isTouched = [this, band = fromTo.normalized()](int row) {
            return this->visualRect(this->model()->index(row, 0)).intersects(band);
        };
        if (this->state() == View::DragSelectingState && std::is_same_v<View, QListView>)
            selectRows(selection(), isTouched, command);
        else if (this->state() == View::DragSelectingState || !from.isValid() || !to.isValid())
            View::setSelection(fromTo, command);
        else
            selection().select(QItemSelection(from, to), command);
    }

    // The focused file stays in view when the window is made larger or smaller.
    void resizeEvent(QResizeEvent* event) override
    {
        const QRect focused = this->visualRect(this->currentIndex());
        wasInView_ = wasInView_ || QRect({}, event->oldSize()).intersects(focused);
        View::resizeEvent(event);
    }

    void updateGeometries() override
    {
        View::updateGeometries();
        if (std::exchange(wasInView_, false))
            this->scrollTo(this->currentIndex());
    }

    // A page that shows less than two rows of large tiles moves by one row, where Qt finds none to go to.
    // At an end of the list the cursor stays where it is, and Qt would leave the other files selected too, and the
    // list where the wheel has turned it.
    QModelIndex moveCursor(View::CursorAction action, Qt::KeyboardModifiers modifiers) override
    {
        QModelIndex to = View::moveCursor(action, modifiers);
        if (to == this->currentIndex() && (action == View::MovePageDown || action == View::MovePageUp))
            to = View::moveCursor(action == View::MovePageDown ? View::MoveDown : View::MoveUp, modifiers);
        const bool scrolls = std::is_same_v<View, QTreeView> && (action == View::MoveLeft || action == View::MoveRight);
        if (to == this->currentIndex() && modifiers == Qt::NoModifier && !scrolls) {
            this->setCurrentIndex(to);
            this->scrollTo(to);
        }
        return to;
    }

    void focusInEvent(QFocusEvent* event) override
    {
        cameByClick_ = event->reason() == Qt::MouseFocusReason;
        View::focusInEvent(event);
    }

    // The editor opens a moment after the click, unless the user goes on with a key.
    bool event(QEvent* event) override
    {
        if (event->type() == QEvent::ShortcutOverride)
            View::edit(this->currentIndex(), View::CurrentChanged, nullptr);
        return View::event(event);
    }

    // A click that goes to the list, or that chooses one of several files, asks for no new name; the next one does. One
    // with Ctrl only takes the file out of the selection, which Qt leaves out where this says "true".
    // Typing then replaces the name but not the extension, without which a photo is no photo any more.
    bool edit(const QModelIndex& index, QAbstractItemView::EditTrigger trigger, QEvent* event) override
    {
        const bool goesToList =
            event && event->type() == QEvent::MouseButtonRelease && std::exchange(cameByClick_, false);
        if (trigger == View::SelectedClicked
            && (goesToList || QGuiApplication::keyboardModifiers() != Qt::NoModifier
                || selection().selectedRows().size() > 1))
            return false;
        const bool wasEditing = this->state() == View::EditingState;
        const bool edits = View::edit(index, trigger, event);
        auto* line = qobject_cast<QLineEdit*>(this->focusWidget());
        if (edits && !wasEditing && line && !static_cast<FileModel*>(this->model())->entries()[index.row()].isFolder)
            line->setSelection(0, int(withoutExtension(line->text()).size()));
        return edits;
    }

    // Tab ends a name as Enter does. To Qt it would begin that of another file.
    void closeEditor(QWidget* editor, QAbstractItemDelegate::EndEditHint) override
    {
        View::closeEditor(editor, QAbstractItemDelegate::NoHint);
    }

private:
    QItemSelectionModel& selection() const { return *this->selectionModel(); }

    bool wasInView_ = false;
    bool cameByClick_ = false;
    QItemSelection selectedAtPress_;
};

} // namespace galvina
