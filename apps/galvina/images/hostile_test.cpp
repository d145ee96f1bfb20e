// Photos with random damage. FUZZ_ROUNDS asks for a longer run, best under the sanitizers.
#include "apps/galvina/images/jpeg_codec.h"
#include "apps/galvina/images/photos_for_tests.h"
#include "apps/galvina/jpeg/jpeg_tags.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <random>

#include <gtest/gtest.h>

namespace galvina {
namespace {

QByteArray damaged(QByteArray bytes, std::mt19937& random)
{
    const QByteArray extremes[] = {"\xFF\xFF\xFF\xFF", "\x7F\xFF\xFF\xFF", QByteArray(4, '\0'), "\x80\x04", "\x1C\x02"};
    for (int faults = 1 + random() % 4; faults > 0 && !bytes.isEmpty(); --faults) {
        const qsizetype at = random() % bytes.size();
        const QByteArray& extreme = extremes[random() % std::size(extremes)];
        switch (random() % 16) {
        case 0: bytes.truncate(at); break;
        case 1: bytes.remove(at, random() % 8); break;
        case 2:
        case 3:
        case 4: bytes.replace(at, extreme.size(), extreme); break;
        default: bytes[at] = char(random() % 2 ? random() : random() % 14);
        }
    }
    return bytes;
}

TEST(HostilePhotos, AreRefusedOrTakeATagWithoutLosingAnother)
{
    const TemporaryFolder folder;
    std::vector<QByteArray> photos;
    for (const QString& order : {u"II"_s, u"MM"_s}) {
        rig::makePhoto(folder / u"a.jpg"_s, {32, 16},
                       {u"-ExifByteOrder="_s + order, u"-Make=Nadir"_s, u"-AllDates=2008:06:05 14:03:09"_s,
                        u"-Orientation#=6"_s, u"-ExposureTime=1/250"_s, u"-ApertureValue=2.8"_s, u"-EXIF:Flash#=25"_s,
                        u"-EXIF:Contrast#=1"_s, u"-ExifImageWidth=32"_s, u"-IPTC:Keywords=sea"_s,
                        u"-IPTC:Keywords=sun"_s, u"-IPTC:City=Nis"_s, u"-IPTC:ObjectName=Kej"_s, u"-Comment=mine"_s});
        photos.push_back(folder.read(u"a.jpg"_s));
    }
    const int rounds = std::max(5000, qEnvironmentVariableIntValue("FUZZ_ROUNDS"));
    std::mt19937 random(1);
    int saved = 0;
    for (int round = 0; round < rounds; ++round) {
        const auto file = jpeg::File::parse(damaged(photos[round % 2], random));
        if (!file)
            continue;
        if (const QSize size = jpeg::frameOf(file->segments).size;
            round % 5 == 0 && size.width() < 500 && size.height() < 500) {
            jpeg::decode(*file, 1 << round % 4, nullptr);
            jpeg::Transform(*file, Angle::Right, nullptr);
        }
        jpeg::withTagsOf(file->segments, jpeg::File::parse(photos[0])->segments);

        TTagInfo wanted = jpeg::photoInfo(file->segments).tags;
        wanted.City = round % 3 ? u"Čačak"_s : u"Чачак"_s;
        const auto segments = jpeg::withTags(file->segments, wanted);
        if (!segments)
            continue;
        const auto again = jpeg::File::parse(jpeg::File{*segments, file->rest}.bytes());
        ASSERT_TRUE(again && again->rest == file->rest && jpeg::photoInfo(again->segments).tags == wanted) << round;
        wanted.Date = {2012, 11, 7};
        EXPECT_TRUE(jpeg::withTags(*segments, wanted)) << round;
        ++saved;
    }
    EXPECT_GT(saved, rounds / 4);
    EXPECT_LT(saved, rounds);
}

TEST(HostilePhotos, AFewBytesCannotClaimAGigabyte)
{
    jpeg::File file = jpeg::encode(rig::quarters({16, 16}), nullptr).value();
    std::ranges::find(file.segments, jpeg::SOF0, &jpeg::Segment::marker)->data.replace(1, 4, "\x3F\xFF\x3F\xFF");
    EXPECT_FALSE(jpeg::decode(file, 1, nullptr));
}

} // namespace
} // namespace galvina
