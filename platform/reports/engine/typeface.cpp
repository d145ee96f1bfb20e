#include "platform/reports/engine/typeface.h"

#include "platform/text/literals.h"

#include <algorithm>

namespace reports::engine {
namespace {

constexpr int measuredSize = 1000;

} // namespace

QFont reportFont(int size, bool bold)
{
    QFont font;
    font.setFamilies({u"Liberation Sans"_s, u"Arial"_s});
    font.setPixelSize(size);
    font.setBold(bold);
    // Hinting, kerning and ligatures would make a text wider or narrower than the sum of its letters.
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setKerning(false);
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferNoShaping | QFont::NoSubpixelAntialias));
    return font;
}

Typeface::Typeface(bool bold) : metrics_(reportFont(measuredSize, bold)), widths_(0x10000, -1) {}

double Typeface::width(QChar letter) const
{
    float& width = widths_[letter.unicode()];
    if (width < 0)
        width = letter.isSurrogate() ? 0.65f : float(metrics_.horizontalAdvance(letter) / measuredSize);
    return width;
}

double Typeface::width(QStringView text) const
{
    double sum = 0;
    for (const QChar letter : text)
        sum += width(letter);
    return sum;
}

double Typeface::widestWord(QStringView text) const
{
    double widest = 0, word = 0;
    for (const QChar letter : text) {
        word = letter == u' ' ? 0 : word + width(letter);
        widest = std::max(widest, word);
    }
    return widest;
}

void Typeface::wrap(const QString& text, double room, QStringList& lines) const
{
    room += 0.001; // a column is exactly as wide as its widest text, but for rounding
    qsizetype begin = 0;
    do {
        qsizetype end = begin;
        qsizetype blank = begin;
        for (double used = 0; end < text.size(); ++end) {
            if (text[end] == u' ')
                blank = end;
            if ((used += width(text[end])) > room && end > begin && !text[end].isLowSurrogate())
                break;
        }
        if (end < text.size() && blank > begin)
            end = blank;
        lines.append(text.mid(begin, end - begin));
        for (begin = end; begin < text.size() && text[begin] == u' ';)
            ++begin;
    } while (begin < text.size());
}

} // namespace reports::engine
