// make_icon DRAWING.svg ICON.ico: the drawing in the sizes that Windows shows on the desktop, in lists and in the task
// bar. It runs while building for Windows, on a computer that has Qt Svg.
#include <QBuffer>
#include <QDataStream>
#include <QFile>
#include <QGuiApplication>
#include <QImage>
#include <QPainter>
#include <QSvgRenderer>

#include <vector>

namespace {

QImage drawn(QSvgRenderer& drawing, int size)
{
    QImage image(size, size, QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    drawing.setAspectRatioMode(Qt::KeepAspectRatio);
    drawing.render(&painter, QRectF(image.rect()));
    return image;
}

// The largest one is a PNG file; for smaller ones some windows of Windows know only pixels, from the lowest line up,
// with a mask of one bit each, which the transparency makes needless.
QByteArray stored(const QImage& image)
{
    QByteArray bytes;
    if (image.width() == 256) {
        QBuffer file(&bytes);
        file.open(QIODevice::WriteOnly);
        image.save(&file, "PNG");
        return bytes;
    }
    const int size = image.width(), maskLine = (size + 31) / 32 * 4;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setByteOrder(QDataStream::LittleEndian);
    stream << quint32(40) << qint32(size) << qint32(size * 2) << quint16(1) << quint16(32) << quint32(0)
           << quint32(size * (size * 4 + maskLine)) << quint32(0) << quint32(0) << quint32(0) << quint32(0);
    for (int y = size - 1; y >= 0; --y)
        for (int x = 0; x < size; ++x)
            stream << quint32(image.pixel(x, y));
    return bytes + QByteArray(size * maskLine, '\0');
}

} // namespace

int main(int count, char** arguments)
{
    const QGuiApplication application(count, arguments);
    const QStringList names = application.arguments();
    QSvgRenderer drawing(names.value(1));
    std::vector<QByteArray> pictures;
    QByteArray head;
    QDataStream list(&head, QIODevice::WriteOnly);
    list.setByteOrder(QDataStream::LittleEndian);
    const int sizes[] = {16, 20, 24, 32, 40, 48, 64, 256};
    quint32 place = 6 + 16 * quint32(std::size(sizes));
    list << quint16(0) << quint16(1) << quint16(std::size(sizes));
    for (const int size : sizes) {
        pictures.push_back(stored(drawn(drawing, size)));
        list << quint8(size % 256) << quint8(size % 256) << quint8(0) << quint8(0) << quint16(1) << quint16(32)
             << quint32(pictures.back().size()) << place;
        place += quint32(pictures.back().size());
    }
    QFile icon(names.value(2));
    bool isWritten = drawing.isValid() && icon.open(QIODevice::WriteOnly) && icon.write(head) == head.size();
    for (const QByteArray& picture : pictures)
        isWritten = isWritten && icon.write(picture) == picture.size();
    if (!isWritten || !icon.flush()) {
        qCritical("%s has not become an icon", qPrintable(names.value(1)));
        return 1;
    }
    return 0;
}
