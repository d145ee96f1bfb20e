#include "apps/galvina/colours/adjustments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

namespace galvina {
namespace {

struct Hsl {
    int hue, saturation, lightness;
};

struct Cmyk {
    int cyan, magenta, yellow, black;
};

int limited(int value)
{
    return std::clamp(value, 0, 255);
}

template <class Change>
void changePixels(QImage& image, Change change)
{
    Q_ASSERT(image.isNull() || image.depth() == 32);
    constexpr QRgb alpha = 0xFF000000;
    auto* pixels = reinterpret_cast<QRgb*>(image.bits()); // lines of 32-bit pixels have no gaps between them
    for (QRgb& pixel : std::span(pixels, pixels ? size_t(image.width()) * size_t(image.height()) : 0))
        pixel = (pixel & alpha) | (change(pixel) & ~alpha);
}

// The curve takes and gives a tone from 0 to 1.
template <class Curve>
void applyCurve(QImage& image, Curve curve)
{
    std::array<int, 256> table{};
    for (int i = 0; i < 256; ++i)
        table[i] = int(std::lrint(std::clamp(curve(float(i) / 255), 0.0F, 1.0F) * 255));
    changePixels(image, [&](QRgb old) { return qRgb(table[qRed(old)], table[qGreen(old)], table[qBlue(old)]); });
}

Hsl RGBtoHSL(QRgb colour)
{
    const int red = qRed(colour), green = qGreen(colour), blue = qBlue(colour);
    const int most = std::max(red, std::max(green, blue));
    const int least = std::min(red, std::min(green, blue));
    const int lightness = (most + least) / 2;
    if (most == least)
        return {0, 0, lightness};
    const int span = (most - least) * 255;
    const int saturation = span / (lightness <= 127 ? most + least : 510 - most - least);
    const auto within = [span](int difference) { return difference * 255 * 255 / (span * 6); };
    const int hue = red == most     ? within(green - blue)
                    : green == most ? 85 + within(blue - red)
                                    : 170 + within(red - green);
    return {(hue < 0 ? hue + 510 : hue) & 255, saturation, lightness};
}

QRgb HSLtoRGB(Hsl colour)
{
    const auto [hue, saturation, lightness] = colour;
    const int most =
        lightness <= 127 ? lightness * (saturation + 256) >> 8 : lightness + saturation - lightness * saturation / 255;
    const int least = 2 * lightness - most;
    const int step = (most - least) * (hue * 6 % 256) >> 8;
    const int rising = least + step;
    const int falling = most - step;
    switch (hue * 6 / 256) {
    case 0: return qRgb(most, rising, least);
    case 1: return qRgb(falling, most, least);
    case 2: return qRgb(least, most, rising);
    case 3: return qRgb(least, falling, most);
    case 4: return qRgb(rising, least, most);
    default: return qRgb(most, least, falling);
    }
}

Cmyk RGBTOCMYK(QRgb colour)
{
    const int most = std::max(qRed(colour), std::max(qGreen(colour), qBlue(colour)));
    return {most - qRed(colour), most - qGreen(colour), most - qBlue(colour), 255 - most};
}

QRgb CMYKToRGB(Cmyk colour)
{
    const auto left = [&](int ink) { return limited(255 - ink - colour.black); };
    return qRgb(left(colour.cyan), left(colour.magenta), left(colour.yellow));
}

} // namespace

void contrast(QImage& image, double change)
{
    applyCurve(image, [factor = float(change + 1)](float tone) { return factor * (tone - 0.5F) + 0.5F; });
}

void brightness(QImage& image, double change)
{
    applyCurve(image, [change](float tone) { return tone + float(change); });
}

void gammaCurve(QImage& image, double gamma)
{
    applyCurve(image, [power = float(std::clamp(gamma, 0.0, 5.0))](float tone) { return std::pow(tone, power); });
}

void Effect_IncDecRGB(QImage& image, int red, int green, int blue)
{
    changePixels(image, [=](QRgb old) {
        return qRgb(limited(qRed(old) + red), limited(qGreen(old) + green), limited(qBlue(old) + blue));
    });
}

void Effect_IncDecHSL(QImage& image, int hue, int saturation, int lightness)
{
    changePixels(image, [=](QRgb pixel) {
        const Hsl old = RGBtoHSL(pixel);
        return HSLtoRGB(
            {(old.hue + hue) & 255, limited(old.saturation + saturation), limited(old.lightness + lightness)});
    });
}

void Effect_IncDecCMYK(QImage& image, int cyan, int magenta, int yellow, int black)
{
    changePixels(image, [=](QRgb pixel) {
        const Cmyk old = RGBTOCMYK(pixel);
        return CMYKToRGB({limited(old.cyan + cyan), limited(old.magenta + magenta), limited(old.yellow + yellow),
                          limited(old.black + black)});
    });
}

} // namespace galvina
