#include "apps/galvina/viewer/image_view.h"

#include "apps/galvina/viewer/zoom.h"
#include "platform/text/literals.h"

#include <QMouseEvent>
#include <QPainter>
#include <QScrollBar>

#include <algorithm>

namespace galvina {
namespace {

constexpr int keyStep = 20;  // pixels that an arrow key scrolls
constexpr int leastDrag = 5; // a right button that moves less is a click

// As narrow as the margin of a fitted picture, so that one bar does not bring the other.
const QString barStyle = u"QScrollBar { background: black; width: %1px; height: %1px; }"
                         "QScrollBar::handle { background: #8a93a3; border-radius: 3px; }"
                         "QScrollBar::handle:horizontal { min-width: 30px; }"
                         "QScrollBar::handle:vertical { min-height: 30px; }"
                         "QScrollBar::add-line, QScrollBar::sub-line { width: 0; height: 0; }"
                         "QScrollBar::add-page, QScrollBar::sub-page { background: black; }"_s.arg(fitMargin);

} // namespace

ImageView::ImageView()
{
    setObjectName(u"ViewerIMG"_s);
    setFrameShape(NoFrame);
    viewport()->setMouseTracking(true);
    for (QScrollBar* bar : {horizontalScrollBar(), verticalScrollBar()}) {
        bar->setSingleStep(keyStep);
        bar->setStyleSheet(barStyle);
    }
}

void ImageView::setImage(const QImage& image)
{
    image_ = image;
    reduced_ = {};
    message_.clear();
    setScrollRanges();
    viewport()->update();
}

void ImageView::showMessage(const QString& text)
{
    setImage({});
    message_ = text;
}

void ImageView::setScale(double scale)
{
    const QPointF middle = toView().inverted().map(QRectF(viewport()->rect()).center());
    scale_ = std::clamp(scale, smallestScale, largestScale);
    setScrollRanges();
    const QPoint corner = (middle * scale_ - QRectF(viewport()->rect()).center()).toPoint();
    horizontalScrollBar()->setValue(corner.x());
    verticalScrollBar()->setValue(corner.y());
    viewport()->update();
    if (onScaled)
        onScaled();
}

QSize ImageView::scaledSize() const
{
    return image_.size() * scale_;
}

QTransform ImageView::toView() const
{
    const QSize spare = (viewport()->size() - scaledSize()).expandedTo({0, 0});
    return QTransform::fromTranslate(spare.width() / 2 - horizontalScrollBar()->value(),
                                     spare.height() / 2 - verticalScrollBar()->value())
        .scale(scale_, scale_);
}

// A picture that fits without the bars gets none, whether they are there at the moment or not.
void ImageView::setScrollRanges()
{
    const QSize room = viewport()->size();
    const bool fits = scaledSize().boundedTo(maximumViewportSize()) == scaledSize();
    const QSize beyond = fits ? QSize(0, 0) : scaledSize() - room;
    horizontalScrollBar()->setRange(0, std::max(beyond.width(), 0));
    horizontalScrollBar()->setPageStep(room.width());
    verticalScrollBar()->setRange(0, std::max(beyond.height(), 0));
    verticalScrollBar()->setPageStep(room.height());
}

void ImageView::Selection_Make(QRect inPicture)
{
    SelectionLayer.emplace(inPicture, image_.size());
    viewport()->update();
}

void ImageView::Selection_Clear()
{
    SelectionLayer.reset();
    viewport()->unsetCursor();
    viewport()->update();
}

std::optional<QRect> ImageView::selection() const
{
    return SelectionLayer ? std::optional(SelectionLayer->place()) : std::nullopt;
}

bool ImageView::event(QEvent* event)
{
    const bool handled = QAbstractScrollArea::event(event);
    if (event->type() == QEvent::Resize && onResized)
        onResized();
    return handled;
}

void ImageView::resizeEvent(QResizeEvent*)
{
    setScrollRanges();
}

// The painter looks at four pixels for each that it draws, so below half size it would skip some and look ragged.
const QImage& ImageView::imageToDraw()
{
    int divisor = 1;
    while (scale_ * devicePixelRatioF() * divisor <= 0.5)
        divisor *= 2;
    if (divisor == 1)
        return image_;
    if (const QSize size = (image_.size() / divisor).expandedTo({1, 1}); reduced_.size() != size)
        reduced_ = image_.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return reduced_;
}

void ImageView::paintEvent(QPaintEvent*)
{
    QPainter painter(viewport());
    const QRect room = viewport()->rect();
    painter.fillRect(room, Qt::black);
    if (image_.isNull()) {
        painter.setPen(Qt::lightGray);
        return painter.drawText(room, Qt::AlignCenter | Qt::TextWordWrap, message_);
    }
    const QImage& drawn = imageToDraw();
    const QTransform drawnToView =
        QTransform::fromScale(double(image_.width()) / drawn.width(), double(image_.height()) / drawn.height())
        * toView();
    const QRect part = drawnToView.inverted().mapRect(QRectF(room)).toAlignedRect() & drawn.rect();
    const QRectF place = drawnToView.mapRect(QRectF(part));
    if (drawn.hasAlphaChannel())
        painter.fillRect(place, Qt::white); // as in the formats that have no transparency
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(place, drawn, part);
    if (SelectionLayer)
        SelectionLayer->paint(painter, toView());
}

void ImageView::mousePressEvent(QMouseEvent* event)
{
    anchor_ = event->pos();
    AnchorScale = scale_;
    zooming_ = false;
    if (SelectionLayer)
        SelectionLayer->press(event->position(), toView());
    else if (horizontalScrollBar()->maximum() > 0 || verticalScrollBar()->maximum() > 0)
        viewport()->setCursor(Qt::SizeAllCursor);
}

void ImageView::mouseMoveEvent(QMouseEvent* event)
{
    const QPoint back = anchor_ - event->pos();
    const bool left = event->buttons().testFlag(Qt::LeftButton);
    if (SelectionLayer) {
        if (left) {
            SelectionLayer->dragTo(event->position(), toView());
            viewport()->update();
        } else {
            viewport()->setCursor(SelectionLayer->cursorAt(event->position(), toView()));
        }
        if (onSelecting)
            onSelecting(event->globalPosition().toPoint());
    } else if (left) {
        horizontalScrollBar()->setValue(horizontalScrollBar()->value() + back.x());
        verticalScrollBar()->setValue(verticalScrollBar()->value() + back.y());
        anchor_ = event->pos();
    } else if (event->buttons().testFlag(Qt::RightButton) && (zooming_ || std::abs(back.x()) >= leastDrag)) {
        zooming_ = true;
        viewport()->setCursor(Qt::SizeHorCursor);
        setScale(draggedScale(AnchorScale, back.x()));
    }
}

void ImageView::mouseReleaseEvent(QMouseEvent* event)
{
    viewport()->unsetCursor();
    if (event->button() == Qt::RightButton && !zooming_ && onMenu)
        onMenu(event->globalPosition().toPoint());
}

void ImageView::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton && onDoubleClick)
        onDoubleClick();
    else
        mousePressEvent(event);
}

void ImageView::wheelEvent(QWheelEvent* event)
{
    event->ignore(); // it does not scroll: the window turns to the next picture
}

} // namespace galvina
