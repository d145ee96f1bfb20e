#include "apps/galvina/images/gif_writer.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

#include <gif_lib.h>

namespace galvina {
namespace {

constexpr int paletteSize = 256;

bool isTransparent(QRgb pixel)
{
    return qAlpha(pixel) < 128;
}

int channel(QRgb colour, int which)
{
    return int(colour >> (8 * which) & 0xFF);
}

std::span<const QRgb> pixelsOf(const QImage& image)
{
    return {reinterpret_cast<const QRgb*>(image.constBits()), size_t(image.width()) * size_t(image.height())};
}

struct Colour {
    QRgb rgb;
    qint64 count;
};

// Some of the picture's colours, which share one place of the palette.
struct Box {
    std::span<Colour> colours;
    qint64 pixels = 0;
    int longestChannel = 0;
    qint64 urgency = 0; // of being split; 0 = a single colour

    explicit Box(std::span<Colour> of) : colours(of)
    {
        for (const Colour& colour : colours)
            pixels += colour.count;
        for (int which = 0; which < 3; ++which) {
            const auto value = [which](const Colour& colour) { return channel(colour.rgb, which); };
            const auto [least, most] = std::ranges::minmax(colours, {}, value);
            const qint64 length = value(most) - value(least);
            if (length * length * pixels > urgency) {
                urgency = length * length * pixels;
                longestChannel = which;
            }
        }
    }

    std::pair<Box, Box> halves() const
    {
        std::ranges::sort(colours, {}, [this](const Colour& colour) { return channel(colour.rgb, longestChannel); });
        size_t median = 1;
        for (qint64 below = colours[0].count; median + 1 < colours.size() && below < pixels / 2; ++median)
            below += colours[median].count;
        return {Box(colours.first(median)), Box(colours.subspan(median))};
    }

    // A colour that outweighs all others of its box stays exact: white paper must not turn grey.
    GifColorType shown() const
    {
        const Colour& commonest = *std::ranges::max_element(colours, {}, &Colour::count);
        const auto mean = [&](int which) {
            if (commonest.count * 2 > pixels)
                return GifByteType(channel(commonest.rgb, which));
            qint64 sum = 0;
            for (const Colour& colour : colours)
                sum += channel(colour.rgb, which) * colour.count;
            return GifByteType((sum + pixels / 2) / pixels);
        };
        return {mean(2), mean(1), mean(0)};
    }
};

struct Indexed {
    std::array<GifColorType, paletteSize> palette = {};
    std::vector<GifPixelType> pixels;
    bool lastIsTransparent = false;
};

Indexed indexed(const QImage& image)
{
    Indexed result;
    std::vector<quint32> byColour(RGB_MASK + 1); // first how often it occurs, later its place in the palette
    std::vector<Colour> colours;
    for (const QRgb pixel : pixelsOf(image)) {
        if (isTransparent(pixel))
            result.lastIsTransparent = true;
        else if (byColour[pixel & RGB_MASK]++ == 0)
            colours.push_back({pixel & RGB_MASK, 0});
    }
    for (Colour& colour : colours)
        colour.count = byColour[colour.rgb];

    std::vector<Box> boxes;
    if (!colours.empty())
        boxes.emplace_back(colours);
    while (boxes.size() < std::min(colours.size(), size_t(paletteSize - result.lastIsTransparent))) {
        Box& widest = *std::ranges::max_element(boxes, {}, &Box::urgency);
        const auto [lower, upper] = widest.halves();
        widest = lower;
        boxes.push_back(upper);
    }
    for (size_t place = 0; place < boxes.size(); ++place) {
        result.palette[place] = boxes[place].shown();
        for (const Colour& colour : boxes[place].colours)
            byColour[colour.rgb] = quint32(place);
    }
    for (const QRgb pixel : pixelsOf(image))
        result.pixels.push_back(GifPixelType(isTransparent(pixel) ? paletteSize - 1 : byColour[pixel & RGB_MASK]));
    return result;
}

int append(GifFileType* gif, const GifByteType* bytes, int size)
{
    static_cast<QByteArray*>(gif->UserData)->append(reinterpret_cast<const char*>(bytes), size);
    return size;
}

bool put(GifFileType* gif, Indexed picture, QSize size)
{
    const ColorMapObject palette{paletteSize, 8, false, picture.palette.data()};
    const GifByteType transparency[] = {1, 0, 0, paletteSize - 1};
    EGifSetGifVersion(gif, true);
    return EGifPutScreenDesc(gif, size.width(), size.height(), 8, 0, &palette)
           && (!picture.lastIsTransparent || EGifPutExtension(gif, GRAPHICS_EXT_FUNC_CODE, 4, transparency))
           && EGifPutImageDesc(gif, 0, 0, size.width(), size.height(), false, nullptr)
           && EGifPutLine(gif, picture.pixels.data(), int(picture.pixels.size()));
}

} // namespace

std::optional<QByteArray> encodeGif(const QImage& image)
{
    const QImage pixels = image.convertToFormat(QImage::Format_ARGB32).copy(); // a copy has no gaps between its rows
    if (pixels.isNull() || std::max(pixels.width(), pixels.height()) > 0xFFFF)
        return std::nullopt;
    Indexed picture = indexed(pixels);
    QByteArray bytes;
    int error = 0;
    GifFileType* gif = EGifOpen(&bytes, append, &error);
    if (!gif)
        return std::nullopt;
    const bool written = put(gif, std::move(picture), pixels.size());
    return EGifCloseFile(gif, &error) && written ? std::optional(bytes) : std::nullopt;
}

} // namespace galvina
