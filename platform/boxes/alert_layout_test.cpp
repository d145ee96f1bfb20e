#include "platform/boxes/alert_layout.h"

#include <gtest/gtest.h>

using namespace boxes;

namespace {

void expectNothingOverlapsOrSticksOut(const AlertParts& parts, const AlertLayout& layout)
{
    std::vector<QRect> places = layout.buttons;
    places.push_back(layout.view);
    if (!layout.picture.isEmpty())
        places.push_back(layout.picture);
    const QRect window({}, layout.window);
    EXPECT_LE(window.width(), parts.screen.width());
    EXPECT_LE(window.height(), parts.screen.height());
    for (size_t i = 0; i < places.size(); ++i) {
        EXPECT_TRUE(window.contains(places[i]) || places[i].isEmpty()) << i;
        for (size_t j = 0; j < i; ++j)
            EXPECT_FALSE(places[i].intersects(places[j])) << i << " and " << j;
    }
    for (const QRect& line : layout.lines)
        EXPECT_TRUE(QRect({}, layout.content).contains(line));
    for (size_t i = 0; i < layout.buttons.size(); ++i) {
        EXPECT_EQ(layout.buttons[i].size(), layout.buttons[0].size());
        EXPECT_GE(layout.buttons[i].width(), parts.captions[i].width());
    }
}

const QSize usual{26, 14};
const QSize screen{1000, 700};

TEST(AlertLayout, HoldsEverythingWholeWhateverTheParts)
{
    const std::vector<QSize> few = {{300, 15}, {120, 15}, {200, 15}};
    const std::vector<QSize> many(200, QSize(400, 15));
    const std::vector<QSize> wide = {{960, 15}};
    for (const auto& lines : {few, many, wide, {}}) {
        for (const QSize picture : {QSize(), QSize(32, 32), QSize(160, 120)}) {
            for (const auto& captions : std::vector<std::vector<QSize>>{
                     {{30, 14}}, {{30, 14}, {30, 14}}, {{30, 14}, {200, 14}, {50, 14}, {9, 14}, {400, 14}}, {{0, 0}}}) {
                const int width = picture.isEmpty() ? screen.width() : 0;
                if (!width && lines == wide)
                    continue; // the window breaks such lines beforehand
                const AlertParts parts{
                    .lines = lines, .captions = captions, .usualCaption = usual, .picture = picture, .screen = screen};
                expectNothingOverlapsOrSticksOut(parts, layOutAlert(parts));
            }
        }
    }
}

TEST(AlertLayout, CentresLinesUnlessAPictureStandsBesideThem)
{
    AlertParts parts{.lines = {{300, 15}, {100, 15}},
                     .captions = {{30, 14}},
                     .usualCaption = usual,
                     .picture = {},
                     .screen = screen};
    EXPECT_EQ(layOutAlert(parts).lines[1].left(), 100);
    parts.picture = {32, 32};
    const AlertLayout beside = layOutAlert(parts);
    EXPECT_EQ(beside.lines[1].left(), 0);
    EXPECT_GT(beside.view.left(), beside.picture.right());
    parts.picture = {};
    parts.linesAtLeft = true;
    EXPECT_EQ(layOutAlert(parts).lines[1].left(), 0);
}

TEST(AlertLayout, ScrollsOnlyWhatIsHigherThanTheScreen)
{
    AlertParts parts{.lines = std::vector<QSize>(20, QSize(300, 15)),
                     .captions = {{30, 14}},
                     .usualCaption = usual,
                     .picture = {},
                     .screen = screen};
    EXPECT_EQ(layOutAlert(parts).view.size(), layOutAlert(parts).content);
    parts.lines.resize(100, QSize(300, 15));
    const AlertLayout high = layOutAlert(parts);
    EXPECT_LT(high.view.height(), high.content.height());
    EXPECT_GT(high.view.width(), high.content.width()); // room for the scroll bar
}

} // namespace
