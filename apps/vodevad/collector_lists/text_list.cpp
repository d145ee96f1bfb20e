// The list as text, 150 characters wide.
#include "apps/vodevad/books/venues.h"
#include "apps/vodevad/collector_lists/lists.h"
#include "platform/text/literals.h"

namespace collector_lists {

using namespace database;
using files::TextReport;
using tables::Row;

namespace {

constexpr int widths[] = {-2, -5, -40, -10, 10, 10, 10, 10, 10, 10, 10, 10}; // negative = aligned to the left
using Cells = std::array<QString, std::size(widths)>;

// A number that is too wide makes the line longer: it is never cut.
void tableLine(TextReport& report, const Cells& cells)
{
    report.line(u"|");
    for (size_t i = 0; i < cells.size(); ++i)
        report.append(u"%1|"_s.arg(cells[i], widths[i]));
}

void dashedLine(TextReport& report)
{
    report.line(QString(150, u'-'));
}

Cells componentCells(const QString& label, const QStringList& parts)
{
    QString cell = label.leftJustified(6);
    for (const QString& part : parts)
        cell += u' ' + part.leftJustified(10, u' ', true);
    return {"", "", cell};
}

void machineLines(TextReport& report, qint64 place, const Row& machine)
{
    const auto text = [&](Field field) { return machine.text(field); };
    const auto number = [&](Field field) { return machine.shown(field).trimmed(); };
    tableLine(report,
              {QString::number(place), text(ROBS_), text(ROBN_), machine.shown(DAT1_), number(ULAZ1_), number(IZLA1_),
               number(PROC1_), number(ULAZ3_), number(IZLA3_), number(GAME_), number(ULAZ2_), number(IZLA2_)});
    tableLine(report, {"", "", text(ROBK_), "", "", "", "", number(ULAZ4_), number(IZLA4_), number(MISTERY_)});
    Cells heading = componentCells(u"Unit"_s, {"Casing", "Computer", "Software"});
    heading.back() = (u"1:"_s + number(ODNOS_)).leftJustified(6);
    tableLine(report, heading);
    tableLine(report, componentCells(u"Type"_s, {text(TIP1_), text(TIP2_), text(TIP3_)}));
    tableLine(report, componentCells(u"Serial"_s, {text(SERBR1_), text(SERBR2_), text(SERBR3_)}));
    dashedLine(report);
}

} // namespace

TextReport textList(const books::Rows& venue)
{
    TextReport report(0);
    books::venueHead(report, venue);
    dashedLine(report);
    tableLine(report, {"BR", "CODE", "NAME OF UNIT", "DATE-READ", "E.IN", "E.OUT", " %  ", "E.BET", "E.WIN", "GAME",
                       "M.IN", "M.OUT"});
    tableLine(report, {"", "", "DESCRIPTION", "", "", "", "", "M.BET", "M.WIN", "MISTERY"});
    dashedLine(report);
    qint64 place = 0;
    for (const Row& machine : venue)
        machineLines(report, ++place, machine);
    books::venueFoot(report, venue);
    return report;
}

} // namespace collector_lists
