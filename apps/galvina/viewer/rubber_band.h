// The rectangle that selects a part of the picture. It is kept in the picture's pixels, and never leaves it.
#pragma once

#include <QRect>
#include <QTransform>

class QPainter;

namespace galvina {

class RubberBand {
public:
    RubberBand(QRect wanted, QSize picture) : picture_({}, picture), place_(wanted & picture_) {}

    QRect place() const { return place_; }

    // Points are those of the view. A drag on an edge moves that edge, inside it moves all.
    Qt::CursorShape cursorAt(QPointF point, const QTransform& toView) const;
    void press(QPointF point, const QTransform& toView);
    void dragTo(QPointF point, const QTransform& toView);

    void paint(QPainter& painter, const QTransform& toView) const;

private:
    Qt::Edges edgesAt(QPointF point, const QTransform& toView) const;
    void RBResizing(QRectF proposed);

    QRect picture_;
    QRect place_;
    Qt::Edges held_;
    QRectF placeAtPress_;
    QPointF pressedAt_; // in the picture
};

} // namespace galvina
