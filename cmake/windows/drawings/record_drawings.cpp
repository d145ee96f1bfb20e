// record_drawings FOLDER DRAWING.svg...: writes the painter's steps of each drawing into FOLDER, under the same name.
// It runs while building for Windows, on a computer that has Qt Svg.
#include <QFileInfo>
#include <QGuiApplication>
#include <QPainter>
#include <QPicture>
#include <QSvgRenderer>

int main(int count, char** arguments)
{
    const QGuiApplication application(count, arguments);
    const QStringList files = application.arguments().sliced(2);
    for (const QString& file : files) {
        QSvgRenderer drawing(file);
        const QSize size = drawing.viewBox().size();
        QPicture steps;
        QPainter painter(&steps);
        painter.setPen(Qt::NoPen);
        painter.drawRect(QRect(QPoint(), size)); // nothing to be seen, but it gives the picture its full size
        drawing.render(&painter, QRectF(QPointF(), QSizeF(size)));
        painter.end();
        if (!drawing.isValid() || !steps.save(application.arguments()[1] + u'/' + QFileInfo(file).fileName())) {
            qCritical("%s cannot be recorded", qPrintable(file));
            return 1;
        }
    }
    return 0;
}
