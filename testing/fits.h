// Looks a window over as its user would: is every text complete and large enough to read, does nothing overlap?
//
//   EXPECT_TRUE(fitsAndReads(*form.window()));
//
// The window is looked at as it stands, which must suit a screen of 1024 x 768, and at double size.
#pragma once

#include <gtest/gtest.h>

class QWidget;

testing::AssertionResult fitsAndReads(QWidget& window);
