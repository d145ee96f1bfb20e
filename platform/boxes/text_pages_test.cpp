#include "platform/boxes/text_pages.h"

#include <gtest/gtest.h>

using namespace boxes;
using Pages = std::vector<QList<QStringView>>;

namespace {

TEST(TextPages, KnowsEveryLineEndAndTheFormFeed)
{
    const std::pair<QString, Pages> cases[] = {
        {"\r\n  a\r\n  Šč", {{u"", u"  a", u"  Šč"}}}, // reports begin with a line end
        {"a\rb\nc\r\n\r\nd\r\n", {{u"a", u"b", u"c", u"", u"d"}}},
        {"a\r\n\fb\r\n\f", {{u"a"}, {u"b"}}},
        {"", {{}}},
    };
    for (const auto& [text, pages] : cases)
        EXPECT_EQ(pagesIn(text), pages) << text.toStdString();
}

TEST(TextPages, PrintsNoMoreRowsOnAPageThanAsked)
{
    EXPECT_EQ(printedPages(u"1\n2\n3\n4\n5\f6\n", 2), (Pages{{u"1", u"2"}, {u"3", u"4"}, {u"5"}, {u"6"}}));
    EXPECT_EQ(printedPages(u"1\n2\n", 2), (Pages{{u"1", u"2"}}));
}

} // namespace
