#include "apps/galvina/jpeg/picture_index.h"

#include <QtEndian>

#include <algorithm>

namespace galvina::jpeg {
namespace {

constexpr QByteArrayView signature("MPF\0", 4);
constexpr quint16 pictureListTag = 0xB002;

bool isIndex(const Segment& segment)
{
    return segment.marker == APP2 && segment.data.startsWith(signature);
}

qint64 bytesFromIndexOn(const Segments& segments)
{
    qint64 bytes = 0;
    for (auto segment = std::ranges::find_if(segments, isIndex); segment != segments.end(); ++segment)
        bytes += 4 + segment->data.size();
    return bytes;
}

// Behind the signature stands one TIFF directory. Its list has 16 bytes for each picture: kind, size, place, relatives.
void movePictures(QByteArray& data, qint64 by)
{
    char* const tiff = data.data() + signature.size();
    const qint64 size = data.size() - signature.size();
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
        if (const qint64 place = number(picture + 8); place != 0) { // 0 = the photo itself
            const auto moved = quint32(place + by);
            bigEndian ? qToBigEndian(moved, tiff + picture + 8) : qToLittleEndian(moved, tiff + picture + 8);
        }
    }
}

} // namespace

void keepPictureIndexTrue(const Segments& before, Segments& after)
{
    if (const auto index = std::ranges::find_if(after, isIndex); index != after.end())
        movePictures(index->data, bytesFromIndexOn(after) - bytesFromIndexOn(before));
}

} // namespace galvina::jpeg
