// Tables, written cell by cell.
#include "libs/kalderixu/rich_text.h"
#include "platform/text/blanks.h"

#include <algorithm>
#include <numeric>
#include <utility>

namespace kalderixu {

RichText& RichText::DefineTable(const TableLayout& layout)
{
    table_ = layout;
    table_.nTblColumns = std::max(1, layout.nTblColumns);
    table_.nTblFntSize = layout.nTblFntSize.value_or(nFontSize);
    table_.nTblHdFSize = layout.nTblHdFSize.value_or(nFontSize + 2);
    table_.nTblHdFont = layout.nTblHdFont.value_or(layout.nTblFntNum);
    table_.nTblHdHgt = layout.nTblHdHgt ? layout.nTblHdHgt : layout.nTblRHgt;
    QList<double>& edges = table_.aTableCWid; // the format wants the right edge of each cell
    if (edges.isEmpty())
        edges.fill(6.5 / table_.nTblColumns, table_.nTblColumns);
    std::partial_sum(edges.begin(), edges.end(), edges.begin());
    nCurrColumn = nCurrRow = 0;
    return *this;
}

std::optional<QByteArray> RichText::BorderCode(const QByteArray& style)
{
    static constexpr std::pair<const char*, const char*> codes[] = {
        {"SINGLE", "s"},   {"DOUBLETHICK", "th"}, {"SHADOW", "sh"},    {"DOUBLE", "db"},
        {"DOTTED", "dot"}, {"DASHED", "dash"},    {"HAIRLINE", "hair"}};
    const QByteArray name = text::withoutTrailingBlanks(style.toUpper());
    if (name == "NONE")
        return std::nullopt;
    for (const auto& [known, code] : codes) {
        if (name == known)
            return code;
    }
    return QByteArray();
}

RichText& RichText::Borders(const QByteArray& prefix, const std::optional<QByteArray>& code)
{
    if (code) {
        for (const char side : {'t', 'b', 'l', 'r'})
            TextCode(prefix + "brdr" + side + "\\brdr" + *code);
    }
    return *this;
}

RichText& RichText::BeginRow()
{
    ++nCurrRow;
    return TextCode("trowd");
}

// The formats of the header rows stand in a group, which ends with the last of them.
RichText& RichText::EndRow()
{
    TextCode("row");
    return std::exchange(inHeaderGroup_, false) ? CloseGroup() : *this;
}

void RichText::defineRow(bool header)
{
    const double shading = header ? table_.nTblHdPct : table_.nCellPct;
    if (header)
        OpenGroup();
    inHeaderGroup_ = header;
    BeginRow().TextCode("trgaph108\\trleft-108").wordWithInitial("trq", table_.cTblHAlign);
    Borders("tr", BorderCode(table_.cRowBorder)).Numcode("trrh", header ? table_.nTblHdHgt : table_.nTblRHgt);
    LogicCode("trhdr", header).LogicCode("trkeep", table_.lTblNoSplit);
    for (const double edge : std::as_const(table_.aTableCWid)) {
        Numcode("clshdng", shading * (shading < 1 ? 10000 : 100), false);
        Borders("cl", BorderCode(table_.cCellBorder)).Numcode("cellx", edge);
    }
    if (header)
        characterFormat(table_.nTblHdFont.value_or(0), table_.nTblHdFSize, table_.cHeadAppear, table_.cHeadHAlign);
    else
        characterFormat(table_.nTblFntNum, table_.nTblFntSize, table_.cCellAppear, table_.cCellHAlign);
}

RichText& RichText::WriteCell(const Value& text, const CellFormat& format)
{
    nCurrColumn = nCurrColumn % table_.nTblColumns + 1;
    if (nCurrColumn == 1) {
        const bool header = nCurrRow < table_.nTblHdRows;
        if (nCurrRow == 0) {
            defineRow(header);
        } else if (nCurrRow == table_.nTblHdRows) {
            EndRow().defineRow(false);
        } else { // repeats the definition of the row before
            TextCode("row");
            ++nCurrRow;
        }
        TextCode("intbl");
    }
    OpenGroup().LogicCode("pard", format.reset);
    characterFormat(format.font, format.size, format.appearance, format.alignment);
    LineSpacing(format.spacing, format.exactSpacing).Borders("cl", format.border);
    return Numcode("clshdng", format.shading, false).Write(text).CloseGroup().TextCode("cell");
}

} // namespace kalderixu
