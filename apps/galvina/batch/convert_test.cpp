#include "apps/galvina/batch/convert.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"

#include <QColorSpace>

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(Convert, AsksBeforeItReplacesAnotherPicture)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(rig::quarters({20, 20}).save(folder / u"a.png"_s));
    ASSERT_TRUE(rig::quarters({30, 30}).save(folder / u"a.bmp"_s));
    folder.write(u"b.jpg"_s, "another photo");
    ASSERT_TRUE(rig::quarters({20, 20}).save(folder / u"b.png"_s));
    ScriptedBoxes boxes;
    boxes.expect(u"b.jpg"_s, 2);
    rig::Progress progress;
    convertFiles({folder / u"a.png"_s, folder / u"a.bmp"_s, folder / u"b.png"_s, folder / u"b.tiff"_s}, 0, progress);
    EXPECT_EQ(progress.doneCount, 2);
    EXPECT_EQ(progress.skippedCount, 2);
    EXPECT_EQ(QImage(folder / u"a.jpg"_s, "JPEG").width(), 20);
    EXPECT_EQ(QImage(folder / u"a_copy_000.jpg"_s, "JPEG").width(), 30);
    EXPECT_EQ(folder.read(u"b.jpg"_s), "another photo");
}

TEST(Convert, TheColoursKeepTheirProfileOrAreAdaptedWhereThereIsNoPlaceForOne)
{
    const TemporaryFolder folder;
    QImage wide(20, 20, QImage::Format_RGB32);
    wide.fill(QColor(60, 180, 60));
    wide.setColorSpace(QColorSpace::AdobeRgb);
    ASSERT_TRUE(wide.save(folder / u"a.png"_s));
    const auto convert = [&](const QString& name, int format) {
        rig::Progress progress;
        convertFiles({folder / name}, format, progress);
        EXPECT_EQ(progress.doneCount, 1);
    };
    const auto profile = [&](const QString& name) {
        return rig::run(u"exiftool"_s, {u"-b"_s, u"-ICC_Profile"_s, folder / name});
    };
    const QByteArray before = profile(u"a.png"_s);
    ASSERT_FALSE(before.isEmpty());
    convert(u"a.png"_s, 0);
    EXPECT_EQ(profile(u"a.jpg"_s), before);
    ASSERT_TRUE(QFile::remove(folder / u"a.png"_s));
    convert(u"a.jpg"_s, 3);
    EXPECT_EQ(profile(u"a.png"_s), before);
    convert(u"a.png"_s, 1);
    EXPECT_LT(QImage(folder / u"a.bmp"_s).pixelColor(9, 9).red(), 20);
}

TEST(Convert, AFileThatHasTheFormatKeepsEveryByte)
{
    const TemporaryFolder folder;
    rig::makePhoto(folder / u"a.JPG"_s, {16, 16});
    ASSERT_TRUE(rig::quarters({16, 16}).save(folder / u"a.png"_s));
    for (const auto& [name, format] : {std::pair{u"a.JPG"_s, 0}, {u"a.png"_s, 3}}) {
        const QByteArray before = folder.read(name);
        rig::Progress progress;
        convertFiles({folder / name}, format, progress);
        EXPECT_EQ(progress.skippedCount, 1);
        EXPECT_EQ(folder.read(name), before);
    }
}

} // namespace
} // namespace galvina
