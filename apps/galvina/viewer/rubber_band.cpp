#include "apps/galvina/viewer/rubber_band.h"

#include <QPainter>

#include <algorithm>

namespace galvina {
namespace {

constexpr double reach = 7; // pixels of the view around an edge that take hold of it

} // namespace

Qt::Edges RubberBand::edgesAt(QPointF point, const QTransform& toView) const
{
    const QRectF shown = toView.mapRect(QRectF(place_));
    if (!shown.adjusted(-reach, -reach, reach, reach).contains(point))
        return {};
    const auto nearer = [](double at, double first, double last, Qt::Edge firstEdge, Qt::Edge lastEdge) {
        if (std::min(at - first, last - at) > reach)
            return Qt::Edges();
        return Qt::Edges(at - first < last - at ? firstEdge : lastEdge);
    };
    return nearer(point.x(), shown.left(), shown.right(), Qt::LeftEdge, Qt::RightEdge)
           | nearer(point.y(), shown.top(), shown.bottom(), Qt::TopEdge, Qt::BottomEdge);
}

Qt::CursorShape RubberBand::cursorAt(QPointF point, const QTransform& toView) const
{
    const Qt::Edges edges = edgesAt(point, toView);
    const bool sideways = edges.testAnyFlags(Qt::LeftEdge | Qt::RightEdge);
    const bool upright = edges.testAnyFlags(Qt::TopEdge | Qt::BottomEdge);
    if (sideways && upright)
        return edges.testFlag(Qt::LeftEdge) == edges.testFlag(Qt::TopEdge) ? Qt::SizeFDiagCursor : Qt::SizeBDiagCursor;
    if (sideways || upright)
        return sideways ? Qt::SizeHorCursor : Qt::SizeVerCursor;
    return toView.mapRect(QRectF(place_)).contains(point) ? Qt::SizeAllCursor : Qt::ArrowCursor;
}

void RubberBand::press(QPointF point, const QTransform& toView)
{
    held_ = edgesAt(point, toView);
    pressedAt_ = toView.inverted().map(point);
    placeAtPress_ = place_;
}

void RubberBand::dragTo(QPointF point, const QTransform& toView)
{
    const QPointF way = toView.inverted().map(point) - pressedAt_;
    if (!held_ && !placeAtPress_.contains(pressedAt_))
        return;
    if (!held_) {
        const QPoint corner = (placeAtPress_.topLeft() + way).toPoint();
        return place_.moveTo(std::clamp(corner.x(), 0, picture_.width() - place_.width()),
                             std::clamp(corner.y(), 0, picture_.height() - place_.height()));
    }
    const auto by = [this](Qt::Edge edge, double pixels) { return held_.testFlag(edge) ? pixels : 0; };
    RBResizing(placeAtPress_.adjusted(by(Qt::LeftEdge, way.x()), by(Qt::TopEdge, way.y()), by(Qt::RightEdge, way.x()),
                                      by(Qt::BottomEdge, way.y())));
}

void RubberBand::RBResizing(QRectF proposed)
{
    proposed = proposed.normalized();
    const QRect whole(proposed.topLeft().toPoint(), proposed.bottomRight().toPoint() - QPoint(1, 1));
    if (!whole.isEmpty() && whole.intersects(picture_))
        place_ = whole & picture_;
}

void RubberBand::paint(QPainter& painter, const QTransform& toView) const
{
    const QRect room = painter.window().adjusted(-20, -20, 20, 20); // enlarged, the rectangle can be immense
    const QRect shown = toView.mapRect(QRectF(place_)).toRect() & room;
    for (const QRect& outside : QRegion(room).subtracted(shown))
        painter.fillRect(outside, QColor(0, 0, 0, 130));
    if (shown.isEmpty())
        return;
    const QRect frame = shown.adjusted(0, 0, -1, -1);
    painter.setPen(Qt::white);
    painter.drawRect(frame);
    painter.setPen(Qt::black);
    painter.setBrush(Qt::white);
    for (const int x : {shown.left(), shown.center().x(), shown.right()}) {
        for (const int y : {shown.top(), shown.center().y(), shown.bottom()}) {
            if (QPoint(x, y) != shown.center())
                painter.drawRect(x - 4, y - 4, 8, 8);
        }
    }
}

} // namespace galvina
