// Draws the parts of bars, menus and panels in the colours of a scheme.
#pragma once

#include "apps/galvina/themes/schemes.h"

#include <QRect>

class QPainter;

namespace galvina {

class SchemePainter {
public:
    SchemePainter(const Scheme& scheme, QPainter& painter) : scheme_(scheme), painter_(painter) {}

    void frame(const QRect& rect, const QColor& colour) const;
    void face(const QRect& rect, Scheme::Face colours) const;
    void PaintButton(const QRect& rect, const ItemLook& look) const;

    // `along` is the direction in which the colour changes.
    void PaintBackgnd(const QRect& rect, Qt::Orientation along) const;

    // `bar` is the direction in which the toolbar runs.
    void PaintToolbarNCArea(const QRect& rect, Qt::Orientation bar) const;
    void dragHandle(const QRect& rect, Qt::Orientation bar) const;
    void separator(const QRect& rect, Qt::Orientation bar) const;

    void PaintStatusBar(const QRect& rect) const;
    void statusDivider(const QRect& pane) const;
    void sizeGrip(const QRect& rect) const;

    void checkMark(const QRect& rect, const QColor& colour) const;
    void submenuArrow(const QRect& rect, const QColor& colour) const;

private:
    void dot(QPoint place) const;

    const Scheme& scheme_;
    QPainter& painter_;
};

} // namespace galvina
