#include "apps/galvina/viewer/open_image.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QFile>

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(OpenImage, IsSavedAsItWasShownWhateverTheOrientationOfTheCamera)
{
    const TemporaryFolder folder;
    const std::vector<Angle> sequences[] = {{Angle::FlipHorizontal, Angle::Right},
                                            {Angle::Left, Angle::FlipVertical, Angle::Left}};
    for (int exif = 1; exif <= 8; ++exif) {
        const QString path = folder / u"%1.jpg"_s.arg(exif);
        rig::makePhoto(path, {96, 64}, {u"-EXIF:Orientation#=%1"_s.arg(exif)});
        for (const bool cropped : {false, true}) {
            for (const std::vector<Angle>& turns : sequences) {
                OpenImage image = OpenImage::load(path).value();
                for (const Angle angle : turns)
                    image.turn(angle);
                if (cropped)
                    image.setPixels(image.pixels().copy(image.pixels().rect().adjusted(0, 0, -3, -5)));
                EXPECT_EQ(image.savesLosslessly(), !cropped);
                ASSERT_TRUE(image.save(nullptr));

                const Picture saved = Decode_BitMap(path).value();
                EXPECT_EQ(saved.image.size(), image.pixels().size()) << exif;
                EXPECT_EQ(rig::cornersOf(saved.image), rig::cornersOf(image.pixels())) << exif;
                EXPECT_EQ(saved.orientation.exifValue(), exif);
            }
        }
    }
}

TEST(OpenImage, IsTurnedByItsContentWhateverItsNameSays)
{
    const TemporaryFolder folder;
    const QString png = folder / u"png.jpg"_s, jpeg = folder / u"jpeg.png"_s;
    ASSERT_TRUE(rig::quarters({96, 64}).save(png, "PNG"));
    rig::makePhoto(folder / u"a.jpg"_s, {96, 64}, {u"-Make=Nadir"_s});
    ASSERT_TRUE(QFile::rename(folder / u"a.jpg"_s, jpeg));
    for (const QString& path : {png, jpeg}) {
        OpenImage image = OpenImage::load(path).value();
        image.turn(Angle::Right);
        EXPECT_EQ(image.savesLosslessly(), path == jpeg);
        EXPECT_TRUE(image.save(nullptr));
        EXPECT_EQ(rig::cornersOf(Decode_BitMap(path).value().image), u"BRWG");
    }
}

TEST(OpenImage, NeverSavesAPictureOfWhichAPartIsMissing)
{
    const TemporaryFolder folder;
    const QString path = folder / u"a.jpg"_s;
    rig::makePhoto(path, {320, 320});
    const QByteArray whole = folder.read(u"a.jpg"_s);
    ASSERT_TRUE(QFile::resize(path, whole.size() * 2 / 3));
    OpenImage cut = OpenImage::load(path).value();
    cut.turn(Angle::Right);
    EXPECT_FALSE(cut.save(nullptr));
    EXPECT_EQ(folder.read(u"a.jpg"_s), whole.left(whole.size() * 2 / 3));
}

} // namespace
} // namespace galvina
