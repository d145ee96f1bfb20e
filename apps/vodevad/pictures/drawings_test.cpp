// All drawings that the main program has: those of the platform, the shared ones and its own.
#include "platform/look/drawing_list.h"
#include "platform/look/palette.h"
#include "platform/look/pictures.h"
#include "platform/text/literals.h"
#include "testing/picture.h"

#include <QDir>
#include <QLabel>
#include <QPainter>

#include <gtest/gtest.h>

using namespace windows;

namespace {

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
        if (name == "400") // the ground of a whole window, never on a toolbar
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

TEST(Pictures, EachFolderHasRegisteredItsList)
{
    EXPECT_EQ(picture(u"xNEW"_s).size(), QSize(112, 40));
    EXPECT_EQ(picture(u"UNITS_CONTROL"_s).size(), QSize(255, 70));
}
