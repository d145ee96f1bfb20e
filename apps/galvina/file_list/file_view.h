// What all views of the file list do otherwise than Qt's.
#pragma once

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/file_list/file_model.h"
#include "apps/galvina/files/file_texts.h"
#include "platform/text/literals.h"

#include <QDrag>
#include <QLineEdit>

namespace galvina {

template <class View>
class FileView : public View {
protected:
    // A small picture beside the pointer: the dragged tiles themselves would hide the folder that is aimed at.
    void startDrag(Qt::DropActions actions) override
    {
        auto* drag = new QDrag(this);
        drag->setMimeData(this->model()->mimeData(this->selectedIndexes()));
        drag->setPixmap(icon(u"photos"_s).pixmap(32, 32));
        drag->setHotSpot({-16, -16});
        drag->exec(actions, Qt::CopyAction);
    }

    // A click on one of several selected files selects it alone; only the next one asks for a new name. Typing then
    // replaces the name but not the extension, without which a photo is no photo any more.
    bool edit(const QModelIndex& index, QAbstractItemView::EditTrigger trigger, QEvent* event) override
    {
        if (trigger == View::SelectedClicked && this->selectionModel()->selectedRows().size() > 1)
            return false;
        const bool wasEditing = this->state() == View::EditingState;
        const bool edits = View::edit(index, trigger, event);
        auto* line = qobject_cast<QLineEdit*>(this->focusWidget());
        if (edits && !wasEditing && line && !static_cast<FileModel*>(this->model())->entries()[index.row()].isFolder)
            line->setSelection(0, int(withoutExtension(line->text()).size()));
        return edits;
    }
};

} // namespace galvina
