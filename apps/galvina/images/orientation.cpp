#include "apps/galvina/images/orientation.h"

#include <QTransform>

namespace galvina {

Orientation::Orientation(Angle angle)
{
    switch (angle) {
    case Angle::None: break;
    case Angle::FlipVertical: *this = {true, 2}; break;
    case Angle::FlipHorizontal: *this = {true, 0}; break;
    case Angle::Right: *this = {false, 1}; break;
    case Angle::Half: *this = {false, 2}; break;
    case Angle::Left: *this = {false, 3}; break;
    }
}

Orientation Orientation::fromExif(int value)
{
    const Orientation byValue[] = {{false, 0}, {true, 0},  {false, 2}, {true, 2},
                                   {true, 3},  {false, 1}, {true, 1},  {false, 3}};
    return value >= 1 && value <= 8 ? byValue[value - 1] : Orientation();
}

int Orientation::exifValue() const
{
    int value = 1;
    while (fromExif(value) != *this)
        ++value;
    return value;
}

Orientation Orientation::then(Orientation next) const
{
    // In a mirror a turn goes the other way round.
    return {mirrored_ != next.mirrored_, next.quarterTurns_ + (next.mirrored_ ? -quarterTurns_ : quarterTurns_)};
}

Orientation Orientation::inverse() const
{
    return mirrored_ ? *this : Orientation(false, -quarterTurns_);
}

QImage Orientation::applied(const QImage& image) const
{
    const QImage mirrored = mirrored_ ? image.mirrored(true, false) : image;
    return quarterTurns_ == 0 ? mirrored : mirrored.transformed(QTransform().rotate(90 * quarterTurns_));
}

QRect Orientation::applied(QRect part, QSize picture) const
{
    if (mirrored_)
        part.moveLeft(picture.width() - part.x() - part.width());
    for (int turn = 0; turn < quarterTurns_; ++turn) {
        part = QRect(picture.height() - part.y() - part.height(), part.x(), part.height(), part.width());
        picture.transpose();
    }
    return part;
}

} // namespace galvina
