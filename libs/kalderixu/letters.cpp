#include "libs/kalderixu/letters.h"

#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <bit>

namespace kalderixu {

namespace {

struct Letter {
    QString cyrillic;
    QString latin;
    QString key; // the one Latin letter that stands for it
};

QList<Letter> alphabet()
{
    const QString cyrillic = u"АБВГДЂЕЖЗИЈКЛЉМНЊОПРСТЋУФХЦЧЏШ"_s;
    const QString keys = u"ABVGDĐEŽZIJKLQMNWOPRSTĆUFHCČXŠ"_s;
    QList<Letter> letters;
    for (qsizetype i = 0; i < cyrillic.size(); ++i) {
        const QString key = keys[i];
        const QString latin = key == u"Q" ? u"LJ"_s : key == u"W" ? u"NJ"_s : key == u"X" ? u"DŽ"_s : key;
        letters << Letter{cyrillic[i], latin, key} << Letter{cyrillic[i].toLower(), latin.toLower(), key.toLower()};
    }
    return letters;
}

// No Serbian letter, but the Cyrillic keyboard has it on the key of Y. No Latin letter becomes it.
QList<Letter> dze()
{
    return {{u"Ѕ"_s, u"Y"_s, {}}, {u"ѕ"_s, u"y"_s, {}}};
}

QByteArray in1250(const QString& letters)
{
    return text::encode(letters, text::CodePage::Latin1250);
}

QByteArray in1251(const QString& letters)
{
    return text::encode(letters, text::CodePage::Cyrillic1251);
}

QByteArray lookUp(const QList<QByteArray>& from, const QList<QByteArray>& to, const QByteArray& letter)
{
    return to.value(from.indexOf(letter), letter);
}

// The key for a letter that Latin writes with two; empty for any other two.
QByteArray folded(const QByteArray& two)
{
    static const QList<QByteArray> pairs = in1250(u"LJ Lj lj NJ Nj nj DŽ Dž dž DJ Dj dj"_s).split(' ');
    static const QList<QByteArray> keys = in1250(u"Q Q q W W w X X x Đ Đ đ"_s).split(' ');
    return keys.value(pairs.indexOf(two));
}

enum class Script { Latin, Cyrillic };

Utf8Table utf8Table(Script forCyrillic, Script forLatin)
{
    Utf8Table table;
    for (const Letter& letter : alphabet() + dze()) {
        table.a_utf << letter.cyrillic.toUtf8();
        table.a_cir << (forCyrillic == Script::Latin ? in1250(letter.latin) : in1251(letter.cyrillic));
    }
    for (const Letter& letter : alphabet()) {
        table.a_utf << letter.key.toUtf8();
        table.a_cir << (forLatin == Script::Latin ? in1250(letter.key) : in1251(letter.cyrillic));
    }
    return table;
}

// Bytes below 128 never pass the table.
QByteArray fromUtf8(const Utf8Table& table, const QByteArray& text)
{
    QByteArray result;
    for (qsizetype at = 0; at < text.size();) {
        const int announced = std::countl_one(static_cast<unsigned char>(text[at]));
        qsizetype length = 1;
        while (length < announced && at + length < text.size() && (text[at + length] & 0xC0) == 0x80)
            ++length;
        const QByteArray letter = text.mid(at, length);
        result += length == 1 ? letter : lookUp(table.a_utf, table.a_cir, letter);
        at += length;
    }
    return result;
}

} // namespace

ScriptTable TABLE_CONVERT_LATIN1250_TO_CYRILIC1251(const QByteArray& mode)
{
    const bool toLatin = mode == "C2L";
    ScriptTable table;
    for (const Letter& letter : toLatin ? alphabet() + dze() : alphabet()) {
        table.a_lat << in1250(toLatin ? letter.latin : letter.key);
        table.a_cir << in1251(letter.cyrillic);
    }
    return table;
}

QByteArray CHAR_LATIN1250_TO_CYRILIC1251(const ScriptTable& table, const QByteArray& letter)
{
    return letter == "Y" || letter == "y" ? letter : lookUp(table.a_lat, table.a_cir, letter);
}

QByteArray CHAR_CYRILIC1251_TO_LATIN1250(const ScriptTable& table, const QByteArray& letter)
{
    return lookUp(table.a_cir, table.a_lat, letter);
}

QByteArray LATIN1250_TO_CYRILIC1251(const QByteArray& text)
{
    const ScriptTable table = TABLE_CONVERT_LATIN1250_TO_CYRILIC1251("L2C");
    QByteArray result;
    for (qsizetype at = 0; at < text.size();) {
        const QByteArray key = folded(text.mid(at, 2));
        result += CHAR_LATIN1250_TO_CYRILIC1251(table, key.isEmpty() ? text.mid(at, 1) : key);
        at += key.isEmpty() ? 1 : 2;
    }
    return result;
}

QByteArray CYRILIC1251_TO_LATIN1250(const QByteArray& text)
{
    const ScriptTable table = TABLE_CONVERT_LATIN1250_TO_CYRILIC1251("C2L");
    QByteArray result;
    for (const char letter : text)
        result += CHAR_CYRILIC1251_TO_LATIN1250(table, QByteArray(1, letter));
    return result;
}

Utf8Table TABLE_CONVERT_UTF8_TO__LATIN1250()
{
    return utf8Table(Script::Latin, Script::Latin);
}

Utf8Table TABLE_CONVERT_UTF8_TO__CYRILIC1250()
{
    return utf8Table(Script::Cyrillic, Script::Cyrillic);
}

Utf8Table TABLE_CONVERT_UTF8_TO_CYRILIC1251_LATIN1250()
{
    return utf8Table(Script::Cyrillic, Script::Latin);
}

QByteArray CHAR_UTF8_TO__LATIN1250(const Utf8Table& table, const QByteArray& letter)
{
    return lookUp(table.a_utf, table.a_cir, letter);
}

QByteArray CHAR_UTF8_TO__CYRILIC1251(const Utf8Table& table, const QByteArray& letter)
{
    return lookUp(table.a_utf, table.a_cir, letter);
}

QByteArray CHAR_UTF8_TO_CYRILIC1251_LATIN1250(const Utf8Table& table, const QByteArray& letter)
{
    return lookUp(table.a_utf, table.a_cir, letter);
}

QByteArray UTF8_TO__LATIN1250(const QByteArray& text)
{
    return fromUtf8(TABLE_CONVERT_UTF8_TO__LATIN1250(), text);
}

QByteArray UTF8_TO__CYRILIC1251(const QByteArray& text)
{
    return fromUtf8(TABLE_CONVERT_UTF8_TO__CYRILIC1250(), text);
}

QByteArray UTF8_TO_CYRILIC1251_LATIN1250(const QByteArray& text)
{
    return fromUtf8(TABLE_CONVERT_UTF8_TO_CYRILIC1251_LATIN1250(), text);
}

} // namespace kalderixu
