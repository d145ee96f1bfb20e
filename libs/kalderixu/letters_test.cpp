#include "libs/kalderixu/letters.h"

#include "platform/text/code_page.h"

#include <gtest/gtest.h>

using namespace kalderixu;

namespace {

QByteArray latin(const char* letters)
{
    return text::encode(QString::fromUtf8(letters), text::CodePage::Latin1250);
}

QByteArray cyrillic(const char* letters)
{
    return text::encode(QString::fromUtf8(letters), text::CodePage::Cyrillic1251);
}

using Cases = std::initializer_list<std::pair<const char*, const char*>>;

TEST(Letters, LatinBecomesCyrillicAndBack)
{
    const Cases bothWays = {{"", ""},
                            {"ABVGDĐEŽZIJKLLJMNNJOPRSTĆUFHCČDŽŠ", "АБВГДЂЕЖЗИЈКЛЉМНЊОПРСТЋУФХЦЧЏШ"},
                            {"abvgdđežzijklljmnnjoprstćufhcčdžš", "абвгдђежзијклљмнњопрстћуфхцчџш"},
                            {"Beograd, 11000 Yy", "Београд, 11000 Yy"},
                            {"lJ nJ dŽ dJ LJJ", "лЈ нЈ дЖ дЈ ЉЈ"}};
    for (const auto& [from, to] : bothWays) {
        EXPECT_EQ(LATIN1250_TO_CYRILIC1251(latin(from)), cyrillic(to)) << from;
        EXPECT_EQ(CYRILIC1251_TO_LATIN1250(cyrillic(to)), latin(from)) << to;
    }
    EXPECT_EQ(LATIN1250_TO_CYRILIC1251(latin("Ljubav Nj Dž DJ Dj nadjačati QWXqwx")),
              cyrillic("Љубав Њ Џ Ђ Ђ нађачати ЉЊЏљњџ"));
    EXPECT_EQ(CYRILIC1251_TO_LATIN1250(cyrillic("Љубав Ѕѕ Word")), latin("LJubav Yy Word"));
    EXPECT_EQ(LATIN1250_TO_CYRILIC1251(latin("Äß")), latin("Äß"));
}

TEST(Letters, Utf8BecomesOneScriptOrKeepsBoth)
{
    EXPECT_EQ(UTF8_TO__LATIN1250("Šta Љубав џ Ѕѕ QWXY"), latin("Šta LJubav dž Yy QWXY"));
    EXPECT_EQ(UTF8_TO__CYRILIC1251("Šta Љубав đ Ѕѕ QWXY"), cyrillic("Шta Љубав ђ Ѕѕ QWXY"));
    EXPECT_EQ(UTF8_TO_CYRILIC1251_LATIN1250("ČИ"), latin("Č") + cyrillic("И"));
    EXPECT_EQ(CHAR_UTF8_TO__CYRILIC1251(TABLE_CONVERT_UTF8_TO__CYRILIC1250(), "Q"), cyrillic("Љ"));

    for (const QByteArray foreign : {"é", "Й", "€", "😀", "\x82", "\xD0", "\xE2\x82"})
        EXPECT_EQ(UTF8_TO__LATIN1250(foreign + "Ш" + foreign), foreign + latin("Š") + foreign);
}

} // namespace
