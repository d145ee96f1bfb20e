#include "shared/books/card_page.h"

#include "platform/text/literals.h"

namespace books {

using namespace database;
using files::HtmlPage;

namespace {

constexpr int itemsAlwaysShown = 9; // what the machine is and where it stands

void itemRow(HtmlPage& page, const QString& label, const QString& value)
{
    page.line(uR"( 	<tr>
 		<td width="300" bordercolor="#C0C0C0" nowrap><b><font face="Arial" size="2">{}</font></b></td>
 		<td width="350" bordercolor="#C0C0C0" nowrap><b><font face="Arial" size="2">{}</font></b></td>
 	</tr>)",
              {label, value});
}

void serviceCell(HtmlPage& page, const QString& width, bool red, const QString& value)
{
    page.line(
        uR"(  		<td bordercolor="#000000" width="{}" height="24" style="border-style: solid; border-width: 1px" nowrap>)",
        {width});
    page.line(red ? QStringView(uR"(		<font face="Arial" size="2" color="#800000">{}</font></td>)")
                  : QStringView(uR"(		<font face="Arial" size="2" >{}</font></td>)"),
              {value});
}

QString headingOfOne(const Card& card, Records records)
{
    return records == Records::History ? u"HISTORY "_s + card.machine.shown(DATOTP_) : u" "_s;
}

} // namespace

void beginPage(HtmlPage& page)
{
    page.line(u" <html>\n <head>");
    page.declareCharacterSet();
    page.line(u" <title>UNIT_REGISTER_CARD</title>\n </head>\n <body leftmargin=\"40\">");
}

void endPage(HtmlPage& page, CardKind kind)
{
    if (kind == CardKind::Register)
        page.line(u" </body>\n </html>");
    else
        page.line(u"   </body></html>");
}

void cardTable(HtmlPage& page, const QString& heading, const Card& card, CardKind kind)
{
    const bool service = kind == CardKind::Service;
    page.line(uR"( <font face="Arial Black" size="2"><b>{}</b></font>
 <table border="1" width="50%" cellspacing="0" bordercolor="#000000" cellpadding="2">
 	<tr>
 		<td width="300" bordercolor="#C0C0C0" bgcolor="#FFFF00" style="text-align: center; word-spacing: 0; line-height: 100%; margin: 0" nowrap>
 		<font face="Arial Black" size="2"><b>{}</b></font></td>
 		<td width="350" bordercolor="#C0C0C0" bgcolor="#FFFF00" style="text-align: center; word-spacing: 0; line-height: 100%; margin: 0" nowrap>
 		<font face="Arial Black" size="2"><b>{}</b></font>
 		<p><font face="Arial Black" size="2"><b>{}</b></font></td>
 	</tr>)",
              {heading, card.machine.wholeText(ROBS_),
               service ? u":: SERVICE CARD UNIT ::"_s : u":: REGISTER CARD UNIT ::"_s,
               service ? u"SERVISNA KARTICA APARATA"_s : u"REGISTAR KARTICA APARATA"_s});
    PRINT_REGISTER_CARD_TO_TXTFILE_HTML(page, card, kind);
    page.line(u" </table>");
    if (!service)
        page.line(u" <p><br>&nbsp;</p>");
}

void PRINT_REGISTER_CARD_TO_TXTFILE_HTML(HtmlPage& page, const Card& card, CardKind kind)
{
    int number = 0;
    for (const machines::CardItem& item : machines::cardItems()) {
        if (item.source != machines::Source::Register)
            continue;
        if (++number <= itemsAlwaysShown || kind == CardKind::Register || !card.machine.isBlank(item.field))
            itemRow(page, item.name.toString(), card.machine.wholeText(item.field));
    }
    if (card.counters.exists())
        itemRow(page, u"40. Relationship m-e : Odnos m-e"_s, card.counters.shown(ODNOS_));
}

void serviceTable(HtmlPage& page, const Rows& lines, LinesOf style)
{
    page.line(uR"(   <table border="1" bordercolor="#000000" cellpadding="2" cellspacing="0" width="50%">
   <tbody>)");
    for (const tables::Row& line : lines) {
        const bool inBook = style == LinesOf::Book;
        const bool red = inBook || line.date(DAT3_).isValid();
        page.line(u"  \t<tr> ");
        serviceCell(page, u"70"_s, red, line.shown(DAT0_));
        page.append(u" ");
        serviceCell(page, u"20"_s, red, line.wholeText(FLAG_));
        if (inBook)
            serviceCell(page, u"560"_s, red, line.wholeText(TEXT_) + u' ' + line.shown(DAT3_));
        else
            serviceCell(page, red ? u"566"_s : u"560"_s, red, line.wholeText(TEXT_));
        page.line(u"  \t</tr> ");
    }
    page.line(u"   </tbody></table>");
}

void registerCardPage(HtmlPage& page, const Card& card, Records records)
{
    beginPage(page);
    cardTable(page, headingOfOne(card, records), card, CardKind::Register);
    endPage(page, CardKind::Register);
}

void serviceCardPage(HtmlPage& page, const Card& card, Records records, const Rows& lines)
{
    beginPage(page);
    cardTable(page, headingOfOne(card, records), card, CardKind::Service);
    serviceTable(page, lines, LinesOf::OneMachine);
    endPage(page, CardKind::Service);
}

} // namespace books
