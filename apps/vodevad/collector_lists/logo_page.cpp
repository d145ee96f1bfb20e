// The list with the logo: under each counter of the last reading an empty cell for the new one.
#include "apps/vodevad/collector_lists/lists.h"
#include "platform/text/literals.h"

namespace collector_lists {

using namespace database;
using files::HtmlPage;
using tables::Row;

namespace {

struct Counter {
    QStringView label;
    Field field;
    QStringView tagEnd = {};
};

constexpr Counter electronic[] = {{u"E.IN=  ", ULAZ1_}, {u"E.OUT= ", IZLA1_}, {u"E.BET= ", ULAZ3_},
                                  {u"E.WIN= ", IZLA3_}, {u"E.GAM= ", GAME_},  {u"E.MIS= ", MISTERY_}};
constexpr Counter mechanical[] = {{u"M.IN=  ", ULAZ2_}, {u"M.OUT= ", IZLA2_},      {u"M.BET= ", ULAZ4_},
                                  {u"M.WIN= ", IZLA4_}, {u"M.GAM=", GAME1_, u" "}, {u"M.MIS=", MISTERY1_}};

void head(HtmlPage& page, const Row& first)
{
    page.line(uR"(  <!DOCTYPE HTML PUBLIC "-//W3C//DTD HTML 4.01 Transitional//EN">
  <html><head>)");
    page.declareCharacterSet();
    page.line(uR"(  <title>OBJECT AND UNIT</title></head>
  <body leftmargin="40" topmargin="10" rightmargin="40" bottommargin="10">
  <table style="border-width:0; width: 1053px; height: 30px" border="1" cellpadding="2" cellspacing="0" bgcolor="#C0C0C0">
  	<tbody><tr>
  		<td bordercolor="#000000" height="20" width="160" style="border-style: none; border-width: medium">
  		<img src="LOG.BMP" border="0" height="80" width="148"></td>
  		<td bordercolor="#000000" height="20" width="265" style="word-spacing: 0; line-height: 100%; border-style: none; border-width: medium; margin: 0">
             <b><font face="Arial">{}</font></b><p><font face="Arial"><b>{}</b></font></p></td>
  		<td bordercolor="#000000" height="20" width="236" style="border-style: none; border-width: medium"><font face="Arial">
  		<b>{}</b></font></td>
  		<td bordercolor="#000000" height="20" width="231" style="border-style: none; border-width: medium"><font face="Arial">
  		<b>{}</b></font></td>
  		<td bordercolor="#000000" height="20" width="107" style="border-style: none; border-width: medium"><font face="Arial">
  		<b>{}</b></font></td>
  	</tr>
  </tbody></table>
  <table style="border-width:0; border-collapse: collapse; width: 1053px;" border="1">
  	<tbody>
         <tr>
  		<td style="border-style: none; border-width: medium">&nbsp;</td>
  	</tr>
  </tbody></table>)",
              {first.wholeText(OBJEKAT_), first.wholeText(MESTO_), first.wholeText(ADRESA_), first.wholeText(FIRMA_),
               first.wholeText(JMBR_)});
}

void identity(HtmlPage& page, const Row& machine)
{
    page.line(
        uR"(          <table style="width: 1046px;" border="3" bordercolor="#000000" cellpadding="2" cellspacing="0">
  	<tbody>
  	<tr>
  		<td bordercolor="#000000" bgcolor="#ffff00" height="20" nowrap="nowrap" width="60">
  		<font face="Arial" size="2"><b>{}</b></font></td>
  		<td bordercolor="#000000" bgcolor="#ffff00" height="20" nowrap="nowrap" width="351">
  		<font face="Arial" size="2"><b>{}</b></font></td>
  		<td bordercolor="#000000" bgcolor="#ffff00" height="20" nowrap="nowrap" width="60">
  		<b><font face="Arial" size="2">1:{}</font></b></td>
  		<td bordercolor="#000000" bgcolor="#ffff00" height="20" nowrap="nowrap" width="190">
  		<font face="Arial" size="2"><b>Kabinet: {}</b></font></td>
  		<td bordercolor="#000000" bgcolor="#ffff00" height="20" nowrap="nowrap" width="171">
  		<font face="Arial" size="2"><b>Computer: {}</b></font></td>
  		<td bordercolor="#000000" bgcolor="#ffff00" height="20" nowrap="nowrap" width="163">
  		<font face="Arial" size="2"><b>Software: {}</b></font></td>
  	</tr>
  	</tbody></table>)",
        {machine.wholeText(ROBS_), machine.wholeText(ROBN_), QString::number(machine.whole(ODNOS_)),
         machine.wholeText(SERBR1_), machine.wholeText(SERBR2_), machine.wholeText(SERBR3_)});
}

