#include "apps/galvina/colours/adjustments.h"

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(ColourAdjustments, ChangeAPixelAndKeepItsTransparency)
{
    const QRgb brown = qRgb(200, 100, 50);
    const QRgb red = qRgb(255, 0, 0);
    const struct {
        void (*change)(QImage&);
        QRgb before, after;
    } cases[] = {
        {[](QImage& i) { contrast(i, -1); }, brown, qRgb(128, 128, 128)},
        {[](QImage& i) { contrast(i, 0.5); }, brown, qRgb(236, 86, 11)},
        {[](QImage& i) { brightness(i, 0.4); }, brown, qRgb(255, 202, 152)},
        {[](QImage& i) { brightness(i, -1); }, brown, qRgb(0, 0, 0)},
        {[](QImage& i) { gammaCurve(i, 0); }, red, qRgb(255, 255, 255)},
        {[](QImage& i) { gammaCurve(i, 2); }, brown, qRgb(157, 39, 10)},
        {[](QImage& i) { Effect_IncDecRGB(i, 100, -30, -60); }, brown, qRgb(255, 70, 0)},
        {[](QImage& i) { Effect_IncDecHSL(i, 0, 0, 0); }, red, qRgb(253, 1, 1)},
        {[](QImage& i) { Effect_IncDecHSL(i, 0, 0, 0); }, qRgb(128, 128, 128), qRgb(128, 128, 128)},
        {[](QImage& i) { Effect_IncDecHSL(i, -128, 0, 0); }, red, qRgb(1, 253, 253)},
        {[](QImage& i) { Effect_IncDecHSL(i, 0, -255, 0); }, brown, qRgb(125, 125, 125)},
        {[](QImage& i) { Effect_IncDecHSL(i, 0, 0, 255); }, brown, qRgb(255, 255, 255)},
        {[](QImage& i) { Effect_IncDecCMYK(i, 10, -20, 30, 5); }, brown, qRgb(185, 115, 15)},
        {[](QImage& i) { Effect_IncDecCMYK(i, 0, 0, 0, 255); }, brown, qRgb(0, 0, 0)},
    };
    for (int number = 1; const auto& [change, before, after] : cases) {
        constexpr QRgb halfClear = 0x80FFFFFF;
        QImage image(3, 2, QImage::Format_ARGB32);
        image.fill(before & halfClear);
        change(image);
        EXPECT_EQ(image.pixel(2, 1), after & halfClear) << "case " << number;
        ++number;
    }
}

TEST(ColourAdjustments, SlidersAtRestKeepEveryColour)
{
    QImage colours(256, 52 * 52, QImage::Format_RGB32);
    for (int y = 0; y < colours.height(); ++y) {
        for (int x = 0; x < colours.width(); ++x)
            colours.setPixel(x, y, qRgb(x, y / 52 * 5, y % 52 * 5));
    }
    QImage image = colours;
    contrast(image, 0);
    brightness(image, 0);
    gammaCurve(image, 1);
    Effect_IncDecCMYK(image, 0, 0, 0, 0);
    EXPECT_TRUE(image == colours);

    // A hue of one byte cannot be exact; a wrong sector or an overflow would be far off.
    Effect_IncDecHSL(image, 0, 0, 0);
    int worst = 0;
    for (qsizetype i = 0; i < image.sizeInBytes(); ++i)
        worst = std::max(worst, std::abs(image.constBits()[i] - colours.constBits()[i]));
    EXPECT_LE(worst, 20);
}

} // namespace
} // namespace galvina
