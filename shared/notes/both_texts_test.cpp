#include "shared/notes/both_texts.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

TEST(BothTexts, NothingThatSomebodyWroteIsLost)
{
    const struct {
        QString base, mine, theirs, both;
    } cases[] = {
        {u"1\n2\n3"_s, u"a\n1\n2\n3"_s, u"b\n1\n2\n3"_s, u"a\nb\n1\n2\n3"_s}, // the newest stands at the top
        {u"\n2"_s, u"a\n2"_s, u"\n\n2"_s, u"a\n\n2"_s},
        {u"1\n2\n3"_s, u"1\n2\nc"_s, u"a\n2\n3"_s, u"a\n2\nc"_s},
        {u"1\n2\n3"_s, u"a\n2\n3"_s, u"1\n2\n3\n4"_s, u"a\n2\n3\n4"_s},
        {u"1\n2\n3"_s, u"1\nx\n3"_s, u"1\ny\n3"_s, u"1\nx\ny\n3"_s},
        {u"1\n2\n3"_s, u"x\n3"_s, u"1\ny"_s, u"x\n3\n1\ny"_s},
        {u"1\n2"_s, u"1"_s, u"1"_s, u"1"_s}, // the same change
        {u"1"_s, u"a"_s, u"1"_s, u"a"_s},
    };
    for (const auto& c : cases)
        EXPECT_EQ(notes::bothTexts(c.base, c.mine, c.theirs), c.both) << c.mine.toStdString();
}
