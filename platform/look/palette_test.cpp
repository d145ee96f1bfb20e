#include "platform/look/palette.h"

#include <gtest/gtest.h>

using namespace windows;

TEST(Palette, EveryPairOfTextAndGroundCanBeRead)
{
    for (int ground = -2; ground <= 15; ++ground) {
        for (int text = -2; text <= 15; ++text)
            EXPECT_GE(contrast(textColour({text, ground}), colour(ground)), 4.5) << text << " on " << ground;
    }
    EXPECT_GE(contrast(textColour({0, toolbarRed}), colour(toolbarRed)), 7);
}

TEST(Palette, ColoursAreToldApart)
{
    // Grounds that carry a meaning side by side in one list.
    for (const int ground : {3, 5, 6, 7}) {
        for (const int other : {-2, 0, 3, 5, 6, 7}) {
            const QColor one = colour(ground);
            const QColor two = colour(other);
            const int distance = std::abs(one.red() - two.red()) + std::abs(one.green() - two.green())
                                 + std::abs(one.blue() - two.blue());
            EXPECT_TRUE(ground == other || distance > 60) << ground << " beside " << other;
        }
    }
    EXPECT_EQ(colour(rgb(117, 0, 0)), QColor(117, 0, 0));
    EXPECT_EQ(colour(99), colour(0));
}
