// What the tools leave of an original that they replace.
#include "apps/galvina/batch/batch.h"

#include "apps/galvina/batch/resize.h"
#include "apps/galvina/batch/rotate.h"
#include "apps/galvina/images/photos_for_tests.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QColorSpace>

#include <gtest/gtest.h>

namespace galvina {
namespace {

class ReplacedOriginal : public testing::Test {
protected:
    void turnAndHalve(const QStringList& files)
    {
        Batch batch({TChangeFileOptions::Replace}, files, progress);
        std::vector<FileToRotate> turns;
        for (const QString& file : files)
            turns.push_back({file, Angle::Right});
        rotateFiles(turns, batch);
        resizeFiles(files, {.type = ResizeOptions::Type::Percentage}, batch);
    }

    TemporaryFolder folder;
    rig::Progress progress;
};

TEST_F(ReplacedOriginal, KeepsEveryByteWhenItHoldsMoreThanTheResult)
{
    const QImage picture = rig::quarters({20, 16});
    ASSERT_TRUE(picture.convertToFormat(QImage::Format_RGBA64).save(folder / u"fine.png"_s));
    ASSERT_TRUE(picture.convertToFormat(QImage::Format_Grayscale16).save(folder / u"grey.png"_s));
    ASSERT_TRUE(picture.save(folder / u"film.png"_s));
    constexpr int behindHead = 33;
    folder.write(u"film.png"_s,
                 folder.read(u"film.png"_s)
                     .insert(behindHead, QByteArray::fromHex(
                                             "000000086163544c0000000200000000f38d9370"))); // it announces two frames
    rig::makePhoto(folder / u"photo.jpg"_s, {20, 16}, {u"-Make=Nadir"_s});
    ASSERT_TRUE(QFile::rename(folder / u"photo.jpg"_s, folder / u"photo.png"_s));
    const QStringList names = {u"fine.png"_s, u"grey.png"_s, u"film.png"_s};
    QByteArrayList before;
    QStringList files;
    for (const QString& name : names) {
        before += folder.read(name);
        files += folder / name;
    }
    turnAndHalve(files + QStringList{folder / u"photo.png"_s});
    EXPECT_EQ(progress.failures, names + names + QStringList{u"photo.png"_s}) << "a turn costs a JPEG photo nothing";
    EXPECT_EQ(rig::exiftool({u"-s3"_s, u"-Make"_s, folder / u"photo.png"_s}).trimmed(), u"Nadir"_s);
    for (int i = 0; i < names.size(); ++i)
        EXPECT_EQ(folder.read(names[i]), before[i]) << qPrintable(names[i]);
}

TEST_F(ReplacedOriginal, KeepsItsTagsProfileAndTransparencyInAPngFile)
{
    const QString file = folder / u"a.png"_s;
    QImage picture = rig::quarters({20, 16}).convertToFormat(QImage::Format_ARGB32);
    picture.setColorSpace(QColorSpace::AdobeRgb);
    for (int x = 0; x < picture.width(); ++x)
        picture.setPixel(x, 0, 0);
    ASSERT_TRUE(picture.save(file));
    rig::exiftool({u"-overwrite_original"_s, u"-PNG:Title=Шифра š"_s, u"-PNG:Comment= two\n lines "_s,
                   u"-EXIF:DateTimeOriginal=2012:11:07 09:30:00"_s, u"-XMP:Rating=4"_s, file});
    const auto tags = [&] {
        QStringList lines = rig::exiftool({u"-a"_s, u"-G1"_s, u"-s"_s, u"-validate"_s, u"-warning"_s, u"-all"_s,
                                           u"--File:all"_s, u"--System:all"_s, u"--Composite:all"_s, u"--ImageHeight"_s,
                                           u"--ImageWidth"_s, u"--PNG-pHYs:all"_s, file})
                                .split(u'\n');
        lines.sort();
        return lines.join(u'\n');
    };
    const QString before = tags();
    ASSERT_TRUE(before.contains(u"Rating") && before.contains(u"DateTimeOriginal") && before.contains(u"Шифра"));
    turnAndHalve({file});
    EXPECT_EQ(progress.doneCount, 2);
    EXPECT_EQ(tags().toStdString(), before.toStdString());
    const QImage after(file);
    EXPECT_EQ(after.size(), QSize(8, 10));
    EXPECT_LT(qAlpha(after.pixel(7, 5)), 255);
    EXPECT_EQ(after.colorSpace(), picture.colorSpace());
}

} // namespace
} // namespace galvina
