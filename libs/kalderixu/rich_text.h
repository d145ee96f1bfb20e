// Writes one RTF document from start to end. Lengths are given in inches; what has no value writes nothing.
//
//   RichText document = RICHTEXT(host, {.cFile = path, .aFonts = {"Verdana", "Arial"}});
//   document.Paragraph(u"Šabac"_s, {.font = 2, .size = 18, .appearance = "\\b", .alignment = "CENTER"}).xEnd();
//   if (document.hFile < 0) ... // it is not on the disk
#pragma once

#include "libs/kalderixu/export.h"
#include "platform/libraries/host.h"
#include "platform/text/literals.h"

#include <QByteArray>
#include <QDate>
#include <QList>

#include <optional>
#include <variant>

namespace kalderixu {

using Number = std::optional<double>;

struct MemoText { // its soft line breaks become blanks
    QByteArray bytes;
};
// A QByteArray is text in the code page of the document's script; a QString keeps its letters in either script.
using Value = std::variant<std::monostate, QByteArray, QString, MemoText, int, double, QDate, bool>;

struct DocumentOptions {
    QString cFile = u"REPORT.RTF"_s; // gets ".rtf" when it has no "."
    QList<QByteArray> aFonts = {"Courier"};
    double nPoints = 12;
    double nPerInch = 1440;
    std::optional<QList<QByteArray>> aTable = {}; // in place of IntlTranslate(); empty = hexadecimal escapes
    bool lAskOverwrite = false;
    bool lPickFile = false;
    QString cFolder = {};             // stands before the name, without a separator
    QByteArray SERBIANCYRILIC = "NO"; // "YES": texts are in code page 1251, else in 1250
};

struct PageFormat {
    Number left = {}, right = {}, top = {}, bottom = {}; // margins
    Number width = {}, height = {};
    Number tabWidth = {};
    bool landscape = false;
    bool widowControl = false;
    QByteArray verticalAlignment = {}; // "CENTER"; the first letter counts
};

struct SectionFormat {
    bool landscape = false;
    Number columns = {};
    Number left = {}, right = {}, top = {}, bottom = {};
    Number width = {}, height = {};
    QByteArray verticalAlignment = {};
    bool reset = false;
};

struct ParagraphFormat {
    int font = 0; // counted from 1
    Number size = {};
    QByteArray appearance = {}; // "\\b\\i"
    QByteArray alignment = {};  // "LEFT", "CENTER", "RIGHT", "JUSTIFY"
    QList<double> tabStops = {};
    Number leftIndent = {}, firstIndent = {}, rightIndent = {};
    Number spacing = {};
    bool exactSpacing = false;
    Number spaceBefore = {}, spaceAfter = {};
    bool keepTogether = false;
    bool pageBreak = false;
    bool bullet = false;
    QByteArray bulletText = "\\bullet";
    bool hangingBullet = false;
    bool reset = false;
    bool continues = false; // the paragraph before is not ended
    Number contentsLevel = {};
};

struct TableLayout {
    QByteArray cTblHAlign = "CENTER";
    int nTblFntNum = 1;
    Number nTblFntSize = {}; // default: the present size
    QByteArray cCellAppear = {};
    QByteArray cCellHAlign = {};
    int nTblRows = 1;
    int nTblColumns = 1;
    Number nTblRHgt = {};
    QList<double> aTableCWid = {}; // default: equal columns, 6.5 inches together
    QByteArray cRowBorder = "NONE";
    QByteArray cCellBorder = "SINGLE";
    double nCellPct = 0; // shading: below 1 a fraction, else percent
    bool lTblNoSplit = false;
    int nTblHdRows = 0;
    Number nTblHdHgt = {}; // default: that of the other rows
    double nTblHdPct = 0.1;
    std::optional<int> nTblHdFont = {}; // default: that of the other rows
    Number nTblHdFSize = {};            // default: the present size + 2
    QByteArray cHeadAppear = {};
    QByteArray cHeadHAlign = {};
};

struct CellFormat {
    int font = 0;
    Number size = {};
    QByteArray appearance = {};
    QByteArray alignment = {};
    Number spacing = {};
    bool exactSpacing = false;
    std::optional<QByteArray> border = {}; // a code such as "s"
    Number shading = {};                   // hundredths of a percent
    bool reset = false;
};

// The file comes into being at xEnd(), whole or not at all. Before the creation and after the end nothing is written.
class KALDERIXU_API RichText {
public:
    RichText(libraries::Host& host, const DocumentOptions& options);
    RichText& xEnd();

