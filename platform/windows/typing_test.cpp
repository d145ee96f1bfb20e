#include "platform/windows/typing.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace windows;

namespace {

// What the field holds after these keys, typed between the two texts; usually the first key replaces what was there.
QString typed(const Typing& typing, const char* keys, const QString& before = {}, const QString& behind = {})
{
    QString text = before + behind;
    int cursor = int(before.size());
    for (const QChar key : QString::fromUtf8(keys)) {
        QString next = text;
        next.insert(cursor, key);
        int place = cursor + 1;
        if (typing.accept(next, place, {})) {
            text = next;
            cursor = place;
        }
    }
    return text;
}

} // namespace

TEST(Typing, KeysBecomeValues)
{
    struct Case {
        ValueKind kind;
        int width, decimals;
        const char* picture;
        const char* keys;
        const char* text;     // as the field shows it while typing
        const char* finished; // nullptr = refused
    };
    constexpr auto number = ValueKind::Number;
    constexpr auto plain = ValueKind::Text;
    constexpr auto date = ValueKind::Date;
    const Case cases[] = {
        {number, 13, 2, "9999999999.99", "12,5", "12.5", "12.50"}, // the keypad's comma
        {number, 13, 2, "9999999999.99", "-0.005", "-0.00", "0.00"},
        {number, 13, 2, "9999999999.99", "12345678901.239", "1234567890.23", "1234567890.23"},
        {number, 4, 0, "9999", "12.7", "12.", "12"},
        {number, 4, 0, "", "12345", "1234", "1234"},
        {number, 2, 0, "99", "-1", "-1", "-1"},
        {number, 10, 2, "", "1.5,", "1.5", "1.50"},
        {number, 10, 2, "", "a1b2", "12", "12.00"},
        {number, 10, 2, "", "-", "-", nullptr},
        {number, 10, 2, "", ",", ".", nullptr},
        {number, 10, 2, "", "", "", "0.00"},
        {date, 10, 0, "", "31052024", "31.05.2024", "31.05.2024"},
        {date, 10, 0, "", "1,2/2024", "1.2.2024", "01.02.2024"},
        {date, 10, 0, "", "31022024", "31.02.2024", nullptr},
        {date, 10, 0, "", "3105", "31.05", "31.05.2027"}, // the rest from the date that stood there
        {date, 10, 0, "", "29", "29", "29.01.2027"},
        {date, 10, 0, "", "2912", "29.12", "29.12.2026"},
        {date, 10, 0, "", "29.12.", "29.12.", "29.12.2026"},
        {date, 10, 0, "", "291226", "29.12.26", "29.12.2026"},
        {date, 10, 0, "", "29122", "29.12.2", nullptr},
        {date, 10, 0, "", "", "", "  .  .    "},
        {plain, 5, 0, "99:99", "1245", "12:45", "12:45"},
        {plain, 5, 0, "99:99", "9.3", "9:3", "09:03"},
        {plain, 5, 0, "99:99", "124567", "12:45", "12:45"},
        {plain, 4, 0, "", "Šifra", "Šifr", "Šifr"},
        {plain, 9, 0, "", " ab  ", " ab  ", " ab"},
    };
    for (const Case& c : cases) {
        const Typing typing(c.kind, c.width, c.decimals, QString::fromUtf8(c.picture));
        const QString text = typed(typing, c.keys);
        EXPECT_EQ(text, QString::fromUtf8(c.text)) << c.picture << " " << c.keys;
        const auto finished = typing.finished(text, u"02.01.2027"_s);
        EXPECT_EQ(finished.value_or(u"refused"_s), QString::fromUtf8(c.finished ? c.finished : "refused"))
            << c.picture << " " << c.keys;
    }
}

TEST(Typing, ABlankReplacesNoNumberDateOrTime)
{
    const std::pair<Typing, QString> cases[] = {{Typing(ValueKind::Number, 10, 2, {}), u"5000.00"_s},
                                                {Typing(ValueKind::Date, 10, 0, {}), u"31.05.2024"_s},
                                                {Typing(ValueKind::Text, 5, 0, u"99:99"_s), u"12:45"_s}};
    for (const auto& [typing, old] : cases) {
        QString text = u" "_s; // the old value was marked
        int cursor = 1;
        EXPECT_FALSE(typing.accept(text, cursor, old)) << qPrintable(old);
    }
}

TEST(Typing, KeysInTheMiddleOfANumberMeanWhatTheySay)
{
    const Typing money(ValueKind::Number, 13, 2, u"9999999999.99"_s);
    const struct {
        const char *before, *behind; // the cursor
        const char* keys;
        const char* text;
    } cases[] = {{"158340", ".00", ",75", "158340.75"}, {"158340", ".00", ".7", "158340.70"},
                 {"158340.", "00", "5", "158340.50"},   {"158340.00", "", "5", "158340.00"},
                 {"1583", ".00", "40", "158340.00"},    {"", "0.00", "-", "-0.00"}};
    for (const auto& of : cases)
        EXPECT_EQ(typed(money, of.keys, QString::fromLatin1(of.before), QString::fromLatin1(of.behind)), of.text)
            << of.before << "|" << of.behind << " " << of.keys;
}

TEST(Typing, PastedTextIsPutRight)
{
    const auto pasted = [](const Typing& typing, const char* piece) {
        QString text = QString::fromUtf8(piece);
        int cursor = int(text.size());
        return typing.accept(text, cursor, {}) ? text : u"refused"_s;
    };
    const Typing money(ValueKind::Number, 13, 2, u"9999999999.99"_s);
    EXPECT_EQ(pasted(money, " 1,234.50 "), "1234.50");
    EXPECT_EQ(pasted(money, "1.234,50"), "1234.50");
    EXPECT_EQ(pasted(money, "12 din"), "refused");
    EXPECT_EQ(pasted(Typing(ValueKind::Date, 10, 0, {}), "1. 2. 2024."), "1.2.2024");
    EXPECT_EQ(pasted(Typing(ValueKind::Text, 4, 0, {}), "0123456"), "0123");
    EXPECT_EQ(pasted(Typing(ValueKind::Text, 20, 0, {}), "lock\tnew\nkey"), "lock new key");
}

TEST(Typing, WideValuesStayWhole)
{
    const Typing narrow(ValueKind::Number, 13, 2, u"999.99"_s);
    const QString stored = u"1234567.89"_s;
    EXPECT_EQ(narrow.shown(stored), stored);
    EXPECT_EQ(narrow.start(stored), stored);
    EXPECT_TRUE(narrow.same(narrow.start(stored), narrow.start(stored)));
    QString text = u"1234567.8"_s; // its last digit taken away: the rest may stand
    int cursor = int(text.size());
    EXPECT_TRUE(narrow.accept(text, cursor, stored));
    // With thousands' commas for reading and without them for typing; decimals that are not shown are not lost.
    const Typing grouped(ValueKind::Number, 18, 2, u"9,999,999,999,999.99"_s);
    EXPECT_EQ(grouped.shown(stored), "1,234,567.89");
    EXPECT_EQ(grouped.start(stored), stored);
}
