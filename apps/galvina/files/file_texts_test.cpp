#include "apps/galvina/files/file_texts.h"

#include "platform/text/literals.h"

#include <QLocale>

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(FileTexts, SizesHaveUpToTwoDecimals)
{
    const std::pair<qint64, QString> cases[] = {{1023, u"1023 byte"_s},
                                                {1536, u"1.5 KByte"_s},
                                                {1048000, u"1023.44 KByte"_s},
                                                {1048576, u"1 MByte"_s},
                                                {5000LL << 20, u"5000 MByte"_s}};
    for (const auto& [bytes, text] : cases)
        EXPECT_EQ(MakeSizeString(bytes).replace(QLocale().decimalPoint(), u"."_s), text);
}

TEST(FileTexts, TheFilterLeavesOneUnderscoreForARun)
{
    EXPECT_EQ(Text_Filter_Filename(u"a. .b-c_/d"_s, false, false), u"a_b-c_d");
    EXPECT_EQ(Text_Filter_Filename(u"a.b-(c)"_s, true, true), u"a.b_c_");
}

TEST(FileTexts, ACopyHasANameAlsoWhenItIsThatOfAWholeCard)
{
    EXPECT_EQ(nameOfCopy(u"E:/"_s), "E");
    EXPECT_EQ(nameOfCopy(u"E:/DCIM"_s), "DCIM");
}

} // namespace
} // namespace galvina
