#include "platform/files/long_work.h"

#include <gtest/gtest.h>

TEST(WatchWork, WhatAStepReadsTakesNoStep)
{
    int steps = 0;
    const files::WatchWork watch([&] {
        ++steps;
        files::stillWorking(); // as when a list behind the wait window is painted
    });
    files::stillWorking();
    files::stillWorking();
    EXPECT_EQ(steps, 2);
}
