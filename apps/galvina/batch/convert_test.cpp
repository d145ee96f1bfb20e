#include "apps/galvina/batch/convert.h"

#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/photos_for_tests.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(Convert, AsksBeforeItReplacesAnotherPictureAndKeepsTheTagsOfAnOnlyCopy)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(rig::quarters({20, 20}).save(folder / u"a.png"_s));
    ASSERT_TRUE(rig::quarters({30, 30}).save(folder / u"a.bmp"_s));
    rig::makePhoto(folder / u"own.JPG"_s, {16, 16}, {u"-Make=Nadir"_s});
    ScriptedBoxes boxes;
    boxes.expect(u"a.jpg"_s, 2);
    rig::Progress progress;
    convertFiles({folder / u"a.png"_s, folder / u"a.bmp"_s, folder / u"own.JPG"_s, folder / u"b.tiff"_s}, 0, progress);
    EXPECT_EQ(progress.doneCount, 2);
    EXPECT_EQ(progress.skippedCount, 2);
    EXPECT_EQ(QImage(folder / u"a.jpg"_s, "JPEG").width(), 20);
    EXPECT_EQ(LoadTagFromFile(folder / u"own.JPG"_s).value().tags.Make, u"Nadir");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files).size(), 4);
}

TEST(Convert, AnAnimationIsNotReplacedByItsFirstFrame)
{
    const TemporaryFolder folder;
    const QByteArray frame = QByteArray::fromHex("21f9040000000000 2c000000000100010000 0202440100");
    const QByteArray animation = "GIF89a" + QByteArray::fromHex("01000100800000 000000ffffff") + frame + frame + ';';
    folder.write(u"a.gif"_s, animation);
    rig::Progress progress;
    convertFiles({folder / u"a.gif"_s}, 2, progress);
    convertFiles({folder / u"a.gif"_s}, 3, progress);
    EXPECT_EQ(progress.failures, QStringList{u"a.gif"_s});
    EXPECT_EQ(folder.read(u"a.gif"_s), animation);
    EXPECT_TRUE(folder.has(u"a.png"_s));
}

} // namespace
} // namespace galvina
