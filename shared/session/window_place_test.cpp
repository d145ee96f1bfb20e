#include "shared/session/window_place.h"

#include <gtest/gtest.h>

using namespace session;

TEST(WindowPlace, CountsFromTheLowerLeftCornerOfTheDesktop)
{
    const QSize desktop(1920, 1080);
    EXPECT_EQ(mainWindowPlace(true, desktop, {0, 0, 1920, 1040}), (WindowPlace{1024, 768, 448, 156}));
    EXPECT_EQ(mainWindowPlace(false, desktop, {0, 0, 1920, 1040}), (WindowPlace{1920, 1040, 0, 40}));
    EXPECT_EQ(mainWindowPlace(false, desktop, {0, 40, 1920, 1040}), (WindowPlace{1920, 1040, 0, 0}));
}
