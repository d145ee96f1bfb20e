// The pictures of the suite: one set of vector drawings, found by number or by file name, drawn at any size.
#pragma once

#include <QIcon>
#include <QPixmap>
#include <QRectF>
#include <QSize>
#include <QString>

#include <memory>

class QPainter;

namespace windows {

class PictureSource;

class Picture {
public:
    Picture() = default; // the null picture: draws nothing, size 0 x 0
    explicit Picture(std::shared_ptr<const PictureSource> source) : source_(std::move(source)) {}

    bool isNull() const { return !source_; }
    QSize size() const; // in pixels at scale 1

    // Fills the box as far as the proportions allow, in its middle. Button faces are transparent and write their
    // caption in the painter's pen, so they suit the ground of any button.
    void paint(QPainter& painter, const QRectF& box) const;

    // `size` in pixels at scale 1 (empty = its own size); the pixmap holds `scale` times as many.
    QPixmap pixmap(QSize size = {}, qreal scale = 1) const;
    QIcon icon() const; // sharp at every size; null for the null picture

private:
    std::shared_ptr<const PictureSource> source_;
};

// "BMP\xNEW.GIF", "xNEW", "11020", "LOGO_user.GIF", a full path, or what a drawing shows ("gear", "zoom_in": the file
// names in drawings/). A file that the user put into the program folder wins over the drawing. An unknown name or an
// unreadable file gives the null picture, never an error.
Picture picture(const QString& name);
Picture picture(int number);

Picture drawnPicture(const QByteArray& svg, QSize size); // a vector drawing from elsewhere

} // namespace windows
