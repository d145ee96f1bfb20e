#include "platform/look/pictures.h"

#include "platform/look/drawing_list.h"
#include "platform/look/palette.h"
#include "platform/text/literals.h"
#include "testing/picture.h"
#include "testing/temporary_folder.h"

#include <QBuffer>
#include <QDir>
#include <QLabel>
#include <QPainter>
#include <QTest>

#include <gtest/gtest.h>

using namespace windows;

namespace {

QByteArray pictureFile(const QColor& colour, const char* format = "PNG")
{
    QImage image(10, 6, QImage::Format_RGB32);
    image.fill(colour);
    QByteArray content;
    QBuffer buffer(&content);
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, format);
    return content;
}

QImage drawn(const Picture& picture, QSize size, const QColor& ground)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(ground);
    QPainter painter(&image);
    painter.setPen(textColour({readableText, rgb(ground.red(), ground.green(), ground.blue())}));
    picture.paint(painter, image.rect());
    return image;
}

// The share of pixels that clearly stand out from the ground.
double visible(const QImage& image, const QColor& ground)
{
    int count = 0;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            count += contrast(image.pixelColor(x, y), ground) >= 2.5;
    }
    return double(count) / image.width() / image.height();
}

QStringList allNames()
{
    QStringList names;
    QStringList unlisted = QDir(u":/pictures"_s).entryList();
    for (const DrawingEntry& entry : drawingList()) {
        names += QString::fromLatin1(entry.name);
        unlisted.removeAll(QString::fromLatin1(entry.drawing) + ".svg");
    }
    return names + unlisted.replaceInStrings(u".svg"_s, QString());
}

} // namespace

TEST(Pictures, EveryDrawingIsSeenOnLightAndDarkToolbars)
{
    for (const QString& name : allNames()) {
        const Picture found = picture(name);
        ASSERT_FALSE(found.isNull()) << name.toStdString();
        if (name == "400" || name == "5007") // the ground of a whole window, never on a toolbar
            continue;
        if (name == "DBF/0" || name == "DBF/potpis0") // meant to be pale
            continue;
        for (const QColor& ground : {colour(white), colour(toolbarRed)})
            EXPECT_GT(visible(drawn(found, found.size(), ground), ground), 0.02) << name.toStdString();
    }
}

// All drawings with their names on both toolbar grounds, to be looked at: symbols at 16, 32 and 64 pixels, button
// faces and large pictures at their own size.
TEST(Pictures, ContactSheets)
{
    constexpr int cellWidth = 300;
    constexpr int sheetWidth = 6 * cellWidth;
    for (const bool faces : {false, true}) {
        QPixmap sheet(sheetWidth, faces ? 3600 : 2000);
        sheet.fill(Qt::white);
        QPainter painter(&sheet);
        QPoint corner;
        int rowHeight = 0;
        for (const QString& name : allNames()) {
            const Picture found = picture(name);
            const QSize own = found.size();
            if (faces != (own.width() > 64))
                continue;
            const QSize half = faces ? own + QSize(10, 10) : QSize(cellWidth / 2, 70);
            if (corner.x() + 2 * half.width() > sheetWidth) {
                corner = QPoint(0, corner.y() + rowHeight);
                rowHeight = 0;
            }
            rowHeight = std::max(rowHeight, half.height() + 16);
            for (const int dark : {0, 1}) {
                const QRect ground(corner + QPoint(dark * half.width(), 0), half);
                painter.fillRect(ground, colour(dark ? toolbarRed : white));
                painter.setPen(dark ? Qt::white : Qt::black);
                int x = ground.x() + 5;
                for (const int size : {16, 32, 64}) {
                    if (!faces)
                        found.paint(painter, QRect(x, ground.y() + 3, size, size));
                    x += size + 6;
                }
                if (faces)
                    found.paint(painter, QRect(ground.topLeft() + QPoint(5, 5), own));
            }
            painter.setPen(Qt::black);
            painter.drawText(corner + QPoint(4, half.height() + 12), name);
            corner.rx() += 2 * half.width();
        }
        painter.end();
        EXPECT_LE(corner.y() + rowHeight, sheet.height());
        QLabel label;
        label.setPixmap(sheet);
        label.resize(sheetWidth, corner.y() + rowHeight);
        label.setAlignment(Qt::AlignTop);
        savePicture(label, faces ? u"pictures-large"_s : u"pictures"_s);
    }
}

class OwnPictures : public testing::Test {
protected:
    OwnPictures() { qputenv("VODEVAD_FOLDER", folder.path().toUtf8()); }
    ~OwnPictures() override { qunsetenv("VODEVAD_FOLDER"); }

    TemporaryFolder folder;
    const QSize own{10, 6};
};

TEST_F(OwnPictures, WinOverTheDrawings)
{
    const QString name = u"BMP\\xNEW.GIF"_s;
    const QSize drawing = picture(name).size();
    folder.write(u"bmp/Xnew.gif"_s, pictureFile(Qt::green)); // the content decides, not the ending
    for (const QString& path : {name, u"\\BMP\\xNEW.GIF"_s, u"xNEW"_s, folder / name})
        EXPECT_EQ(picture(path).size(), own) << path.toStdString();

    folder.write(u"bmp/Xnew.gif"_s, "no picture");
    EXPECT_EQ(picture(name).size(), drawing);
    EXPECT_EQ(picture(folder / name).size(), drawing);

    folder.write(u"DBF/1.BMP"_s, pictureFile(Qt::green, "BMP"));
    EXPECT_EQ(picture(u"DBF\\1.BMP"_s).size(), own);
    EXPECT_EQ(picture(u"DBF\\2.BMP"_s).size(), QSize(120, 80));
    folder.write(u"LOGO_user.GIF"_s, pictureFile(Qt::green));
    EXPECT_EQ(picture(u"LOGO_user.GIF"_s).size(), own);
}

TEST_F(OwnPictures, MissingOnesAreNull)
{
    for (const char* missing : {"", "\\", "BMP\\nobody.GIF", "BMP", "..\\..\\x", "987654", "FOTO\\1.JPG"}) {
        const Picture none = picture(QString::fromLatin1(missing));
        EXPECT_TRUE(none.isNull()) << missing;
        EXPECT_TRUE(none.icon().isNull() && none.pixmap().isNull() && none.size() == QSize(0, 0)) << missing;
    }
}

TEST_F(OwnPictures, GroundOfOldFilesIsTransparent)
{
    folder.write(u"BMP/white.BMP"_s, pictureFile(Qt::white, "BMP"));
    folder.write(u"BMP/green.BMP"_s, pictureFile(Qt::green, "BMP"));
    EXPECT_EQ(drawn(picture(u"white.BMP"_s), own, Qt::red).pixelColor(5, 3), QColor(Qt::red));
    EXPECT_EQ(drawn(picture(u"green.BMP"_s), own, Qt::red).pixelColor(5, 3), QColor(Qt::green));
}

TEST(Pictures, PixmapIsSharpAtEveryScale)
{
    const QPixmap pixmap = picture(11020).pixmap({20, 20}, 2);
    EXPECT_EQ(pixmap.size(), QSize(40, 40));
    EXPECT_EQ(pixmap.deviceIndependentSize(), QSizeF(20, 20));
    EXPECT_EQ(picture(11020).icon().pixmap(QSize(14, 14)).size(), QSize(14, 14));
}
