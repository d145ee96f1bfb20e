#include "apps/vodevad/main_window/places.h"

#include <algorithm>

namespace main_window {

Places placesFor(double width, double height)
{
    constexpr double rowHeight = 44;
    constexpr double left = 1;
    const double full = width - 166; // the maker's picture stands right of it
    Places places;

    // Lower row
    const double lower = height - 92;
    const double dateCell = full / 5;
    const double logoWidth = dateCell / 11;
    for (size_t i = 0; i < places.logos.size(); ++i)
        places.logos[i] = {left + double(i % 2) * logoWidth, lower + double(i / 2) * rowHeight / 2, logoWidth,
                           rowHeight / 2};
    places.date = {left + 2 * logoWidth, lower, dateCell - 2 * logoWidth, rowHeight};
    places.firm = {left + dateCell, lower, full * 0.7, rowHeight};
    places.year = {places.firm.right(), lower, full / 10, rowHeight};

    // Upper row
    constexpr double toolWidth = 43, toolHeight = 38;
    const double upper = height - 136;
    double x = left + 3;
    for (QRectF& tool : places.tools) {
        tool = {x, upper + 2, toolWidth, toolHeight};
        x += toolWidth;
    }
    places.period = {x, upper + 2, width - 600, toolHeight};
    places.disk = {places.period.right(), upper + 2, 86, toolHeight};

    places.bar = {0, upper, width, 2 * rowHeight};
    places.maker = {left + full, upper, 156, 2 * rowHeight};

    places.strip = {0, upper - 82, width, 80};
    places.stripButtonWidth = std::min(255.0, (width - 2) / 4);
    constexpr double columnTop = 40;
    const double down = std::min(120.0, (places.strip.top() - columnTop) / double(places.columnButtons.size()));
    for (size_t i = 0; i < places.columnButtons.size(); ++i)
        places.columnButtons[i] = {21, columnTop + double(i) * down, 98 * down / 120, 100 * down / 120};
    places.cyrillic = {width - 251, 8, 238, 40};
    const double beside = places.columnButtons[0].right() + 8;
    places.free = {QPointF(beside, places.cyrillic.bottom() + 6), QPointF(width - beside, places.strip.top() - 6)};
    return places;
}

QRectF Places::title(QSizeF picture) const
{
    if (picture.width() > free.width() || picture.height() > free.height())
        picture.scale(free.size(), Qt::KeepAspectRatio);
    QRectF place({}, picture);
    place.moveCenter({bar.width() / 2, (bar.top() - 64) / 2});
    place.moveTop(std::clamp(place.top(), free.top(), free.bottom() - place.height()));
    return place;
}

} // namespace main_window
