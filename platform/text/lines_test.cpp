#include "platform/text/lines.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace text;

TEST(Lines, captions_break_at_every_line_sign)
{
    EXPECT_EQ(captionLines(u"DATE OF   ;READING\rCOUNTER\r\n;"),
              QStringList({"DATE OF   ", "READING", "COUNTER", "", ""}));
    EXPECT_EQ(captionLines(u""), QStringList(""));
}

TEST(Lines, message_boxes_break_at_semicolons_alone)
{
    EXPECT_EQ(alertLines(u"one;;two\rthree;"), QStringList({"one", " ", "two\rthree"}));
    EXPECT_EQ(alertLines(u"one;;"), QStringList({"one", " "}));
    EXPECT_TRUE(alertLines(u" \r\n ").isEmpty());
    EXPECT_EQ(alertText("a\r\nb\rc\nd\r\n"), u"a;b\rc\nd;"_s);
}
