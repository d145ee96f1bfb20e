#include "apps/vodevad/main_window/places.h"

#include <gtest/gtest.h>

using namespace main_window;

TEST(Places, FillTheWindowOfEverySize)
{
    const Places small = placesFor(1024, 768);
    EXPECT_NEAR(small.date.left(), 32.2, 0.01);
    EXPECT_NEAR(small.date.width(), 140.4, 0.01);
    EXPECT_NEAR(small.firm.left(), 172.6, 0.01);
    EXPECT_NEAR(small.year.left(), 773.2, 0.01);
    EXPECT_EQ(small.year.top(), 676);
    EXPECT_EQ(small.tools[7].left(), 305);
    EXPECT_EQ(small.period, QRectF(348, 634, 424, 38));
    EXPECT_EQ(small.disk.right(), 858);
    EXPECT_EQ(small.maker, QRectF(859, 632, 156, 88));
    EXPECT_EQ(small.strip.top(), 550);

    const Places large = placesFor(1920, 1040);
    EXPECT_EQ(large.period.width(), 1320);
    EXPECT_NEAR(large.firm.width(), 1227.8, 0.01);
    EXPECT_EQ(large.bar.top(), 904);
    EXPECT_EQ(large.title({681, 483}), QRectF(619.5, 178.5, 681, 483)) << "its own size, above the lowest 200 pixels";

    // A screen of 1024 x 768, less frame, title and menu: the picture gives way to what stands around it.
    const Places least = placesFor(1016, 754);
    const QRectF title = least.title({681, 483});
    for (const QRectF& other : {least.cyrillic, least.strip, least.columnButtons[0]})
        EXPECT_FALSE(title.intersects(other));
    EXPECT_GT(title.width(), 600);
    EXPECT_LT(least.columnButtons[3].bottom(), least.strip.top());
    EXPECT_EQ(least.columnButtons[3], QRectF(21, 400, 98, 100));

    // A wide screen at 150 %, with a task bar
    const Places flat = placesFor(1272, 666);
    EXPECT_LT(flat.columnButtons[3].bottom(), flat.strip.top());
    EXPECT_LT(flat.columnButtons[2].bottom(), flat.columnButtons[3].top());
}
