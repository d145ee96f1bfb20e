#include "platform/windows/look/fonts.h"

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
    EXPECT_LE(width(suiteFont(QStringLiteral("10.Courier")), "1234567890.12"), 104);
    EXPECT_LE(width(suiteFont(QStringLiteral("10.Consolas")), "1234567890.12"), 96);
    EXPECT_LE(QFontMetricsF(suiteFont(QStringLiteral("12.Courier Bold"))).height(), 20);
    EXPECT_LT(width(suiteFont(QStringLiteral("10.Archivo Narrow")), "UNIT LIST"),
              0.9 * width(suiteFont(QStringLiteral("10.Arial")), "UNIT LIST"));
    EXPECT_DOUBLE_EQ(width(suiteFont(QStringLiteral("10.Consolas Bold")), "iiii"),
                     width(suiteFont(QStringLiteral("10.Consolas Bold")), "WWWW"));
}

TEST(Fonts, TextGivesSizeFaceAndStyle)
{
    const QFont bold = suiteFont(QStringLiteral("14.Verdana Bold"));
    EXPECT_TRUE(bold.bold());
    EXPECT_EQ(bold.pixelSize(), 19);
    EXPECT_EQ(suiteFont(QStringLiteral("14.Verdana Bold"), 0.5).pixelSize(), 9);
    EXPECT_FALSE(suiteFont(QStringLiteral("8.Helv")).bold());
    for (const char* odd : {"", "Bold", "x.y.z", "0.Helv", "-4.Arial", "99999999.Arial", "8.", ".", "nan.Helv"}) {
        const QFont font = suiteFont(QString::fromLatin1(odd));
        EXPECT_GE(font.pixelSize(), 6) << odd;
        EXPECT_LE(font.pixelSize(), 200) << odd;
        EXPECT_GT(width(font, "x"), 0) << odd;
    }
}

TEST(Fonts, TextShrinksToItsBox)
{
    const QFont font = suiteFont(QStringLiteral("14.Verdana Bold"));
    const QString text = QStringLiteral("UNIT IN-OUT COUNTERS\nsecond line");
    const QFont small = fitted(font, text, {150, 40});
    EXPECT_LT(small.pixelSize(), font.pixelSize());
    EXPECT_LE(width(small, "UNIT IN-OUT COUNTERS"), 150);
    EXPECT_LE(2 * QFontMetricsF(small).height(), 40);
    EXPECT_EQ(fitted(font, text, {1000, 100}), font);
}
