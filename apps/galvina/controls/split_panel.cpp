#include "apps/galvina/controls/split_panel.h"

#include "apps/galvina/language/language.h"

#include <QHBoxLayout>
#include <QMouseEvent>
#include <QPainter>
#include <QToolTip>

#include <algorithm>

namespace galvina {

TTBXSplitPanel::TTBXSplitPanel(QWidget* content, const QString& hint, const QColor& marker)
    : content_(content), hint_(hint), marker_(marker)
{
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(barWidth, 0, 0, 0);
    row->addWidget(content_);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Preferred);
    setCursor(Qt::SplitHCursor);
    content_->setCursor(Qt::ArrowCursor);
    setAttribute(Qt::WA_Hover);
}

void TTBXSplitPanel::CloseHotSpot()
{
    setClosed(true);
}

void TTBXSplitPanel::RestoreHotSpot()
{
    setClosed(false);
}

void TTBXSplitPanel::setClosed(bool closed)
{
    closed_ = closed;
    content_->setVisible(!closed);
    updateGeometry();
    update();
}

void TTBXSplitPanel::setOpenWidth(int width)
{
    openWidth_ = std::clamp(width, barWidth, 10000);
    updateGeometry();
}

QSize TTBXSplitPanel::sizeHint() const
{
    const QSize least = content_->minimumSizeHint();
    return {closed_ ? barWidth : std::max(openWidth_, barWidth + least.width()), least.height()};
}

bool TTBXSplitPanel::event(QEvent* event)
{
    if (event->type() != QEvent::ToolTip || !closed_)
        return QWidget::event(event);
    QToolTip::showText(static_cast<QHelpEvent*>(event)->globalPos(), translated(hint_), this);
    return true;
}

void TTBXSplitPanel::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    const bool pointedAt = underMouse() && !content_->underMouse();
    QColor ground = palette().color(pointedAt ? QPalette::Highlight : QPalette::WindowText);
    ground.setAlphaF(pointedAt ? 0.3F : 0.09F);
    painter.setBrush(ground);
    painter.drawRoundedRect(QRectF(1, 0, barWidth - 2, height()), 3, 3);
    painter.setBrush(marker_);
    painter.drawRoundedRect(QRectF(1, 0, barWidth - 2, 20), 3, 3);

    // The arrow points the way that the panel would move.
    const double middle = barWidth / 2.0;
    const double tip = closed_ ? -1.5 : 1.5;
    const double y = height() / 2.0;
    const QPointF arrow[] = {{middle - tip, y - 4}, {middle + tip, y}, {middle - tip, y + 4}};
    painter.setPen(QPen(palette().color(QPalette::WindowText), 1.4, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(arrow, 3);
}

void TTBXSplitPanel::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton && event->pos().x() < barWidth)
        press_ = {event->globalPosition().toPoint().x(), width(), false};
}

void TTBXSplitPanel::mouseMoveEvent(QMouseEvent* event)
{
    if (!press_)
        return;
    constexpr int tremble = 3; // pixels that a hand moves while it clicks
    const int wider = press_->x - event->globalPosition().toPoint().x();
    press_->dragged = press_->dragged || std::abs(wider) >= tremble;
    if (!press_->dragged || (closed_ && wider <= 0))
        return;
    setOpenWidth(press_->width + wider);
    RestoreHotSpot();
}

void TTBXSplitPanel::mouseReleaseEvent(QMouseEvent*)
{
    if (press_ && !press_->dragged)
        setClosed(!closed_);
    press_.reset();
}

} // namespace galvina
