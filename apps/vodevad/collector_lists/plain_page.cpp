// The list of plain tables: the parts of each machine on the left, its counters and room for the new ones on the right.
#include "apps/vodevad/collector_lists/lists.h"
#include "platform/text/literals.h"

namespace collector_lists {

using namespace database;
using files::HtmlPage;
using tables::Row;

namespace {

QString counter(const Row& machine, Field field)
{
    return machine.shown(field).trimmed().rightJustified(17);
}

void head(HtmlPage& page, const Row& first)
{
    page.line(u"<html>\n<head>");
    page.declareCharacterSet();
    page.line(uR"(<title>UNIT_FOR_RODUZUVE</title>
</head>
<body leftmargin="0">
<table border="1" width="47%" cellspacing="0" bordercolor="#000000" cellpadding="2">)");
    const std::pair<QString, Field> rows[] = {
        {u"Objekat"_s, OBJEKAT_}, {u"Adresa"_s, ADRESA_}, {u"Mesto"_s, MESTO_}, {u"Firma"_s, FIRMA_}};
    for (const auto& [label, field] : rows) {
        page.line(uR"(	<tr>
		<td width="110" bordercolor="#C0C0C0" nowrap><b><font face="Arial" size="2">{}</font></b></td>
		<td width="500" bordercolor="#C0C0C0" nowrap><b><font face="Arial" size="2">{}</font></b></td>
	</tr>)",
                  {label, first.wholeText(field)});
    }
    page.line(uR"(	<tr>
		<td width="110" bordercolor="#C0C0C0" nowrap><b><font face="Arial" size="2">Mat.br.</font></b></td>
		<td width="500" bordercolor="#C0C0C0" nowrap><font face="Arial" size="2"><b>{}</b></font></td>
	</tr>
</table>)",
              {first.wholeText(JMBR_)});
}

void nameAndElectronicCounters(HtmlPage& page, const Row& machine)
{
    page.line(uR"(	<tr>
		<td width="100" bgcolor="#FFFF00" rowspan="2" bordercolor="#C0C0C0" nowrap><b>
		<font face="Arial" size="2">{}</font></b><p>&nbsp;</td>
		<td width="300" rowspan="2" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px; border-top-style: solid; border-top-width: 1px" nowrap>
		<font face="Arial" size="2"><b>{}</b></font><p>
		<font face="Arial" size="2"><b>{}</b></font></td>
		<td width="80" bgcolor="#FFFF00" align="center" style="border-top-style: solid; border-top-width: 1px" nowrap><b><font face="Arial" size="2">Date|Time</font></b></td>)",
              {machine.wholeText(ROBS_), machine.wholeText(ROBN_), machine.wholeText(ROBK_)});
    for (const QString& label : {u"E.IN"_s, u"E.OUT"_s, u"E.BET"_s, u"E.WIN"_s})
        page.line(
            uR"(		<td width="100" bgcolor="#FFFF00" align="center" style="border-top-style: solid; border-top-width: 1px" nowrap><b><font face="Arial" size="2">{}</font></b></td>)",
            {label});
    page.line(
        uR"(		<td width="100" bgcolor="#FFFF00" align="center" style="border-right-style: solid; border-right-width: 1px; border-top-style: solid; border-top-width: 1px" nowrap><b><font face="Arial" size="2">Game</font></b></td>
	</tr>
	<tr>
		<td width="80" style="border-left-style: solid; border-left-width: 1px" nowrap><b><font face="Arial" size="2">{}</font></b></td>)",
        {machine.shown(DAT1_)});
    for (const Field field : {ULAZ1_, IZLA1_, ULAZ3_, IZLA3_})
        page.line(uR"(		<td width="100" nowrap><b><font face="Arial" size="2">{}</font></b></td>)",
                  {counter(machine, field)});
    page.line(
        uR"(		<td width="100" style="border-right-style: solid; border-right-width: 1px" nowrap><b><font face="Arial" size="2">{}</font></b></td>
	</tr>)",
        {counter(machine, GAME_)});
}

void components(HtmlPage& page, const Row& machine)
{
    page.line(uR"(	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><b><font face="Arial" size="2">Kabinet:</font></b></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px" nowrap><font face="Arial" size="2"><b>{} - {}</b></font></td>
		<td width="80" rowspan="3" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" style="border-right-style: solid; border-right-width: 1px" nowrap>&nbsp;</td>
	</tr>
	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><b><font face="Arial" size="2">Computer:</font></b></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px; border-right-style: solid; border-right-width: 1px" nowrap ><font face="Arial" size="2"><b>{} - {}</b></font></td>
	</tr>
	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><b><font face="Arial" size="2">Software:</font></b></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px; border-right-style: solid; border-right-width: 1px" nowrap ><font face="Arial" size="2"><b>{} - {}</b></font></td>
	</tr>)",
              {machine.wholeText(TIP1_), machine.wholeText(SERBR1_), machine.wholeText(TIP2_),
               machine.wholeText(SERBR2_), machine.wholeText(TIP3_), machine.wholeText(SERBR3_)});
}

