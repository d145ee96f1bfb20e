// The eight ways in which a picture can be turned and mirrored.
#pragma once

#include <QImage>

namespace galvina {

// A wanted change as the dialogs name it.
enum class Angle { None = 0, FlipVertical = 1, FlipHorizontal = 2, Right = 90, Half = 180, Left = -90 };

class Orientation {
public:
    Orientation() = default; // leaves the picture as it is
    Orientation(Angle angle);
    static Orientation fromExif(int value); // what shows the stored pixels upright; not 1 to 8 = no change

    int exifValue() const;
    bool changesNothing() const { return *this == Orientation(); }
    bool swapsSides() const { return quarterTurns_ % 2 != 0; }

    Orientation then(Orientation next) const; // first this, then the next
    Orientation inverse() const;
    // What to do to stored pixels that are shown through `shownWith`, so that the picture on the screen changes by
    // this.
    Orientation onStoredPixels(Orientation shownWith) const { return shownWith.then(*this).then(shownWith.inverse()); }

    QImage applied(const QImage& image) const;
    QSize applied(QSize size) const { return swapsSides() ? size.transposed() : size; }
    QRect applied(QRect part, QSize picture) const; // where a part of a picture of this size comes to lie

    bool operator==(const Orientation&) const = default;

private:
    Orientation(bool mirrored, int quarterTurns) : mirrored_(mirrored), quarterTurns_(quarterTurns & 3) {}

    bool mirrored_ = false; // left to right, before turning
    int quarterTurns_ = 0;  // clockwise
};

} // namespace galvina
