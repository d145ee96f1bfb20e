#include "platform/boxes/alert_layout.h"

#include <gtest/gtest.h>

using namespace boxes;

namespace {

// A caption of 10 letters, 60 x 13: buttons of 90 x 26, 9 pixels apart.
const AlertParts usual{.lines = {{300, 15}, {100, 15}},
                       .buttons = 2,
                       .caption = {60, 13},
                       .captionLength = 10,
                       .picture = {},
                       .screen = {1000, 700}};

TEST(AlertLayout, WithoutAPictureEverythingStandsInTheMiddle)
{
    const AlertLayout layout = layOutAlert(usual);
    EXPECT_EQ(layout.window, QSize(320, 34 + 62));
    EXPECT_EQ(layout.view, QRect(10, 4, 300, 34));
    EXPECT_EQ(layout.lines[1], QRect(100, 17, 100, 15));
    EXPECT_EQ(layout.buttons[0], QRect(65, 57, 90, 26));
    EXPECT_EQ(layout.buttons[1], QRect(164, 57, 90, 26));
}

TEST(AlertLayout, BesideAPictureTheLinesStandAtTheLeftAndTheButtonsBelowThem)
{
    AlertParts parts = usual;
    parts.picture = {32, 32};
    const AlertLayout layout = layOutAlert(parts);
    EXPECT_EQ(layout.window, QSize(368, 96));
    EXPECT_EQ(layout.picture, QRect(8, 8, 32, 32));
    EXPECT_EQ(layout.view.left(), 56);
    EXPECT_EQ(layout.lines[1].left(), 0);
    EXPECT_EQ(layout.buttons[0].left(), 103);
    parts.buttons = 4;
    EXPECT_EQ(layOutAlert(parts).buttons[0].left(), 56) << "a row that is wider than the text";
    parts.picture = {32, 200};
    EXPECT_EQ(layOutAlert(parts).window.height(), 216);
    parts.picture = {160, 100};
    EXPECT_LT(layOutAlert(parts).view.right(), layOutAlert(parts).window.width()) << "beside a wide picture";
}

TEST(AlertLayout, ScrollsOnlyWhatIsHigherThanTheScreen)
{
    AlertParts parts = usual;
    parts.lines.resize(30, QSize(300, 15));
    EXPECT_EQ(layOutAlert(parts).view.size(), layOutAlert(parts).content);
    parts.lines.resize(100, QSize(300, 15));
    const AlertLayout high = layOutAlert(parts);
    EXPECT_EQ(high.window.height(), 700);
    EXPECT_EQ(high.view.size(), QSize(316, 638)); // room for the scroll bar
}

} // namespace
