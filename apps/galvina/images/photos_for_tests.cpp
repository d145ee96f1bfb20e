#include "apps/galvina/images/photos_for_tests.h"

#include "platform/text/literals.h"

#include <QFileInfo>
#include <QProcess>

#include <gtest/gtest.h>

namespace galvina::rig {

QByteArray run(const QString& program, const QStringList& arguments)
{
    QProcess process;
    process.start(program, arguments);
    const bool ended = process.waitForFinished(120'000);
    EXPECT_TRUE(ended && process.exitCode() == 0) << qPrintable(program) << ": " << qPrintable(process.errorString())
                                                  << process.readAllStandardError().constData();
    return process.readAllStandardOutput();
}

QString exiftool(const QStringList& arguments)
{
    return QString::fromUtf8(run(u"exiftool"_s, arguments)).trimmed();
}

QImage quarters(QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    const QRgb colours[] = {0xFFE00000, 0xFF00E000, 0xFF0000E0, 0xFFE0E0E0};
    for (int y = 0; y < size.height(); ++y) {
        auto* row = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < size.width(); ++x)
            row[x] = colours[(2 * y >= size.height()) * 2 + (2 * x >= size.width())] + (x * 7 + y * y) % 23 * 0x010101;
    }
    return image;
}

QString cornersOf(const QImage& image)
{
    QString corners;
    for (const int y : {1, 3}) {
        for (const int x : {1, 3}) {
            const QRgb pixel = image.pixel(image.width() * x / 4, image.height() * y / 4);
            corners += u"KRG?B??W"[qRed(pixel) / 128 + qGreen(pixel) / 128 * 2 + qBlue(pixel) / 128 * 4];
        }
    }
    return corners;
}

void makePhoto(const QString& path, QSize size, const QStringList& tags)
{
    ASSERT_TRUE(quarters(size).save(path, "JPEG", 90));
    if (!tags.isEmpty())
        exiftool(tags + QStringList{u"-overwrite_original"_s, path});
}

void Progress::failed(const QString& file, const QString& reason)
{
    EXPECT_FALSE(reason.isEmpty()) << qPrintable(file);
    failures += QFileInfo(file).fileName();
}

} // namespace galvina::rig