void counterRow(HtmlPage& page, const QString& firstCell, std::span<const Counter> counters, const Row& machine)
{
    page.line(uR"(  	<tr>
  		<th bordercolor="#000000" height="20" nowrap="nowrap" width="110"><b>
  		<font face="Arial" size="2">{}</font></b></th>)",
              {firstCell});
    for (const Counter& counter : counters) {
        page.line(uR"(  		<th bordercolor="#000000" height="20" nowrap="nowrap" width="155"{}><b>
  		<font face="Arial" size="2">{}{}</font></b></th>)",
                  {counter.tagEnd.toString(), counter.label.toString(), machine.shown(counter.field)});
    }
    page.line(u"  \t</tr>");
}

void emptyCells(HtmlPage& page, int count)
{
    for (int i = 0; i < count; ++i)
        page.line(uR"(  		<th bordercolor="#000000" height="20" nowrap="nowrap" width="155">&nbsp;</th>)");
}

void readings(HtmlPage& page, const Row& machine)
{
    page.line(
        uR"(     <table style="width: 1036px; height: 70px" border="3" bordercolor="#000000" cellpadding="2" cellspacing="0">
  	<tbody>)");
    counterRow(page, machine.shown(DAT1_), electronic, machine);
    page.line(uR"(  	<tr>
  		<th bordercolor="#000000" height="20" nowrap="nowrap" width="110">&nbsp;</th>)");
    emptyCells(page, 6);
    page.line(u"  \t</tr>");
    counterRow(page, u"Time/"_s + machine.shown(PROC1_).trimmed() + u'%', mechanical, machine);
    page.line(uR"(  	<tr>
  		<th bordercolor="#000000" height="20" width="110">&nbsp;</th>)");
    emptyCells(page, 4);
    for (int i = 0; i < 2; ++i) {
        page.line(uR"(  		<th bordercolor="#000000" height="20" nowrap="nowrap" width="155" align="left"><b>
  		<font face="Arial" size="2">                </font></b></th>)");
    }
    page.line(u"  \t</tr>\n  \t</tbody></table>");
}

} // namespace

HtmlPage logoPage(const books::Rows& venue)
{
    HtmlPage page(0);
    head(page, venue.front());
    for (const Row& machine : venue) {
        page.line(
            uR"(  <table style="width: 1054px; height: 30px" border="1" bordercolor="#000000" cellpadding="2" cellspacing="0">
  	<tbody><tr><th bordercolor="#000000" height="20" nowrap="nowrap" width="1046">)");
        identity(page, machine);
        readings(page, machine);
        page.line(u"  </th></tr>\n  </tbody></table>");
    }
    page.line(uR"(          <table border="1" bordercolor="#000000" cellpadding="2" cellspacing="0" width="47%">
  	<tbody>
  	<tr>
  		<td bordercolor="#C0C0C0" nowrap="nowrap" width="116">
  		<b><font face="Arial" size="2">Ukupno aparata</font></b></td>
  		<td bordercolor="#C0C0C0" nowrap="nowrap" width="535">
  		<b><font face="Arial" size="2">{}</font></b></td>
  	</tr>
  	</tbody></table>
  </body>
  </html>)",
              {QString::number(venue.size())});
    return page;
}

} // namespace collector_lists
