#include "apps/galvina/themes/scheme_painter.h"

#include "platform/look/palette.h"

#include <QPainter>

namespace galvina {
namespace {

// The parts of an upright toolbar are those of a lying one with x and y exchanged.
QRect turned(const QRect& rect, Qt::Orientation bar)
{
    return bar == Qt::Horizontal ? rect : QRect(rect.y(), rect.x(), rect.height(), rect.width());
}

} // namespace

void SchemePainter::frame(const QRect& rect, const QColor& colour) const
{
    for (const QRect& side : {QRect(rect.topLeft(), rect.topRight()), QRect(rect.bottomLeft(), rect.bottomRight()),
                              QRect(rect.topLeft(), rect.bottomLeft()), QRect(rect.topRight(), rect.bottomRight())})
        painter_.fillRect(side, colour);
}

void SchemePainter::face(const QRect& rect, Scheme::Face colours) const
{
    for (int row = 0; row < rect.height(); ++row)
        painter_.fillRect(rect.x(), rect.y() + row, rect.width(), 1, linearGradient(colours, row, rect.height()));
}

void SchemePainter::PaintButton(const QRect& rect, const ItemLook& look) const
{
    if (look.frame.isValid())
        frame(rect, look.frame);
    if (look.face)
        face(rect.adjusted(1, 1, -1, -1), *look.face);
}

void SchemePainter::PaintBackgnd(const QRect& rect, Qt::Orientation along) const
{
    const QRect area = turned(rect, along);
    for (int strip = 0; strip < area.width(); ++strip) {
        painter_.fillRect(turned({area.x() + strip, area.y(), 1, area.height()}, along),
                          bentGradient(scheme_.Bar, scheme_.GradientBend, strip, area.width()));
    }
}

void SchemePainter::PaintToolbarNCArea(const QRect& rect, Qt::Orientation bar) const
{
    const QRect body = turned(rect, bar).adjusted(1, 0, -2, -2);
    const auto fill = [&](int x, int y, int width, int height, const QColor& colour) {
        painter_.fillRect(turned({x, y, width, height}, bar), colour);
    };
    painter_.fillRect(rect, scheme_.DockFace);
    PaintBackgnd(turned(body, bar), bar == Qt::Horizontal ? Qt::Vertical : Qt::Horizontal);
    fill(body.left() + 2, body.bottom() + 1, body.width() - 2, 1, scheme_.BarShadow);
    for (int row = 1; row < body.height(); ++row) {
        fill(body.right() + 1, body.top() + row, 1, 1,
             bentGradient({scheme_.Bar.To, scheme_.BarShadow}, scheme_.GradientBend, row, body.height()));
    }
    for (const QPoint corner : {body.topLeft(), body.bottomLeft(), body.topRight()})
        fill(corner.x(), corner.y(), 1, 1, scheme_.BarCorner);
    fill(body.right(), body.bottom(), 1, 1, scheme_.BarShadow);
}

void SchemePainter::dot(QPoint place) const
{
    painter_.fillRect(place.x() + 1, place.y() + 1, 2, 2, QColor(scheme_.GripLight));
    painter_.fillRect(place.x(), place.y(), 2, 2, QColor(scheme_.GripDark));
}

void SchemePainter::dragHandle(const QRect& rect, Qt::Orientation bar) const
{
    const QRect handle = turned(rect, bar);
    for (int y = handle.top() + 5; y < handle.bottom() - 5; y += 4)
        dot(turned({handle.center().x() - 1, y, 1, 1}, bar).topLeft());
}

void SchemePainter::separator(const QRect& rect, Qt::Orientation bar) const
{
    const QRect room = turned(rect, bar);
    const int length = qRound(room.height() * 0.6);
    const QRect line = turned({room.center().x(), room.top() + (room.height() - length) / 2, 1, length}, bar);
    painter_.fillRect(line, scheme_.SeparatorDark);
    painter_.fillRect(line.translated(1, 1), scheme_.SeparatorLight);
}

void SchemePainter::PaintStatusBar(const QRect& rect) const
{
    constexpr double fullShade = 0.25;
    constexpr std::pair<int, int> shades[] = {{0, 90}, {1, 60}, {2, 50}, {3, 20}, {4, 10}, {-3, 6}, {-2, 16}, {-1, 20}};
    const QColor ground = statusFace(scheme_);
    painter_.fillRect(rect, ground);
    if (scheme_.Bar.From == scheme_.Bar.To)
        return;
    for (const auto& [row, percent] : shades) {
        painter_.fillRect(rect.x(), row < 0 ? rect.bottom() + 1 + row : rect.top() + row, rect.width(), 1,
                          windows::mixed(ground, Qt::black, fullShade * percent / 100));
    }
}

void SchemePainter::statusDivider(const QRect& pane) const
{
    const QRect line(pane.right(), pane.top() + 4, 1, pane.height() - 7);
    painter_.fillRect(line, scheme_.SeparatorDark);
    painter_.fillRect(line.translated(1, 1), scheme_.SeparatorLight);
}

void SchemePainter::sizeGrip(const QRect& rect) const
{
    for (int left = 0; left < 3; ++left) {
        for (int up = 0; left + up < 3; ++up)
            dot(rect.bottomRight() - QPoint(3 + 4 * left, 3 + 4 * up));
    }
}

void SchemePainter::checkMark(const QRect& rect, const QColor& colour) const
{
    const QPointF middle = QRectF(rect).center();
    const QPointF tick[] = {middle + QPointF(-4, 0), middle + QPointF(-1, 3), middle + QPointF(4, -3)};
    painter_.save();
    painter_.setRenderHint(QPainter::Antialiasing);
    painter_.setPen(QPen(colour, 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter_.drawPolyline(tick, 3);
    painter_.restore();
}

void SchemePainter::submenuArrow(const QRect& rect, const QColor& colour) const
{
    for (int column = 0; column < 4; ++column)
        painter_.fillRect(rect.right() - 11 + column, rect.center().y() - 3 + column, 1, 7 - 2 * column, colour);
}

} // namespace galvina
