#include "apps/galvina/batch/resize.h"

#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/images/image_types.h"

#include <algorithm>
#include <limits>

namespace galvina {
namespace {

using Direction = ResizeOptions::Direction;
using Sides = ResizeOptions::Sides;

// side * times / by; an exact half goes to the even number.
int scaled(qint64 side, qint64 times, qint64 by)
{
    const qint64 whole = side * times / by;
    const qint64 twiceTheRest = side * times % by * 2;
    const bool up = twiceTheRest > by || (twiceTheRest == by && whole % 2 != 0);
    return int(std::clamp<qint64>(whole + up, 1, std::numeric_limits<int>::max()));
}

QSize fitted(QSize picture, QSize box)
{
    if (qint64(box.width()) * picture.height() > qint64(box.height()) * picture.width())
        return {scaled(picture.width(), box.height(), picture.height()), box.height()};
    return {box.width(), scaled(picture.height(), box.width(), picture.width())};
}

QSize orUsual(QSize size)
{
    return {size.width() < 1 ? 640 : size.width(), size.height() < 1 ? 480 : size.height()};
}

} // namespace

QSize parse_sizes(QSize picture, const ResizeOptions& options)
{
    picture = orUsual(picture);
    if (options.type == ResizeOptions::Type::Percentage)
        return {scaled(picture.width(), options.applyTo == Sides::Height ? 100 : options.percent, 100),
                scaled(picture.height(), options.applyTo == Sides::Width ? 100 : options.percent, 100)};

    const QSize box = orUsual(options.box);
    if (!options.lockRatio)
        return options.direction == Direction::Enlarge  ? picture.expandedTo(box)
               : options.direction == Direction::Reduce ? picture.boundedTo(box)
                                                        : box;
    const bool smaller = picture.width() < box.width() && picture.height() < box.height();
    const bool larger = picture.width() > box.width() && picture.height() > box.height();
    const bool changes =
        (smaller && options.direction != Direction::Reduce) || (larger && options.direction != Direction::Enlarge);
    return changes ? fitted(picture, box) : picture;
}

void resizeFiles(const QStringList& files, const ResizeOptions& options, Batch& batch)
{
    const auto newSize = [&](QSize picture) { return parse_sizes(picture, options); };
    for (const QString& source : files) {
        if (!batch.progress().DoFileProcess(source))
            return;
        if (!IsSupportedFile(source)) {
            batch.progress().skipped();
            continue;
        }
        batch.write(source, [&](const QString& target, QString* reason) {
            std::optional<Picture> picture = decodeResized(source, newSize, options.filter, reason);
            if (!picture)
                return false;
            const bool replaces = sameFile(source, target);
            if (replaces && picture->image.size() == picture->fullSize)
                return true; // encoding it anew could only lose something
            if (!replaces)
                picture->image = blendedOver(picture->image, QColor(127, 127, 127));
            return writePicture(*picture, source, target, source, reason);
        });
    }
}

} // namespace galvina
