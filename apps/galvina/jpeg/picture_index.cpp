#include "apps/galvina/jpeg/picture_index.h"

#include <QtEndian>

#include <algorithm>
#include <numeric>

namespace galvina::jpeg {
namespace {

constexpr qsizetype signatureSize = 4;
constexpr quint16 pictureListTag = 0xB002;

qint64 bytesFrom(Segments::const_iterator first, const Segments& segments)
{
    return std::accumulate(first, segments.end(), qint64(0),
                           [](qint64 bytes, const Segment& segment) { return bytes + 4 + segment.data.size(); });
}

qint64 bytesFromIndexOn(const Segments& segments)
{
    return bytesFrom(std::ranges::find_if(segments, &Segment::isPictureIndex), segments);
}

// Behind the signature stands one TIFF directory. Its list has 16 bytes for each picture: kind, size, place, relatives.
void movePictures(QByteArray& data, qint64 by, qint64 growth)
{
    char* const tiff = data.data() + signatureSize;
    const qint64 size = data.size() - signatureSize;
    if (size < 8)
        return;
    const bool bigEndian = tiff[0] == 'M';
    const auto word = [&](qint64 at) -> qint64 {
        return bigEndian ? qFromBigEndian<quint16>(tiff + at) : qFromLittleEndian<quint16>(tiff + at);
    };
    const auto number = [&](qint64 at) {
        return word(at + (bigEndian ? 0 : 2)) << 16 | word(at + (bigEndian ? 2 : 0));
    };

    const qint64 directory = number(4);
    if (directory + 2 > size)
        return;
    const qint64 directoryEnd = std::min(size, directory + 2 + 12 * word(directory));
    qint64 entry = directory + 2;
    while (entry + 12 <= directoryEnd && word(entry) != pictureListTag)
        entry += 12;
    if (entry + 12 > directoryEnd)
        return;
    const qint64 listEnd = std::min(size, number(entry + 8) + number(entry + 4));
    for (qint64 picture = number(entry + 8); picture + 16 <= listEnd; picture += 16) {
        const bool isPhotoItself = number(picture + 8) == 0;
        const qint64 at = picture + (isPhotoItself ? 4 : 8);
        const auto value = quint32(number(at) + (isPhotoItself ? growth : by));
        bigEndian ? qToBigEndian(value, tiff + at) : qToLittleEndian(value, tiff + at);
    }
}

} // namespace

void keepPictureIndexTrue(const Segments& before, Segments& after)
{
    if (const auto index = std::ranges::find_if(after, &Segment::isPictureIndex); index != after.end())
        movePictures(index->data, bytesFromIndexOn(after) - bytesFromIndexOn(before),
                     bytesFrom(after.begin(), after) - bytesFrom(before.begin(), before));
}

} // namespace galvina::jpeg