    RichText& Write(const Value& xValue = {}, bool lCodesOK = false); // in a group of its own
    RichText& writeCode(QByteArrayView code);                         // unchanged
    RichText& OpenGroup() { return writeCode("{"); }
    RichText& CloseGroup() { return writeCode("}"); }
    RichText& TextCode(const QByteArray& control) { return writeCode(FormatCode(control)); }
    RichText& Numcode(const QByteArray& control, Number nValue, bool lScale = true);
    RichText& LogicCode(const QByteArray& control, bool lOn) { return lOn ? TextCode(control) : *this; }
    RichText& Newfont(int number);
    RichText& SetFontSize(Number points);
    RichText& IntlTranslate(const QByteArray& SERBIANCYRILIC);
    static QByteArray FormatCode(const QByteArray& control);
    static QByteArray ValToChar(const Value& xValue);
    static QByteArray NewBase(int number, int base);

    RichText& PageSetup(const PageFormat& page = {});
    RichText& NewSection(const SectionFormat& section = {});
    RichText& Paragraph(const Value& text, const ParagraphFormat& format = {});
    RichText& Appearance(const QByteArray& codes);
    RichText& HAlignment(const QByteArray& name);
    RichText& LineSpacing(Number spacing, bool exact = false);
    RichText& PageNumber(const QByteArray& alignment = {});
    RichText& BeginHeader() { return OpenGroup().TextCode("header \\pard"); }
    RichText& EndHeader() { return TextCode("par").CloseGroup(); }
    RichText& BeginFooter() { return OpenGroup().TextCode("footer \\pard"); }
    RichText& EndFooter() { return EndHeader(); }

    // Cells follow from left to right and row by row; the caller ends the last row with EndRow().
    RichText& DefineTable(const TableLayout& layout);
    RichText& WriteCell(const Value& text = QByteArray(), const CellFormat& format = {});
    RichText& BeginRow();
    RichText& EndRow();
    RichText& Borders(const QByteArray& prefix, const std::optional<QByteArray>& code);
    static std::optional<QByteArray> BorderCode(const QByteArray& style); // nothing for "NONE"

    static constexpr int notCreated = -2; // no name, or the user keeps the old file
    static constexpr int notWritten = -1;

    QString cFileName;
    int hFile = notCreated; // 0 while all is well
    double nFontSize = 12;
    double nScale = 1440;
    bool lTrimSpaces = false;
    int nFontNum = 0;
    QList<QByteArray> aTranslate; // the escape of each code from 128 on; the first element is code 1

private:
    void Init(const DocumentOptions& options);
    RichText& writeText(const Value& xValue, bool lCodesOK = false);
    QByteArray escaped(char16_t code, bool unicode, bool lCodesOK) const;
    RichText& characterFormat(int font, Number size, const QByteArray& appearance, const QByteArray& alignment);
    RichText& wordWithInitial(const QByteArray& control, const QByteArray& name);
    void defineRow(bool header);

    libraries::Host* host_;
    std::optional<QByteArray> content_; // while the document is open
    TableLayout table_;
    int nCurrRow = 0;
    int nCurrColumn = 0;
    bool inHeaderGroup_ = false;
};

KALDERIXU_API RichText RICHTEXT(libraries::Host& host, const DocumentOptions& options = {});

} // namespace kalderixu
