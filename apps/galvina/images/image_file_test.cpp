#include "apps/galvina/images/image_file.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "apps/galvina/jpeg/segments.h"
#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/temporary_folder.h"

#include <QImageReader>
#include <QScopeGuard>

#include <gtest/gtest.h>
#include <turbojpeg.h>

namespace galvina {
namespace {

using rig::cornersOf;

QImage shownByQt(const QString& path)
{
    QImageReader reader(path);
    reader.setAutoTransform(true);
    return reader.read();
}

jpeg::Segments metadataOf(const QByteArray& bytes)
{
    jpeg::Segments segments = jpeg::File::parse(bytes).value().segments;
    std::erase_if(segments, std::not_fn(&jpeg::Segment::isMetadata));
    return segments;
}

class ImageFile : public testing::Test {
protected:
    TemporaryFolder folder;
    const QString photo = folder / u"a.jpg"_s;
    const QString result = folder / u"result.jpg"_s;
    QString reason;
};

TEST_F(ImageFile, ALosslessTurnHasThePixelsOfJpegtranAndKeepsAllElse)
{
    const QStringList operations[] = {
        {u"-flip"_s, u"horizontal"_s}, {u"-rotate"_s, u"180"_s}, {u"-flip"_s, u"vertical"_s}, {u"-transpose"_s},
        {u"-rotate"_s, u"90"_s},       {u"-transverse"_s},       {u"-rotate"_s, u"270"_s}};
    rig::makePhoto(photo, {1000, 750}, {u"-EXIF:ExifImageWidth=1000"_s, u"-IPTC:City=Nis"_s, u"-XMP:Rating=4"_s});
    for (const bool progressive : {false, true}) {
        QByteArray source = progressive ? rig::run(u"jpegtran"_s, {u"-progressive"_s, u"-copy"_s, u"all"_s, photo})
                                        : folder.read(u"a.jpg"_s);
        source += "\xFF\xD8 a second picture \xFF\xD9";
        folder.write(u"a.jpg"_s, source);
        for (int value = 2; value <= 8; ++value) {
            ASSERT_TRUE(Jpeg_Loseless_Rotate_Make(photo, result, Orientation::fromExif(value)));
            const QByteArray theirs = rig::run(u"jpegtran"_s, operations[value - 2] + QStringList{u"-trim"_s, photo});
            const QByteArray ours = folder.read(u"result.jpg"_s);
            EXPECT_TRUE(QImage::fromData(ours) == QImage::fromData(theirs)) << value;
            EXPECT_TRUE(metadataOf(ours) == metadataOf(source));
            EXPECT_TRUE(ours.endsWith("\xFF\xD9\xFF\xD8 a second picture \xFF\xD9"));
            EXPECT_EQ(jpeg::frameOf(jpeg::File::parse(ours)->segments).marker, progressive ? jpeg::SOF2 : jpeg::SOF0);
        }
        EXPECT_EQ(QImage(result).size(), QSize(750, 992));
    }
}

TEST_F(ImageFile, InEveryOrientationWhatIsSavedLooksAsItWasShown)
{
    for (int value = 1; value <= 8; ++value) {
        SCOPED_TRACE(value);
        rig::makePhoto(photo, {96, 64}, {u"-EXIF:Orientation#=%1"_s.arg(value)});
        const QImage shown = shownByQt(photo);
        const Picture picture = Decode_BitMap(photo).value();
        EXPECT_EQ(cornersOf(picture.image), cornersOf(shown));
        EXPECT_EQ(Get_Preview_BitMap(photo, {30, 30})->image.size(), shown.size().scaled(30, 30, Qt::KeepAspectRatio));

        ASSERT_TRUE(Jpeg_Loseless_Rotate_Make(photo, result, Orientation(Angle::FlipHorizontal).then(Angle::Right)));
        EXPECT_EQ(cornersOf(shownByQt(result)),
                  cornersOf(shown.mirrored(true, false).transformed(QTransform().rotate(90))));

        for (const QString& target : {result, folder / u"result.png"_s}) {
            ASSERT_TRUE(Encode_Bitmap(target, picture.image, photo));
            EXPECT_EQ(cornersOf(shownByQt(target)), cornersOf(shown));
        }

        const QRect part(3, 5, 20, 10);
        const QImage stored = rig::quarters({96, 64});
        EXPECT_TRUE(picture.orientation.applied(stored).copy(picture.orientation.applied(part, stored.size()))
                    == picture.orientation.applied(stored.copy(part)));
    }
}

TEST_F(ImageFile, ANewJpegTakesTheTagsOfItsSourceAndOfNoOther)
{
    rig::makePhoto(photo, {96, 64},
                   {u"-EXIF:ExifImageWidth=96"_s, u"-EXIF:ExifImageHeight=64"_s, u"-EXIF:Make=Nadir"_s,
                    u"-IPTC:City=Nis"_s, u"-XMP:Rating=4"_s});
    const QStringList asked = {u"-s3"_s,   u"-ExifImageWidth"_s, u"-ExifImageHeight"_s, u"-Make"_s,
                               u"-City"_s, u"-Rating"_s,         u"-validate"_s,        photo};
    ASSERT_TRUE(Encode_Bitmap(photo, rig::quarters({48, 32}), photo));
    EXPECT_EQ(rig::exiftool(asked), u"48\n32\nNadir\nNis\n4\nOK");

    ASSERT_TRUE(Encode_Bitmap(folder / u"b.bmp"_s, rig::quarters({48, 32})));
    ASSERT_TRUE(Encode_Bitmap(photo, rig::quarters({48, 32}), folder / u"b.bmp"_s));
    EXPECT_EQ(rig::exiftool(asked), u"OK");

    EXPECT_FALSE(Encode_Bitmap(folder / u"c.tif"_s, rig::quarters({8, 8}), {}, &reason));
    EXPECT_EQ(reason, u"Unknown encode format! ");
    EXPECT_FALSE(folder.has(u"c.tif"_s));
}

TEST_F(ImageFile, AResizedPhotoGoesWithoutExtendedXmp)
{
    rig::makePhoto(photo, {96, 64}, {u"-XMP:Rating=4"_s, u"-XMP:Description="_s + QString(90'000, u'x')});
    const auto parts = [&] { return folder.read(u"a.jpg"_s).count("http://ns.adobe.com/xmp/extension/"); };
    ASSERT_EQ(parts(), 2);
    ASSERT_TRUE(Encode_Bitmap(photo, rig::quarters({96, 64}), photo));
    EXPECT_EQ(parts(), 2);
    ASSERT_TRUE(Encode_Bitmap(photo, rig::quarters({48, 32}), photo));
    EXPECT_EQ(parts(), 0);
    EXPECT_EQ(rig::exiftool({u"-s3"_s, u"-Rating"_s, u"-validate"_s, photo}), u"4\nOK");
}

TEST_F(ImageFile, NewPixelsKeepTheFilmBehindThemButNotTheThumbnailOfTheOldOnes)
{
    const QString small = folder / u"small.jpg"_s;
    rig::makePhoto(small, {16, 16});
    for (const QString& order : {u"II"_s, u"MM"_s}) {
        rig::makePhoto(photo, {96, 64},
                       {u"-ExifByteOrder="_s + order, u"-ThumbnailImage<="_s + small, u"-Make=Nadir"_s});
        const QByteArray film = "a film";
        folder.write(u"a.jpg"_s, folder.read(u"a.jpg"_s) + film);
        const auto tags = [&] { return rig::exiftool({u"-S"_s, u"-ThumbnailLength"_s, u"-Make"_s, photo}); };
        ASSERT_TRUE(tags().startsWith(u"ThumbnailLength"));

        ASSERT_TRUE(Encode_Bitmap(photo, rig::quarters({64, 96}), photo));
        EXPECT_EQ(tags(), u"Make: Nadir");
        EXPECT_TRUE(folder.read(u"a.jpg"_s).endsWith("\xFF\xD9" + film));
        ASSERT_TRUE(Encode_Bitmap(photo, rig::quarters({48, 32}), photo));
        EXPECT_FALSE(folder.read(u"a.jpg"_s).endsWith(film)); // it shows more than what was cut out
    }
}

TEST_F(ImageFile, APreviewIsDecodedReducedWhileItExceedsTheBox)
{
    rig::makePhoto(photo, {400, 300});
    const std::pair<QSize, QSize> cases[] = {{{16, 12}, {50, 38}},
                                             {{50, 12}, {100, 75}},
                                             {{100, 100}, {200, 150}},
                                             {{200, 10}, {400, 300}},
                                             {{0, 10}, {400, 300}}};
    for (const auto& [box, decoded] : cases)
        EXPECT_EQ(Decode_BitMap(photo, box)->image.size(), decoded);
    EXPECT_EQ(Get_Preview_BitMap(photo, {1000, 1000})->image.size(), QSize(400, 300));
}

TEST_F(ImageFile, FourColourAndOddlySampledFilesAreShown)
{
    const QByteArray inks = QByteArray("\xFF\x00\x80\xE0", 4).repeated(64);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    const tjhandle encoder = tjInitCompress();
    tjCompress2(encoder, reinterpret_cast<const uchar*>(inks.data()), 8, 0, 8, TJPF_CMYK, &bytes, &size, TJSAMP_444,
                100, 0);
    folder.write(u"a.jpg"_s, QByteArray(reinterpret_cast<char*>(bytes), qsizetype(size)));
    tjFree(bytes);
    tjDestroy(encoder);
    const Picture printed = Decode_BitMap(photo).value();
    EXPECT_TRUE(printed.lossIfReplaced.contains(u"CMYK"));
    const QRgb pixel = printed.image.pixel(4, 4);
    EXPECT_NEAR(qRed(pixel), 0xE0, 2);
    EXPECT_EQ(qGreen(pixel), 0);
    EXPECT_NEAR(qBlue(pixel), 0x61, 2);

    ASSERT_TRUE(rig::quarters({96, 64}).save(folder / u"a.ppm"_s));
    folder.write(u"a.jpg"_s, rig::run(u"cjpeg"_s, {u"-sample"_s, u"3x2"_s, folder / u"a.ppm"_s}));
    EXPECT_EQ(cornersOf(Decode_BitMap(photo).value().image), u"RGBW");
}

TEST_F(ImageFile, ACutOffPhotoIsShownAsDamagedAndIsNotTurned)
{
    rig::makePhoto(photo, {200, 200});
    QByteArray whole = folder.read(u"a.jpg"_s);
    whole.insert(whole.size() - 2, QByteArray(20, '\0')); // as some cameras pad it
    folder.write(u"a.jpg"_s, whole);
    EXPECT_FALSE(Decode_BitMap(photo).value().damaged);
    EXPECT_TRUE(Jpeg_Loseless_Rotate_Make(photo, result, Angle::Right));

    const QByteArray half = whole.left(whole.size() / 2);
    folder.write(u"a.jpg"_s, half);
    EXPECT_TRUE(Decode_BitMap(photo).value().damaged);
    EXPECT_FALSE(Jpeg_Loseless_Rotate_Make(photo, photo, Angle::Right));
    EXPECT_EQ(folder.read(u"a.jpg"_s), half);
}

TEST_F(ImageFile, ADrawingUnderTheNameOfAPhotoIsRefused)
{
    folder.write(u"a.png"_s, R"(<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>)");
    EXPECT_FALSE(Decode_BitMap(folder / u"a.png"_s, {}, &reason));
    EXPECT_EQ(reason, u"Unknown image format");
}

#ifdef Q_OS_UNIX
TEST_F(ImageFile, AFullDiskLeavesThePhotoAsItWas)
{
    rig::makePhoto(photo, {400, 300});
    const QByteArray before = folder.read(u"a.jpg"_s);
    {
        const FullDisk full(1000);
        if (Jpeg_Loseless_Rotate_Make(photo, photo, Angle::Half)
            || Encode_Bitmap(photo, rig::quarters({400, 300}), photo))
            reason = u"success was reported"_s;
    }
    EXPECT_EQ(reason, u"");
    EXPECT_EQ(folder.read(u"a.jpg"_s), before);
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList{u"a.jpg"_s});
}
#endif

TEST_F(ImageFile, AGifKeepsFewColoursExactlyAndComesCloseToMany)
{
    const QString gif = folder / u"a.gif"_s;
    QImage few(16, 16, QImage::Format_ARGB32);
    for (int i = 0; i < 256; ++i)
        few.setPixel(i % 16, i / 16, qRgb(i, i * 7 % 256, 255 - i / 2));
    ASSERT_TRUE(Encode_Bitmap(gif, few));
    EXPECT_TRUE(QImage(gif).convertToFormat(few.format()) == few);

    QImage many(256, 256, QImage::Format_ARGB32);
    for (int i = 0; i < 256 * 256; ++i)
        many.setPixel(i % 256, i / 256, i < 9000 ? 0xFFFFFFFF : qRgb(i % 256, i / 256, 250));
    many.setPixel(0, 0, 0);
    ASSERT_TRUE(Encode_Bitmap(gif, many));
    const QImage read(gif);
    EXPECT_EQ(qAlpha(read.pixel(0, 0)), 0);
    EXPECT_EQ(read.pixel(1, 0), 0xFFFFFFFF);
    int worst = 0;
    for (int i = 1; i < 256 * 256; ++i)
        worst = std::max(worst, std::abs(qRed(read.pixel(i % 256, i / 256)) - qRed(many.pixel(i % 256, i / 256))));
    EXPECT_LE(worst, 20);
}

} // namespace
} // namespace galvina
