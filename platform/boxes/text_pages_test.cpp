#include "platform/boxes/text_pages.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace boxes;
using Pages = std::vector<QStringList>;

namespace {

TEST(TextPages, KnowsEveryLineEndAndTheFormFeed)
{
    const std::pair<QByteArray, Pages> cases[] = {
        {"\r\n  a\r\n  \x8a\xe8", {{u""_s, u"  a"_s, u"  Šč"_s}}}, // reports begin with a line end
        {"a\rb\nc\r\n\r\nd\r\n", {{u"a"_s, u"b"_s, u"c"_s, u""_s, u"d"_s}}},
        {"a\r\n\fb\r\n\f", {{u"a"_s}, {u"b"_s}}},
        {"", {{}}},
    };
    for (const auto& [file, pages] : cases)
        EXPECT_EQ(textPages(file), pages) << file.toStdString();
}

TEST(TextPages, PrintsNoMoreRowsOnAPageThanAsked)
{
    EXPECT_EQ(printedPages("1\n2\n3\n4\n5\f6\n", 2), (Pages{{u"1"_s, u"2"_s}, {u"3"_s, u"4"_s}, {u"5"_s}, {u"6"_s}}));
    EXPECT_EQ(printedPages("1\n2\n", 2), (Pages{{u"1"_s, u"2"_s}}));
}

} // namespace
