// The document's beginning and end, control words and escaped text.
#include "libs/kalderixu/rich_text.h"

#include "libs/kalderixu/dialogs.h"
#include "platform/text/blanks.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"

#include <QFileInfo>

#include <cmath>

namespace kalderixu {

namespace {

constexpr char16_t softLineBreak = 141;

QByteArray unicodeEscape(char16_t code)
{
    return "\\uc0\\u" + QByteArray::number(static_cast<qint16>(code)) + ' '; // the format counts with a sign
}

QByteArray decimal(double number)
{
    return QByteArray::number(number, 'f', QLocale::FloatingPointShortest);
}

} // namespace

RichText RICHTEXT(libraries::Host& host, const DocumentOptions& options)
{
    return RichText(host, options);
}

RichText::RichText(libraries::Host& host, const DocumentOptions& options) : host_(&host)
{
    Init(options);
}

void RichText::Init(const DocumentOptions& options)
{
    nFontSize = options.nPoints;
    nScale = options.nPerInch;
    if (options.aTable)
        aTranslate = *options.aTable;
    else
        IntlTranslate(options.SERBIANCYRILIC);
    cFileName = options.cFolder + options.cFile;
    if (options.lPickFile)
        cFileName = PC_GETSAVEFILE(cFileName);
    if (cFileName.isEmpty())
        return;
    if (!cFileName.contains(u'.'))
        cFileName += u".rtf";
    const QFileInfo file(host_->native(cFileName));
    if (options.lAskOverwrite && file.exists()
        && !TDYESNO(*host_, u"Fajl "_s + PC_DOTFILE(cFileName) + u" postoji i zamenjuje se ?"_s))
        return;
    if (!QFileInfo(file.path()).isDir()) {
        hFile = notWritten;
        return;
    }

    hFile = 0;
    content_.emplace();
    nFontNum = static_cast<int>(options.aFonts.size());
    OpenGroup().TextCode("rtf1\\ansi\\ansicpg1250\\deff0\\deftab720").OpenGroup().TextCode("fonttbl");
    for (int font = 1; font <= nFontNum; ++font)
        OpenGroup()
            .Newfont(font)
            .TextCode("fnil")
            .writeCode(" ")
            .writeText(options.aFonts[font - 1] + ';')
            .CloseGroup();
    CloseGroup();
    OpenGroup().TextCode("colortbl\\red0\\green0\\blue0;").CloseGroup();
    OpenGroup().TextCode("info\\author RichText").CloseGroup();
}

RichText& RichText::xEnd()
{
    TextCode("par\\pard").CloseGroup();
    if (content_ && !host_->writeWhole(cFileName, *content_, nullptr))
        hFile = notWritten;
    content_.reset();
    return *this;
}

RichText& RichText::writeCode(QByteArrayView code)
{
    if (content_)
        content_->append(code);
    return *this;
}

QByteArray RichText::FormatCode(const QByteArray& control)
{
    const QByteArray word = control.trimmed();
    return word.startsWith('\\') ? word : '\\' + word;
}

RichText& RichText::Numcode(const QByteArray& control, Number nValue, bool lScale)
{
    if (!nValue)
        return *this;
    const double value = lScale ? std::trunc(*nValue * nScale) : std::round(*nValue); // the format has no fractions
    return writeCode(FormatCode(control) + QByteArray::number(static_cast<qint64>(value)));
}

RichText& RichText::Newfont(int number)
{
    return number >= 1 && number <= nFontNum ? Numcode("f", number - 1, false) : *this;
}

RichText& RichText::SetFontSize(Number points)
{
    if (!points)
        return *this;
    nFontSize = *points;
    return Numcode("fs", nFontSize * 2, false);
}

RichText& RichText::IntlTranslate(const QByteArray& SERBIANCYRILIC)
{
    const bool cyrillic = SERBIANCYRILIC.toUpper() == "YES";
    aTranslate.clear();
    for (int code = 1; code <= 255; ++code) {
        QChar letter = text::decode(QByteArray(1, static_cast<char>(code)),
                                    cyrillic ? text::CodePage::Cyrillic1251 : text::CodePage::Latin1250)[0];
        if (letter == u'Ѕ' || letter == u'ѕ') // on the key of Y, and read as Y by the conversions too
            letter = letter.isUpper() ? u'Y' : u'y';
        if (letter.category() == QChar::Other_Control || letter.category() == QChar::Other_PrivateUse)
            aTranslate << "*"; // the code page has no letter there
        else
            aTranslate << (cyrillic && code >= 128 ? unicodeEscape(letter.unicode()) : "\\'" + NewBase(code, 16));
    }
    return *this;
}

QByteArray RichText::NewBase(int number, int base)
{
    return QByteArray::number(number, base).toUpper();
}

QByteArray RichText::ValToChar(const Value& xValue)
{
    struct {
        QByteArray operator()(std::monostate) const { return "Error in function cValtype"; }
        QByteArray operator()(const QByteArray& bytes) const { return bytes; }
        QByteArray operator()(const QString& letters) const { return text::encode(letters); }
        QByteArray operator()(MemoText memo) const { return memo.bytes.replace("\x8D\n", " "); }
        QByteArray operator()(int number) const { return QByteArray::number(number); }
        QByteArray operator()(double number) const { return decimal(number); }
        QByteArray operator()(QDate date) const { return text::dateText(date).toLatin1(); }
        QByteArray operator()(bool flag) const { return flag ? ".T." : ".F."; }
    } asText;
    return std::visit(asText, xValue);
}

QByteArray RichText::escaped(char16_t code, bool unicode, bool lCodesOK) const
{
    const QByteArray plain(1, static_cast<char>(code));
    switch (code) {
    case u'\\':
    case u'{':
    case u'}': return lCodesOK ? plain : '\\' + plain;
    case u'\r': return lCodesOK ? plain : "\\par ";
    case u'\t': return "\\tab ";
    case u'\n': return {};
    }
    if (code < 128)
        return plain;
    if (unicode)
        return unicodeEscape(code);
    if (!aTranslate.isEmpty())
        return aTranslate.value(code - 1, "*");
    return code == softLineBreak ? QByteArray() : "\\'" + NewBase(code, 16).toLower();
}

RichText& RichText::Write(const Value& xValue, bool lCodesOK)
{
    return OpenGroup().writeText(xValue, lCodesOK).CloseGroup();
}

RichText& RichText::writeText(const Value& xValue, bool lCodesOK)
{
    const auto* unicode = std::get_if<QString>(&xValue);
    QString codes = unicode ? *unicode : QString::fromLatin1(ValToChar(xValue));
    if (lTrimSpaces)
        codes = text::withoutTrailingBlanks(codes);
    for (const QChar code : std::as_const(codes))
        writeCode(escaped(code.unicode(), unicode, lCodesOK));
    return *this;
}

} // namespace kalderixu
