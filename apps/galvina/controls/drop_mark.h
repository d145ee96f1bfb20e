// Lists and trees of folders into which files can be dragged.
#pragma once

#include <QAbstractItemView>
#include <QDropEvent>
#include <QTreeView>

namespace galvina {

// Shows the folder into which dragged files would fall, there and in the status bar. Files fall only into the one that
// is marked when they are let go: the view may have scrolled under the hand. An empty one takes the mark away.
void markDropTarget(QAbstractItemView& view, const QRect& place, const QString& folder);
bool isDropTarget(const QAbstractItemView& view, const QString& folder);

// Scrolls while files are held at an edge. What may fall where is decided before, by accepting the event.
template <class View>
class DropView : public View {
protected:
    DropView() { this->setAutoScrollMargin(edge); }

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
        // A quick hand stops at the edge of the screen, and a tree has the same folder along the whole line.
        constexpr int side = std::is_base_of_v<QTreeView, View> ? 0 : edge;
        const QRect inside = this->viewport()->rect().adjusted(side, edge, -side, -edge);
        if (!inside.contains(event->position().toPoint()))
            markDropTarget(*this, {}, {}); // where it scrolls, each twitch of the hand aims at another folder
    }

    void dropEvent(QDropEvent*) override
    {
        this->stopAutoScroll();
        this->setState(View::NoState);
    }

private:
    static constexpr int edge = 4; // narrow, since the first and the last line are aimed at too
};

} // namespace galvina
