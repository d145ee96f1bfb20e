#include "platform/text/code_page.h"

#include "platform/text/literals.h"

#include <algorithm>
#include <array>

namespace text {
namespace {

// The characters of the bytes 128 to 255. A byte that the page leaves undefined is the control character of
// the same number.
constexpr char16_t latin1250[] = u"€\u0081‚\u0083„…†‡\u0088‰Š‹ŚŤŽŹ\u0090‘’“”•–—\u0098™š›śťžź"
                                 u"\u00A0ˇ˘Ł¤Ą¦§¨©Ş«¬\u00AD®Ż°±˛ł´µ¶·¸ąş»Ľ˝ľż"
                                 u"ŔÁÂĂÄĹĆÇČÉĘËĚÍÎĎĐŃŇÓÔŐÖ×ŘŮÚŰÜÝŢß"
                                 u"ŕáâăäĺćçčéęëěíîďđńňóôőö÷řůúűüýţ˙";
constexpr char16_t cyrillic1251[] = u"ЂЃ‚ѓ„…†‡€‰Љ‹ЊЌЋЏђ‘’“”•–—\u0098™љ›њќћџ"
                                    u"\u00A0ЎўЈ¤Ґ¦§Ё©Є«¬\u00AD®Ї°±Ііґµ¶·ё№є»јЅѕї"
                                    u"АБВГДЕЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯ"
                                    u"абвгдежзийклмнопрстуфхцчшщъыьэюя";
constexpr char16_t dos852[] = u"ÇüéâäůćçłëŐőîŹÄĆÉĹĺôöĽľŚśÖÜŤťŁ×č"
                              u"áíóúĄąŽžĘę¬źČş«»░▒▓│┤ÁÂĚŞ╣║╗╝Żż┐"
                              u"└┴┬├─┼Ăă╚╔╩╦╠═╬¤đĐĎËďŇÍÎě┘┌█▄ŢŮ▀"
                              u"ÓßÔŃńňŠšŔÚŕŰýÝţ´\u00AD˝˛ˇ˘§÷¸°¨˙űŘř■\u00A0";

constexpr char16_t lowerLetters[] = u"šśťžźłąşľżŕáâăäĺćçčéęëěíîďđńňóôőöřůúűüýţ";
constexpr char16_t upperLetters[] = u"ŠŚŤŽŹŁĄŞĽŻŔÁÂĂÄĹĆÇČÉĘËĚÍÎĎĐŃŇÓÔŐÖŘŮÚŰÜÝŢ";
static_assert(std::size(lowerLetters) == std::size(upperLetters));

struct Table {
    std::array<char16_t, 256> characters{};
    std::array<uchar, 0x2600> bytes{}; // by character; 0 = not in the page

    constexpr explicit Table(const char16_t (&upperHalf)[129])
    {
        for (int byte = 0; byte < 256; ++byte) {
            characters[byte] = byte < 128 ? char16_t(byte) : upperHalf[byte - 128];
            bytes[characters[byte]] = uchar(byte);
        }
    }

    constexpr int byteOf(char16_t character) const // -1 = not in the page
    {
        if (character < 128)
            return character;
        return character < bytes.size() && bytes[character] ? bytes[character] : -1;
    }
};

constexpr Table tables[] = {Table(latin1250), Table(cyrillic1251), Table(dos852)};

constexpr std::array<uchar, 256> upperTable = [] {
    std::array<uchar, 256> upper{};
    for (int byte = 0; byte < 256; ++byte)
        upper[byte] = uchar(byte >= 'a' && byte <= 'z' ? byte - 'a' + 'A' : byte);
    for (size_t i = 0; i + 1 < std::size(lowerLetters); ++i)
        upper[tables[0].byteOf(lowerLetters[i])] = uchar(tables[0].byteOf(upperLetters[i]));
    return upper;
}();

} // namespace

QString decode(QByteArrayView bytes, CodePage page)
{
    if (page == CodePage::Utf8)
        return QString::fromUtf8(bytes);
    const auto& characters = tables[int(page)].characters;
    QString text(bytes.size(), Qt::Uninitialized);
    QChar* out = text.data();
    for (const char byte : bytes)
        *out++ = characters[uchar(byte)];
    return text;
}

QByteArray encode(QStringView text, CodePage page)
{
    if (page == CodePage::Utf8)
        return text.toUtf8();
    const Table& table = tables[int(page)];
    QByteArray bytes(text.size(), Qt::Uninitialized);
    char* out = bytes.data();
    for (const QChar character : text) {
        if (character.isLowSurrogate())
            continue; // the pair is one character, reported by its first half
        const int byte = table.byteOf(character.unicode());
        *out++ = byte < 0 ? '?' : char(byte);
    }
    bytes.truncate(out - bytes.data());
    return bytes;
}

bool fits(QStringView text, CodePage page)
{
    if (page == CodePage::Utf8)
        return text.isValidUtf16();
    const Table& table = tables[int(page)];
    return std::all_of(text.begin(), text.end(), [&](QChar c) { return table.byteOf(c.unicode()) >= 0; });
}

QString composed(const QString& pasted)
{
    QString result = pasted;
    result.replace(QChar::Nbsp, u' ').remove(QChar::SoftHyphen); // else two names that look the same would be two
    if (fits(result))
        return result;
    result = result.normalized(QString::NormalizationForm_C);
    result.removeIf([](QChar c) { return c.category() == QChar::Other_Format && !fits(QStringView(&c, 1)); });
    std::ranges::replace_if(
        result, [](QChar c) { return c.isSpace() && !fits(QStringView(&c, 1)); }, u' ');
    return result;
}

QString whyUnfit(QStringView typed)
{
    const auto unfit = std::ranges::find_if(typed, [](QChar c) { return !fits(QStringView(&c, 1)); });
    if (unfit == typed.end())
        return {};
    const QStringView letter = typed.sliced(unfit - typed.begin()).first(unfit->isHighSurrogate() ? 2 : 1);
    return u"Dozvoljena je samo latinica, a ne „%1“.\nOnly Latin letters can be stored, not \"%1\"."_s.arg(letter);
}

QString upper(const QString& text)
{
    QString result(text.size(), Qt::Uninitialized);
    QChar* out = result.data();
    for (const QChar character : text) {
        const int byte = tables[0].byteOf(character.unicode());
        *out++ = byte < 0 ? character.toUpper() : QChar(tables[0].characters[upperTable[byte]]);
    }
    return result;
}

QByteArray upperBytes(QByteArrayView bytes)
{
    QByteArray result(bytes.size(), Qt::Uninitialized);
    char* out = result.data();
    for (const char byte : bytes)
        *out++ = char(upperTable[uchar(byte)]);
    return result;
}

} // namespace text
