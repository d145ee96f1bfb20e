#include "apps/galvina/images/png_tags.h"

#include <QBuffer>
#include <QtEndian>

#include <algorithm>
#include <functional>
#include <optional>

namespace galvina::png {
namespace {

constexpr QByteArrayView signature = "\x89PNG\r\n\x1A\n";
constexpr qint64 colourTypeAt = 17; // in the first chunk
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

bool isTag(const QByteArray& type)
{
    constexpr const char* types[] = {"tEXt", "zTXt", "iTXt", "eXIf", "iCCP", "sRGB", "gAMA", "cHRM"};
    return std::ranges::any_of(types, [&](const char* one) { return type == one; });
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
    QByteArray tags;
    std::optional<char> colours;
    forEachChunk(source, [&](const QByteArray& type, const auto& bytes) {
        if (type == "IHDR")
            colours = bytes().mid(colourTypeAt, 1).append('\0').front();
        else if (isTag(type) && (type != "iCCP" || colours.value_or(0) & colourFlag))
            tags += bytes(); // but the profile of a grey picture does not describe the new pixels
        return true;
    });
    if (!colours)
        return encoded;

    QByteArray head = signature.toByteArray();
    QByteArray picture;
    QBuffer written;
    written.setData(encoded);
    written.open(QIODevice::ReadOnly);
    forEachChunk(written, [&](const QByteArray& type, const auto& bytes) {
        if (!isTag(type))
            (type == "IHDR" ? head : picture) += bytes();
        return true;
    });
    return head + tags + picture;
}

} // namespace galvina::png
