#include "platform/look/fonts.h"

#include "platform/text/literals.h"

#include <QFontMetricsF>

#include <gtest/gtest.h>

using namespace windows;

namespace {

double width(const QFont& font, const char* text)
{
    return QFontMetricsF(font).horizontalAdvance(QString::fromUtf8(text));
}

} // namespace

TEST(Fonts, TextsFitTheirCells)
{
    EXPECT_LE(width(suiteFont(u"10.Courier"_s), "1234567890.12"), 104);
    EXPECT_LE(width(suiteFont(u"10.Consolas"_s), "1234567890.12"), 96);
    EXPECT_LE(QFontMetricsF(suiteFont(u"12.Courier Bold"_s)).height(), 20);
    EXPECT_LT(width(suiteFont(u"10.Archivo Narrow"_s), "UNIT LIST"),
              0.9 * width(suiteFont(u"10.Arial"_s), "UNIT LIST"));
    EXPECT_DOUBLE_EQ(width(suiteFont(u"10.Consolas Bold"_s), "iiii"), width(suiteFont(u"10.Consolas Bold"_s), "WWWW"));
}

TEST(Fonts, TextGivesSizeFaceAndStyle)
{
    const QFont bold = suiteFont(u"14.Verdana Bold"_s);
    EXPECT_TRUE(bold.bold());
    EXPECT_EQ(bold.pixelSize(), 19);
    EXPECT_EQ(suiteFont(u"14.Verdana Bold"_s, 0.5).pixelSize(), 9);
    EXPECT_FALSE(suiteFont(u"8.Helv"_s).bold());
    for (const char* odd : {"", "Bold", "x.y.z", "0.Helv", "-4.Arial", "99999999.Arial", "8.", ".", "nan.Helv"}) {
        const QFont font = suiteFont(QString::fromLatin1(odd));
        EXPECT_GE(font.pixelSize(), 6) << odd;
        EXPECT_LE(font.pixelSize(), 200) << odd;
        EXPECT_GT(width(font, "x"), 0) << odd;
    }
}

TEST(Fonts, TextShrinksToItsBox)
{
    const QFont font = suiteFont(u"14.Verdana Bold"_s);
    const QString text = u"UNIT IN-OUT COUNTERS\nsecond line"_s;
    const QFont small = fitted(font, text, {150, 40});
    EXPECT_LT(small.pixelSize(), font.pixelSize());
    EXPECT_LE(width(small, "UNIT IN-OUT COUNTERS"), 150);
    EXPECT_LE(2 * QFontMetricsF(small).height(), 40);
    EXPECT_EQ(fitted(font, text, {1000, 100}), font);
    EXPECT_EQ(fitted(font, text, {150, 400}), small);
}
