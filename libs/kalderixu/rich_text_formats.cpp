// The formats of pages, sections and paragraphs.
#include "libs/kalderixu/rich_text.h"

namespace kalderixu {

// "q" and "CENTER" give \qc.
RichText& RichText::wordWithInitial(const QByteArray& control, const QByteArray& name)
{
    return name.trimmed().isEmpty() ? *this : TextCode(control + name.left(1).toLower());
}

RichText& RichText::PageSetup(const PageFormat& page)
{
    LogicCode("landscape", page.landscape).Numcode("paperw", page.width).Numcode("paperh", page.height);
    LogicCode("widowctrl", page.widowControl);
    Numcode("margl", page.left).Numcode("margr", page.right).Numcode("margt", page.top).Numcode("margb", page.bottom);
    return Numcode("deftab", page.tabWidth).wordWithInitial("vertal", page.verticalAlignment).SetFontSize(nFontSize);
}

RichText& RichText::NewSection(const SectionFormat& section)
{
    TextCode("sect").LogicCode("sectd", section.reset).LogicCode("lndscpsxn", section.landscape);
    Numcode("cols", section.columns, false);
    Numcode("marglsxn", section.left).Numcode("margrsxn", section.right);
    Numcode("margtsxn", section.top).Numcode("margbsxn", section.bottom);
    Numcode("pgwsxn", section.width).Numcode("pghsxn", section.height);
    return wordWithInitial("vertal", section.verticalAlignment);
}

RichText& RichText::Paragraph(const Value& text, const ParagraphFormat& format)
{
    LogicCode("pagebb", format.pageBreak).LogicCode("par", !format.continues).LogicCode("pard", format.reset);
    characterFormat(format.font, format.size, format.appearance, format.alignment);
    for (const double stop : format.tabStops)
        Numcode("tx", stop);
    Numcode("li", format.leftIndent).Numcode("fi", format.firstIndent).Numcode("ri", format.rightIndent);
    LineSpacing(format.spacing, format.exactSpacing);
    Numcode("sb", format.spaceBefore).Numcode("sa", format.spaceAfter).LogicCode("keep", format.keepTogether);
    if (format.bullet) {
        OpenGroup().TextCode("*").TextCode("pnlvlblt").LogicCode("pnhang", format.hangingBullet);
        TextCode("pntxtb " + format.bulletText).CloseGroup();
    }
    Write(text);
    if (format.contentsLevel)
        OpenGroup().TextCode("v").TextCode("tc").Write(text).Numcode("tcl", format.contentsLevel, false).CloseGroup();
    return *this;
}

RichText& RichText::characterFormat(int font, Number size, const QByteArray& appearance, const QByteArray& alignment)
{
    return Newfont(font).SetFontSize(size).Appearance(appearance).HAlignment(alignment);
}

RichText& RichText::Appearance(const QByteArray& codes)
{
    return codes.trimmed().isEmpty() ? *this : TextCode(codes.mid(1));
}

RichText& RichText::HAlignment(const QByteArray& name)
{
    return wordWithInitial("q", name);
}

RichText& RichText::LineSpacing(Number spacing, bool exact)
{
    Numcode("sl", spacing, exact);
    return spacing.value_or(0) == 0 ? *this : Numcode("slmult", exact ? 0 : 1, false);
}

RichText& RichText::PageNumber(const QByteArray& alignment)
{
    OpenGroup().HAlignment(alignment).TextCode("field");
    OpenGroup().TextCode("*\\fldinst PAGE  \\").TextCode("* MERGEFORMAT").CloseGroup();
    return OpenGroup().TextCode("fldrslt").CloseGroup().CloseGroup();
}

} // namespace kalderixu
