// Draws what record_drawings has made of an SVG file: its size and the painter's steps. It can do as much of Qt's
// QSvgRenderer as the suite uses.
#pragma once

#include <QDataStream>
#include <QPainter>
#include <QPicture>

class RecordedDrawing {
public:
    bool load(const QByteArray& recorded)
    {
        QDataStream file(recorded);
        file >> viewBox_ >> steps_;
        isValid_ = file.status() == QDataStream::Ok && !viewBox_.isEmpty();
        return isValid_;
    }

    bool isValid() const { return isValid_; }
    QRectF viewBoxF() const { return viewBox_; }

    void render(QPainter* painter, const QRectF& place)
    {
        if (!isValid_)
            return;
        painter->save();
        painter->translate(place.topLeft());
        painter->scale(place.width() / viewBox_.width(), place.height() / viewBox_.height());
        steps_.play(painter);
        painter->restore();
    }

private:
    QRectF viewBox_; // the steps may reach beyond it
    QPicture steps_;
    bool isValid_ = false;
};
