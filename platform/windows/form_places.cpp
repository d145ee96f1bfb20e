#include "platform/windows/browse.h"
#include "platform/windows/form_impl.h"

#include <QLineEdit>
#include <QMenuBar>
#include <QScreen>

#include <algorithm>
#include <cmath>

namespace windows {

namespace {

constexpr double smallestScale = 0.75; // below that 9-point texts can no longer be read

} // namespace

// Where an item stands at scale 1, counted from the drawing area's own corner.
QRectF Form::Impl::designPlace(const FormItem& item) const
{
    const Place& at = item.at;
    const double x = at.pixels ? 1 : cellWidth;
    const double y = at.pixels ? 1 : cellHeight;
    QPointF corner(at.column * x, at.row * y);
    if (at.inside >= 0 && at.inside < int(items.size()))
        corner += designPlace(*items[size_t(at.inside)]).topLeft();
    QSizeF size(at.width * x, at.height * y);
    if (size.width() <= 0 || size.height() <= 0) {
        const QSizeF natural = item.naturalSize(1);
        size = {size.width() > 0 ? size.width() : natural.width(),
                size.height() > 0 ? size.height() : natural.height()};
    }
    return {corner, size};
}

// Negative rows move everything down; items that reach beyond the wished size make the window larger.
QRectF Form::Impl::designArea() const
{
    QRectF all(0, 0, options.width > 0 ? options.width : options.cellsWide * cellWidth,
               options.height > 0 ? options.height : options.cellsHigh * cellHeight);
    const bool free = all.isEmpty();
    for (const auto& item : items)
        if (item->widget())
            all |= designPlace(*item).adjusted(0, 0, free ? cellWidth : 0, free ? cellHeight / 2 : 0);
    return all;
}

int Form::Impl::menuHeight() const
{
    return menu ? menu->sizeHint().height() : 0;
}

bool Form::Impl::isCard() const
{
    const auto isField = [](const auto& item) { return qobject_cast<QLineEdit*>(item->widget()) != nullptr; };
    const auto scrolls = [](const auto& item) { return qobject_cast<QAbstractScrollArea*>(item->widget()) != nullptr; };
    return std::ranges::any_of(items, isField) && std::ranges::none_of(items, scrolls);
}

void Form::Impl::arrange()
{
    if (menu)
        menu->setGeometry(0, 0, window->width(), menuHeight());
    area->setGeometry(0, menuHeight(), window->width(), std::max(0, window->height() - menuHeight()));
    if (design.isEmpty())
        return;
    const double down = area->height() / design.height();
    const double scale = std::min(area->width() / design.width(), down);
    // Stretched further than its texts, a card would have its labels far from their fields. It stands in the middle.
    const double across = isCard() ? scale : area->width() / design.width();
    const double margin = (area->width() - across * design.width()) / 2;
    std::vector<QRect> places(items.size());
    for (size_t i = 0; i < items.size(); ++i) {
        const FormItem& item = *items[i];
        QRectF place = designPlace(item).translated(-design.topLeft());
        place = {margin + place.x() * across, place.y() * down, place.width() * across, place.height() * down};
        const QSizeF natural = item.at.width <= 0 || item.at.height <= 0 ? item.naturalSize(scale) : QSizeF();
        if (item.at.width <= 0)
            place.setWidth(natural.width());
        if (item.at.height <= 0)
            place.setHeight(natural.height());
        const QPoint from(int(std::lround(place.left())), int(std::lround(place.top())));
        places[i] = QRect(from, QPoint(int(std::lround(place.right())) - 1, int(std::lround(place.bottom())) - 1));
    }
    for (size_t i = 0; i < items.size(); ++i) {
        QWidget* widget = items[i]->widget();
        if (!widget)
            continue;
        if (items[i]->at.width <= 0)
            keepFromNeighbours(i, places);
        widget->setGeometry(items[i]->inner(places[i]));
        items[i]->setScale(scale);
    }
}

// A text without a size of its own ends where the next item begins, and shrinks if it must.
void Form::Impl::keepFromNeighbours(size_t which, std::vector<QRect>& places) const
{
    QRect& place = places[which];
    int end = area->width();
    for (size_t i = 0; i < items.size(); ++i) {
        const QRect& other = places[i];
        if (i != which && items[i]->widget() && !items[i]->widget()->isHidden() && !items[i]->isGround()
            && other.left() > place.left() && other.top() < place.bottom() - 2 && other.bottom() > place.top() + 2)
            end = std::min(end, other.left());
    }
    if (place.right() >= end)
        place.setRight(std::max(place.left(), end - 1));
}

void Form::Impl::giveSize()
{
    design = designArea();
    const QSizeF room = QSizeF(window->screen()->availableSize()) - QSizeF(8, 36 + menuHeight()); // window frame
    const double scale = std::min({options.opensAt, room.width() / design.width(), room.height() / design.height()});
    const auto sized = [&](double by) { return (design.size() * by).toSize() + QSize(0, menuHeight()); };
    window->setMinimumSize(sized(std::min(scale, smallestScale)));
    if (options.resizable)
        window->resize(sized(scale));
    else
        window->setFixedSize(sized(scale));
    if (options.maximized)
        window->setWindowState(Qt::WindowMaximized);
    else if (options.resizable)
        widenForLists(int(room.width()));
}

// Columns beyond the edge are easily missed, so a window opens as wide as its list is, as far as the screen allows.
void Form::Impl::widenForLists(int most)
{
    arrange();
    int width = window->width();
    for (const auto& item : items)
        if (const auto* list = dynamic_cast<BrowseView*>(item->widget()); list && list->width() > 0)
            width = std::max(width, std::min(most, window->width() * (list->wholeWidth() + 2) / list->width()));
    window->resize(width, window->height());
}

} // namespace windows
