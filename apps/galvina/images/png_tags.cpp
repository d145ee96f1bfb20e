#include "apps/galvina/images/png_tags.h"

#include <QBuffer>
#include <QtEndian>

#include <algorithm>
#include <functional>

namespace galvina::png {
namespace {

constexpr QByteArrayView signature = "\x89PNG\r\n\x1A\n";
constexpr qint64 colourTypeAt = 9; // in the data of the head
constexpr char colourFlag = 2;

// Visits the chunks from the device's place on until one is refused. Each comes whole, with its length, type and
// checksum, and is read only when it is asked for.
using Visit = std::function<bool(const QByteArray& type, const std::function<QByteArray()>& bytes)>;
void forEachChunk(QIODevice& file, const Visit& visit)
{
    if (file.read(signature.size()) != signature)
        return;
    while (true) {
        const qint64 start = file.pos();
        const QByteArray head = file.peek(8);
        if (head.size() < 8)
            return;
        const qint64 size = 12 + qint64(qFromBigEndian<quint32>(head.data()));
        if (start + size > file.size() || !visit(head.sliced(4), [&] { return file.read(size); })
            || !file.seek(start + size))
            return;
    }
}

bool isOneOf(const QByteArray& type, std::initializer_list<const char*> types)
{
    return std::ranges::any_of(types, [&](const char* one) { return type == one; });
}

bool isTag(const QByteArray& type)
{
    return isOneOf(type, {"tEXt", "zTXt", "iTXt", "eXIf"});
}

} // namespace

bool isAnimated(QIODevice& file)
{
    bool animated = false;
    forEachChunk(file, [&](const QByteArray& type, const auto&) {
        animated = type == "acTL";
        return !animated && type != "IDAT";
    });
    return animated;
}

QByteArray withTagsOf(QIODevice& source, const QByteArray& encoded)
{
    QByteArray head = signature.toByteArray();
    QByteArray picture;
    bool hasColours = false; // those that Qt has understood
    QBuffer written;
    written.setData(encoded);
    written.open(QIODevice::ReadOnly);
    forEachChunk(written, [&](const QByteArray& type, const auto& bytes) {
        hasColours = hasColours || isOneOf(type, {"iCCP", "sRGB", "gAMA"});
        if (!isTag(type))
            (type == "IHDR" ? head : picture) += bytes();
        return true;
    });

    bool isGrey = false; // the profile of a grey picture does not describe the new pixels
    forEachChunk(source, [&](const QByteArray& type, const auto& bytes) {
        if (type == "IHDR")
            isGrey = !(bytes()[8 + colourTypeAt] & colourFlag);
        else if (isTag(type) || (type == "iCCP" && !isGrey && !hasColours))
            head += bytes();
        return true;
    });
    return head + picture;
}

} // namespace galvina::png
