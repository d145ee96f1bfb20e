#include "apps/galvina/jpeg/segments.h"

#include <QBuffer>
#include <QtEndian>

#include <stdexcept>

namespace galvina::jpeg {
namespace {

constexpr quint8 endOfImage = 0xD9;
constexpr quint8 startOfScan = 0xDA;
constexpr QByteArrayView startOfImage = "\xFF\xD8";

// Far more than any camera writes; a file of nothing but tiny segments must not fill the memory.
constexpr size_t mostSegments = 20'000;

bool standsAlone(quint8 marker)
{
    return marker == 0x01 || (marker >= 0xD0 && marker <= 0xD8);
}

int ReadMWord(const char* bytes)
{
    return qFromBigEndian<quint16>(bytes);
}

// Like the decoders, passes over stray bytes between two segments.
std::optional<quint8> nextMarker(QIODevice& device)
{
    bool afterFF = false;
    for (char byte; device.getChar(&byte); afterFF = byte == '\xFF') {
        if (afterFF && byte != '\xFF' && byte != 0)
            return quint8(byte);
    }
    return std::nullopt;
}

} // namespace

bool Segment::isExif() const
{
    return marker == APP1 && data.startsWith(QByteArrayView("Exif\0", 5));
}

bool Segment::isXmp() const
{
    return marker == APP1 && data.startsWith("http://ns.adobe.com/");
}

bool Segment::isExtendedXmp() const
{
    return marker == APP1 && data.startsWith("http://ns.adobe.com/xmp/extension/");
}

bool Segment::isIptc() const
{
    return marker == APP13 && data.startsWith("Photoshop 3.0");
}

bool Segment::isColourProfile() const
{
    return marker == APP2 && data.startsWith("ICC_PROFILE");
}

bool Segment::isPictureIndex() const
{
    return marker == APP2 && data.startsWith(QByteArrayView("MPF\0", 4));
}

Frame frameOf(const Segments& segments)
{
    for (const auto& [marker, data] : segments) {
        const bool isTable = marker == 0xC4 || marker == 0xC8 || marker == 0xCC;
        if (marker >= SOF0 && marker <= 0xCF && !isTable && data.size() >= 6)
            return {marker, {ReadMWord(data.data() + 3), ReadMWord(data.data() + 1)}, quint8(data[5])};
    }
    return {};
}

std::optional<Segments> readHead(QIODevice& device)
{
    if (device.read(2) != startOfImage)
        return std::nullopt;
    Segments segments;
    while (segments.size() < mostSegments) {
        const std::optional<quint8> marker = nextMarker(device);
        if (!marker || marker == endOfImage)
            break;
        if (marker == startOfScan)
            return device.seek(device.pos() - 2) ? std::optional(segments) : std::nullopt;
        if (standsAlone(*marker))
            continue;
        char length[2];
        if (device.read(length, 2) != 2 || ReadMWord(length) < 2)
            break;
        segments.push_back({*marker, device.read(ReadMWord(length) - 2)});
        if (segments.back().data.size() != ReadMWord(length) - 2)
            break;
    }
    return std::nullopt;
}

std::optional<File> File::parse(const QByteArray& bytes)
{
    QBuffer buffer;
    buffer.setData(bytes);
    buffer.open(QIODevice::ReadOnly);
    std::optional<Segments> segments = readHead(buffer);
    if (!segments)
        return std::nullopt;
    return File{std::move(*segments), QByteArrayView(bytes).sliced(buffer.pos()).toByteArray()};
}

QByteArray File::bytes() const
{
    QByteArray result = startOfImage.toByteArray();
    for (const auto& [marker, data] : segments) {
        if (data.size() > Segment::largest)
            throw std::length_error("A JPEG segment is too long");
        const qsizetype length = data.size() + 2;
        result.append('\xFF').append(char(marker)).append(char(length >> 8)).append(char(length)).append(data);
    }
    result.reserve(result.size() + rest.size());
    result.append(rest);
    return result;
}

std::optional<QByteArray> File::trailer() const
{
    qsizetype at = 0;
    while ((at = rest.indexOf('\xFF', at)) >= 0 && at + 1 < rest.size()) {
        const quint8 marker = quint8(rest[at + 1]);
        if (marker == endOfImage)
            return rest.mid(at + 2);
        if (marker == 0 || marker == 0xFF || standsAlone(marker) || at + 4 > rest.size())
            ++at;
        else
            at += 2 + ReadMWord(rest.data() + at + 2);
    }
    return std::nullopt;
}

} // namespace galvina::jpeg
