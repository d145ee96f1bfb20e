// record_drawings FOLDER DRAWING.svg...: writes the painter's steps of each drawing into FOLDER, under the same name.
// It runs while building for Windows, on a computer that has Qt Svg.
#include "recorded_drawing.h"

#include <QFile>
#include <QFileInfo>
#include <QGuiApplication>
#include <QImage>
#include <QSvgRenderer>

#include <cstdlib>

namespace {

QByteArray record(QSvgRenderer& drawing)
{
    const QRectF box(QPointF(), drawing.viewBoxF().size());
    QPicture steps;
    QPainter painter(&steps);
    drawing.render(&painter, box);
    painter.end();
    QByteArray recorded;
    QDataStream file(&recorded, QIODevice::WriteOnly);
    file << box << steps;
    return recorded;
}

template <typename Drawing>
QImage shown(Drawing& drawing)
{
    QImage image(96, 96, QImage::Format_RGB32);
    image.fill(Qt::gray);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    drawing.render(&painter, QRectF(image.rect()));
    return image;
}

// Edges may fall a little differently; what is missing, or stands elsewhere, is more than that.
bool looksAlike(const QImage& one, const QImage& other)
{
    qint64 difference = 0;
    for (qsizetype i = 0; i < one.sizeInBytes(); ++i)
        difference += std::abs(one.constBits()[i] - other.constBits()[i]);
    return difference < 3 * one.sizeInBytes();
}

} // namespace

int main(int count, char** arguments)
{
    const QGuiApplication application(count, arguments);
    const QStringList files = application.arguments().sliced(2);
    for (const QString& file : files) {
        QSvgRenderer drawing(file);
        const QByteArray recorded = record(drawing);
        RecordedDrawing played;
        QFile target(application.arguments()[1] + u'/' + QFileInfo(file).fileName());
        if (!drawing.isValid() || !played.load(recorded) || !looksAlike(shown(drawing), shown(played))
            || !target.open(QIODevice::WriteOnly) || target.write(recorded) != recorded.size() || !target.flush()) {
            qCritical("%s cannot be recorded", qPrintable(file));
            return 1;
        }
    }
    return 0;
}
