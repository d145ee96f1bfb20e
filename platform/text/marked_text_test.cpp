#include "platform/text/marked_text.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace text;

TEST(MarkedText, TheMarkDecidesAndComesBack)
{
    const std::pair<QByteArray, Encoding> files[] = {{"\x9A=1", Encoding::Latin1250},
                                                     {"\xEF\xBB\xBF\xC5\xA1=1", Encoding::Utf8},
                                                     {QByteArray::fromHex("fffe61013d003100"), Encoding::Utf16}};
    for (const auto& [bytes, encoding] : files) {
        EXPECT_EQ(decodeMarked(bytes).text, u"š=1"_s);
        EXPECT_EQ(decodeMarked(bytes).encoding, encoding);
        EXPECT_EQ(encodeMarked(u"š=1"_s, encoding), bytes);
        EXPECT_TRUE(isSoundText(bytes));
    }
    EXPECT_EQ(encodeMarked(u"Ж"_s, Encoding::Latin1250), "\xEF\xBB\xBF\xD0\x96");
    for (const char* broken : {"410042", "efbbbfc5", "fffe410042", "feff0041"})
        EXPECT_FALSE(isSoundText(QByteArray::fromHex(broken))) << broken;
}