void mechanicalCounters(HtmlPage& page, const Row& machine)
{
    page.line(uR"(	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><font face="Arial" size="2"><b>Monitors:</b></font></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px" nowrap ><font face="Arial" size="2"><b>{}   {}</b></font></td>
		<td width="80" bgcolor="#FFFF00" align="center" nowrap ><b><font face="Arial" size="2">Relation</font></b></td>)",
              {machine.wholeText(SERBR11_), machine.wholeText(SERBR12_)});
    for (const QString& label : {u"M.IN"_s, u"M.OUT"_s, u"M.BET"_s, u"M.WIN"_s})
        page.line(
            uR"(		<td width="100" bgcolor="#FFFF00" align="center" nowrap ><b><font face="Arial" size="2">{}</font></b></td>)",
            {label});
    page.line(
        uR"(		<td width="100" bgcolor="#FFFF00" align="center" style="border-right-style: solid; border-right-width: 1px" nowrap ><b><font face="Arial" size="2">Mistery</font></b></td>
	</tr>
	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><font face="Arial" size="2"><b>Bill Acceptor:</b></font></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px" nowrap ><font face="Arial" size="2"><b>{} - {}</b></font></td>
		<td width="80" nowrap ><b><font face="Arial" size="2">{}</font></b></td>)",
        {machine.wholeText(TIP13_), machine.wholeText(SERBR13_), counter(machine, ODNOS_)});
    for (const Field field : {ULAZ2_, IZLA2_, ULAZ4_, IZLA4_})
        page.line(uR"(		<td width="100" nowrap ><b><font face="Arial" size="2">{}</font></b></td>)",
                  {counter(machine, field)});
    page.line(
        uR"(		<td width="100" style="border-right-style: solid; border-right-width: 1px" nowrap ><b><font face="Arial" size="2">{}</font></b></td>
	</tr>)",
        {counter(machine, MISTERY_)});
}

void devices(HtmlPage& page, const Row& machine)
{
    page.line(uR"(	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><font face="Arial" size="2"><b>Tiket printer:</b></font></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px" nowrap ><font face="Arial" size="2"><b>{} - {}</b></font></td>
		<td width="80" rowspan="3" style="border-bottom-style: solid; border-bottom-width: 1px" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" style="border-bottom-style: solid; border-bottom-width: 1px" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" style="border-bottom-style: solid; border-bottom-width: 1px" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" style="border-bottom-style: solid; border-bottom-width: 1px" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" style="border-bottom-style: solid; border-bottom-width: 1px" nowrap >&nbsp;</td>
		<td width="100" rowspan="3" style="border-right-style: solid; border-right-width: 1px; border-bottom-style: solid; border-bottom-width: 1px" nowrap >&nbsp;</td>
	</tr>
	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><font face="Arial" size="2"><b>Hopper:</b></font></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px; border-right-style: solid; border-right-width: 1px" nowrap ><font face="Arial" size="2"><b>{} - {}</b></font></td>
	</tr>
	<tr>
		<td width="100" bordercolor="#C0C0C0" bgcolor="#FFFF00" nowrap ><font face="Arial" size="2"><b>Card Reader:</b></font></td>
		<td width="300" bordercolor="#C0C0C0" style="border-left-style: solid; border-left-width: 1px; border-right-style: solid; border-right-width: 1px; border-bottom-style: solid; border-bottom-width: 1px" nowrap ><font face="Arial" size="2"><b>{} - {}</b></font></td>
	</tr>)",
              {machine.wholeText(TIP14_), machine.wholeText(SERBR14_), machine.wholeText(TIP15_),
               machine.wholeText(SERBR15_), machine.wholeText(TIP16_), machine.wholeText(SERBR16_)});
}

} // namespace

HtmlPage plainPage(const books::Rows& venue)
{
    HtmlPage page(0);
    head(page, venue.front());
    for (const Row& machine : venue) {
        page.line(uR"(<p>&nbsp;</p>
<table border="1" width="96%" cellspacing="0" bordercolor="#000000" cellpadding="2">)");
        nameAndElectronicCounters(page, machine);
        components(page, machine);
        mechanicalCounters(page, machine);
        devices(page, machine);
        page.line(u"</table>");
    }
    page.line(uR"(<p>&nbsp;</p>
<table border="1" width="47%" cellspacing="0" bordercolor="#000000" cellpadding="2">
	<tr>
		<td width="110" bordercolor="#C0C0C0" nowrap ><b><font face="Arial" size="2">Br.aparata</font></b></td>
		<td width="500" bordercolor="#C0C0C0" nowrap ><b><font face="Arial" size="2">{}</font></b></td>
	</tr>
	</table>
</body>
</html>)",
              {QString::number(venue.size())});
    return page;
}

} // namespace collector_lists
