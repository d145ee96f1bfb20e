#include "platform/look/pictures.h"

#include "platform/text/literals.h"
#include "testing/program_folder.h"

#include <QBuffer>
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

QColor middleOnRed(const Picture& picture)
{
    QImage image(picture.size(), QImage::Format_RGB32);
    image.fill(Qt::red);
    QPainter painter(&image);
    picture.paint(painter, image.rect());
    return image.pixelColor(image.rect().center());
}

} // namespace

class OwnPictures : public testing::Test {
protected:
    ProgramFolder folder;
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
    EXPECT_EQ(middleOnRed(picture(u"white.BMP"_s)), QColor(Qt::red));
    EXPECT_EQ(middleOnRed(picture(u"green.BMP"_s)), QColor(Qt::green));
}

TEST(Pictures, PixmapIsSharpAtEveryScale)
{
    const QPixmap pixmap = picture(11020).pixmap({20, 20}, 2);
    EXPECT_EQ(pixmap.size(), QSize(40, 40));
    EXPECT_EQ(pixmap.deviceIndependentSize(), QSizeF(20, 20));
    EXPECT_EQ(picture(11020).icon().pixmap(QSize(14, 14)).size(), QSize(14, 14));
}
