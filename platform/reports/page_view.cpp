#include "platform/reports/page_view.h"

#include <QPaintEvent>
#include <QPainter>
#include <QScrollBar>

#include <algorithm>
#include <array>

namespace reports {
namespace {

constexpr int border = 10;
constexpr double fullSize = 96 / 254.0;
constexpr std::array percents{25, 50, 75, 100, 125, 150, 200, 300, 400};

} // namespace

PageView::PageView()
{
    // A bar that came and went would change the width to which the pages are fitted.
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    verticalScrollBar()->setSingleStep(40);
    horizontalScrollBar()->setSingleStep(40);
}

void PageView::setPages(const Pages* pages)
{
    pages_ = pages;
    arrange();
}

QSize PageView::sheet() const
{
    return pages_ ? pages_->paper() * scale_ : QSize(0, 0);
}

int PageView::pitch() const
{
    return sheet().height() + border;
}

int PageView::page() const
{
    const int middle = verticalScrollBar()->value() + std::min(viewport()->height(), pitch()) / 2;
    return std::clamp(middle / pitch(), 0, std::max(0, count() - 1));
}

void PageView::goTo(int page)
{
    verticalScrollBar()->setValue(std::clamp(page, 0, std::max(0, count() - 1)) * pitch());
}

int PageView::percent() const
{
    return qRound(scale_ / fullSize * 100);
}

void PageView::zoom(int steps)
{
    const auto place = steps > 0 ? std::ranges::upper_bound(percents, percent()) - percents.begin() + steps - 1
                                 : std::ranges::lower_bound(percents, percent()) - percents.begin() + steps;
    scale_ = percents[size_t(std::clamp<qsizetype>(place, 0, percents.size() - 1))] * fullSize / 100;
    fit(Fit::None);
}

void PageView::fit(Fit fit)
{
    const int shown = page();
    fit_ = fit;
    arrange();
    if (fit == Fit::Page)
        goTo(shown);
}

void PageView::arrange()
{
    const QSize view = viewport()->size();
    if (pages_ && fit_ != Fit::None) {
        const double byWidth = double(view.width() - 2 * border) / pages_->paper().width();
        const double byHeight = double(view.height() - 2 * border) / pages_->paper().height();
        scale_ = std::clamp(fit_ == Fit::Page ? std::min(byWidth, byHeight) : byWidth, 0.02, 4 * fullSize);
    }
    QScrollBar& down = *verticalScrollBar();
    const double place = double(down.value()) / std::exchange(arrangedPitch_, pitch());
    // The last page can stand at the top like any other.
    down.setRange(0, std::max({0, count() * pitch() + border - view.height(), (count() - 1) * pitch()}));
    down.setPageStep(view.height());
    down.setValue(qRound(place * pitch()));
    horizontalScrollBar()->setRange(0, std::max(0, sheet().width() + 2 * border - view.width()));
    horizontalScrollBar()->setPageStep(view.width());
    viewport()->update();
    if (changed)
        changed();
}

void PageView::paintEvent(QPaintEvent* event)
{
    QPainter painter(viewport());
    painter.fillRect(event->rect(), QColor(128, 132, 140));
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    const int top = verticalScrollBar()->value();
    const int left = std::max(border, (viewport()->width() - sheet().width()) / 2) - horizontalScrollBar()->value();
    for (int page = top / pitch(); page < count() && page * pitch() < top + viewport()->height(); ++page) {
        const QRect place(QPoint(left, page * pitch() + border - top), sheet());
        if (!place.intersects(event->rect()))
            continue;
        painter.fillRect(place, Qt::white);
        QString failure;
        painter.save();
        painter.translate(place.topLeft());
        painter.scale(scale_, scale_);
        try {
            pages_->paint(painter, page);
        } catch (const std::exception& error) {
            failure = QString::fromUtf8(error.what());
        }
        painter.restore();
        if (!failure.isEmpty()) { // half a page must not pass for a whole one
            painter.fillRect(place, Qt::white);
            painter.drawText(place, Qt::AlignCenter | Qt::TextWordWrap, failure);
        }
    }
}

void PageView::resizeEvent(QResizeEvent*)
{
    arrange();
}

void PageView::wheelEvent(QWheelEvent* event)
{
    if (!(event->modifiers() & Qt::ControlModifier))
        QAbstractScrollArea::wheelEvent(event);
    else if (event->angleDelta().y())
        zoom(event->angleDelta().y() > 0 ? 1 : -1);
}

void PageView::scrollContentsBy(int, int)
{
    viewport()->update();
    if (changed)
        changed();
}

} // namespace reports
