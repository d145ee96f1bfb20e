// Lists and trees of folders into which files can be dragged.
#pragma once

#include <QAbstractItemView>
#include <QDropEvent>

namespace galvina {

// Shows the folder into which dragged files would fall; an invalid one takes the mark away.
void markDropTarget(QAbstractItemView& view, const QModelIndex& folder);

// Scrolls while files are held near an edge. What may fall where is decided before, by accepting the event.
template <class View>
class DropView : public View {
protected:
    void dragEnterEvent(QDragEnterEvent* event) override
    {
        if (event->isAccepted())
            this->setState(View::DraggingState); // in another state Qt soon loses the edge
    }

    void dragMoveEvent(QDragMoveEvent* event) override
    {
        const bool isAccepted = event->isAccepted();
        QAbstractItemView::dragMoveEvent(event); // QListView's own does not note where the pointer is
        event->setAccepted(isAccepted);
    }

    void dropEvent(QDropEvent*) override
    {
        this->stopAutoScroll();
        this->setState(View::NoState);
    }
};

} // namespace galvina
