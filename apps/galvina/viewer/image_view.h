// Shows a picture on black at any scale. The left button drags it, or the selection while there is one; the right
// button zooms.
#pragma once

#include "apps/galvina/viewer/rubber_band.h"

#include <QAbstractScrollArea>
#include <QImage>

#include <functional>
#include <optional>

namespace galvina {

class ImageView : public QAbstractScrollArea {
public:
    ImageView();

    void setImage(const QImage& image);    // the scale stays
    void showMessage(const QString& text); // in place of a picture
    const QImage& image() const { return image_; }

    double scale() const { return scale_; }
    void setScale(double scale); // what is in the middle stays there
    QTransform toView() const;   // from the picture's pixels

    void Selection_Make(QRect inPicture);
    void Selection_Clear();
    std::optional<QRect> selection() const;

    std::function<void()> onScaled;
    std::function<void()> onResized; // not when scroll bars come and go
    std::function<void()> onDoubleClick;
    std::function<void(QPoint onScreen)> onMenu;
    std::function<void(QPoint onScreen)> onSelecting; // the mouse has moved while there is a selection

protected:
    bool event(QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    QSize scaledSize() const;
    void setScrollRanges();
    const QImage& imageToDraw();

    QImage image_;
    QImage reduced_;
    QString message_;
    double scale_ = 1;
    std::optional<RubberBand> SelectionLayer;
    QPoint anchor_;
    double AnchorScale = 1;
    bool zooming_ = false;
};

} // namespace galvina
