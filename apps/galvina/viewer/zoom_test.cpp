#include "apps/galvina/viewer/zoom.h"

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(Zoom, FitsLargePicturesAndStaysWithinItsLimits)
{
    const QSize view(1007, 607);
    EXPECT_EQ(defaultScale({1006, 606}, view), 1);
    EXPECT_EQ(defaultScale({4000, 3000}, view), 0.2);
    EXPECT_EQ(defaultScale({4000, 300}, view), 0.25);
    EXPECT_EQ(defaultScale({4000, 3000}, {5, 5}), smallestScale);

    EXPECT_EQ(zoomed(Zoom::FitImage, 1, {100, 100}, view), 6);
    EXPECT_EQ(zoomed(Zoom::FitImage, 1, {4800, 3600}, view), 0.16); // 17 % would be 612 pixels high
    EXPECT_EQ(zoomed(Zoom::FitWidth, 1, {4000, 3000}, view), 0.25);
    EXPECT_EQ(zoomed(Zoom::FitHeight, 1, {4000, 300}, view), 2);
    EXPECT_EQ(zoomed(Zoom::In, 0.163, {4000, 3000}, view), 0.26);
    EXPECT_EQ(zoomed(Zoom::Out, 0.06, {4000, 3000}, view), smallestScale);

    EXPECT_EQ(draggedScale(0.5, 100), 1.5);
    EXPECT_EQ(draggedScale(0.5, -100), 0.01);
    EXPECT_EQ(draggedScale(59, 900), 60);
}

} // namespace
} // namespace galvina
