#include "platform/look/palette.h"

#include <array>
#include <cmath>

namespace windows {

namespace {

constexpr std::array<QRgb, 18> palette{
    0xffffffff, // -2 white
    0xff111827, // -1 black
    0xfff3f5f8, //  0 window background
    0xff1d5fd1, //  1 blue
    0xffd92d2d, //  2 red
    0xffd6246e, //  3 pink, a warning
    0xff2f9e58, //  4 green
    0xffaee7ee, //  5 cyan
    0xffffe48a, //  6 yellow
    0xffc9ced6, //  7 neutral grey
    0xff5b6678, //  8 dark grey
    0xff1e3a76, //  9 dark blue
    0xff8c1420, // 10 dark red
    0xff8f1f5c, // 11 dark pink
    0xff1f6b43, // 12 dark green
    0xff14656f, // 13 dark cyan
    0xff7a4a21, // 14 brown
    0xffe4e8ee, // 15 pale grey
};

double light(const QColor& colour)
{
    const auto part = [](double value) {
        return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * part(colour.redF()) + 0.7152 * part(colour.greenF()) + 0.0722 * part(colour.blueF());
}

} // namespace

QColor colour(int number)
{
    if (number & 0x1000000 && number > 0)
        return QColor::fromRgb(QRgb(number));
    const int place = number + 2;
    return QColor::fromRgb(palette[place >= 0 && place < int(palette.size()) ? size_t(place) : 2]);
}

double contrast(const QColor& one, const QColor& other)
{
    const double first = light(one) + 0.05;
    const double second = light(other) + 0.05;
    return first > second ? first / second : second / first;
}

QColor mixed(const QColor& from, const QColor& to, double share)
{
    const auto part = [share](int one, int other) { return int(std::lround(one + (other - one) * share)); };
    return {part(from.red(), to.red()), part(from.green(), to.green()), part(from.blue(), to.blue())};
}

QColor readable(const QColor& text, const QColor& ground)
{
    constexpr double enough = 4.5;
    const QColor dark = colour(black);
    const QColor end = contrast(dark, ground) > contrast(colour(white), ground) ? dark : colour(white);
    QColor result = text;
    for (int step = 1; step <= 10 && contrast(result, ground) < enough; ++step)
        result = mixed(text, end, step / 10.0);
    return result;
}

QColor textColour(Colours colours)
{
    const QColor ground = colour(colours.ground);
    if (colours.text == readableText)
        return contrast(colour(black), ground) > contrast(colour(white), ground) ? colour(black) : colour(white);
    return readable(colour(colours.text), ground);
}

} // namespace windows
