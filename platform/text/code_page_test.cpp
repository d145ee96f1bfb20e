#include "platform/text/code_page.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace text;

TEST(CodePage, every_byte_survives_a_round_trip)
{
    QByteArray all(256, Qt::Uninitialized);
    for (int i = 0; i < 256; ++i)
        all[i] = char(i);
    for (const CodePage page : {CodePage::Latin1250, CodePage::Cyrillic1251, CodePage::Dos852}) {
        const QString text = decode(all, page);
        EXPECT_EQ(text.size(), 256);
        EXPECT_TRUE(fits(text, page));
        EXPECT_EQ(encode(text, page), all) << int(page);
    }
}

TEST(CodePage, serbian_letters_have_their_bytes)
{
    const QString latin = u"ČčĆćŠšŽžĐđ"_s;
    EXPECT_EQ(encode(latin), QByteArray("\xC8\xE8\xC6\xE6\x8A\x9A\x8E\x9E\xD0\xF0"));
    EXPECT_EQ(encode(latin, CodePage::Dos852), QByteArray("\xAC\x9F\x8F\x86\xE6\xE7\xA6\xA7\xD1\xD0"));
    EXPECT_EQ(encode(u"ЂђЈјЉљЊњЋћЏџШж"_s, CodePage::Cyrillic1251),
              QByteArray("\x80\x90\xA3\xBC\x8A\x9A\x8C\x9C\x8E\x9E\x8F\x9F\xD8\xE6"));
    EXPECT_EQ(decode(encode(latin, CodePage::Utf8), CodePage::Utf8), latin);
}

TEST(CodePage, a_character_outside_the_page_is_one_question_mark)
{
    const QString text = u"aЖ😀b"_s;
    EXPECT_FALSE(fits(text));
    EXPECT_EQ(encode(text), QByteArray("a??b"));
}

TEST(CodePage, WhatWasPastedIsStoredAsItLooks)
{
    EXPECT_EQ(composed(u"S\u030Cumadija\u200B\u202FIgre…"_s), u"Šumadija Igre…"_s);
    EXPECT_EQ(composed(u"Novi\u00A0Sad\u00AD"_s), u"Novi Sad"_s);
    EXPECT_EQ(composed(u"Жita"_s), u"Жita"_s);
    EXPECT_EQ(whyUnfit(u"Šumadija…"), QString());
    EXPECT_TRUE(whyUnfit(u"nov → star").contains(u"not \"→\""_s));
}

TEST(CodePage, one_upper_case_rule_for_text_and_stored_bytes)
{
    EXPECT_EQ(upper("čćšžđ Đurđevak 12 ß÷›µ жћ"), u"ČĆŠŽĐ ĐURĐEVAK 12 ß÷›µ ЖЋ"_s);
    for (int i = 0; i < 256; ++i) {
        const QByteArray byte(1, char(i));
        EXPECT_EQ(upperBytes(byte), encode(upper(decode(byte)))) << i;
    }
    EXPECT_EQ(upperBytes("\xE8\xE6\x9A\x9E\xF0"), QByteArray("\xC8\xC6\x8A\x8E\xD0"));
}
