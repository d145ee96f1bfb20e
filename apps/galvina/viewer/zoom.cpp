#include "apps/galvina/viewer/zoom.h"

#include <algorithm>
#include <cmath>

namespace galvina {
namespace {

double fitting(int picture, int view)
{
    return double(view - fitMargin) / std::max(picture, 1);
}

// One percent of a large photo is more than the margin, so rounding up may cut off an edge.
int fittingPercent(int picture, int view)
{
    const int percent = percentOf(fitting(picture, view));
    return qint64(picture) * percent > qint64(view) * 100 ? percent - 1 : percent;
}

int zoomedPercent(Zoom zoom, int percent, QSize picture, QSize view)
{
    constexpr int step = 10;
    const int byWidth = fittingPercent(picture.width(), view.width());
    const int byHeight = fittingPercent(picture.height(), view.height());
    switch (zoom) {
    case Zoom::In: return percent + step;
    case Zoom::Out: return percent - step;
    case Zoom::FitImage: return std::min(byWidth, byHeight);
    case Zoom::FitWidth: return byWidth;
    case Zoom::FitHeight: return byHeight;
    case Zoom::FullSize: break;
    }
    return 100;
}

} // namespace

int percentOf(double scale)
{
    return int(std::lrint(scale * 100));
}

double defaultScale(QSize picture, QSize view)
{
    if (view.width() > picture.width() && view.height() > picture.height())
        return 1;
    return std::max(std::min(fitting(picture.width(), view.width()), fitting(picture.height(), view.height())),
                    smallestScale);
}

double zoomed(Zoom zoom, double scale, QSize picture, QSize view)
{
    return std::clamp(zoomedPercent(zoom, percentOf(scale), picture, view) / 100.0, smallestScale, largestScale);
}

double draggedScale(double atPress, int pixelsLeft)
{
    return std::clamp(atPress + pixelsLeft / 100.0, 0.01, largestScale);
}

} // namespace galvina
