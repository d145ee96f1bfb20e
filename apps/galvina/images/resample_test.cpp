#include "apps/galvina/images/resample.h"

#include <gtest/gtest.h>

namespace galvina {
namespace {

using enum Filter;

QImage greys(const std::vector<int>& values)
{
    QImage image(int(values.size()), 1, QImage::Format_RGB32);
    for (int x = 0; x < image.width(); ++x)
        image.setPixel(x, 0, qRgb(values[x], values[x], values[x]));
    return image;
}

TEST(Resample, EachFilterGivesAnEdgeItsOwnShapeInBothDirections)
{
    // The three pixels before the middle of the step 100 | 200, enlarged twice; computed from the kernels' formulas.
    const std::pair<Filter, std::vector<int>> cases[] = {
        {Nearest, {100, 100, 100}}, {Draft, {100, 100, 100}}, {Linear, {100, 100, 125}}, {Cosine, {100, 100, 115}},
        {Spline, {100, 107, 132}},  {Lanczos, {94, 90, 121}}, {Mitchell, {99, 98, 124}}};
    const QImage step = greys({100, 100, 100, 100, 200, 200, 200, 200});
    const QTransform transposed(0, 1, 1, 0, 0, 0);
    for (const auto& [filter, expected] : cases) {
        const QImage across = resampled(step, {16, 1}, filter);
        const QImage down = resampled(step.transformed(transposed), {1, 16}, filter);
        for (int i = 0; i < 3; ++i) {
            EXPECT_NEAR(qRed(across.pixel(5 + i, 0)), expected[i], 1) << int(filter) << " at " << i;
            EXPECT_EQ(down.pixel(0, 5 + i), across.pixel(5 + i, 0));
        }
    }
}

TEST(Resample, ShrinkingAveragesAndAPlainColourStays)
{
    EXPECT_TRUE(resampled(greys({0, 30, 90, 200, 200, 50}), {2, 1}, Draft) == greys({40, 150}));
    EXPECT_TRUE(resampled(greys({0, 30, 90, 200, 210, 50}), {2, 1}, Nearest) == greys({30, 210}));
    QImage plain(37, 23, QImage::Format_RGB32);
    plain.fill(0xFFFF017F);
    for (const Filter filter : {Nearest, Draft, Linear, Cosine, Spline, Lanczos, Mitchell}) {
        for (const QSize size : {QSize(1, 1), QSize(36, 5), QSize(74, 100)})
            EXPECT_TRUE(resampled(plain, size, filter) == plain.scaled(size)) << int(filter);
    }
    EXPECT_TRUE(resampled(plain, {60'000, 60'000}, Linear).isNull());
}

TEST(Resample, TheColourOfATransparentPixelDoesNotShow)
{
    QImage image(2, 1, QImage::Format_ARGB32);
    image.setPixel(0, 0, 0xFFFF0000);
    image.setPixel(1, 0, 0x0000FF00);
    EXPECT_EQ(resampled(image, {1, 1}, Linear).pixel(0, 0), 0x80FF0000);
}

} // namespace
} // namespace galvina
