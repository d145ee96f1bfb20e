#include "apps/vodevad/clients/client_card.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/change_rows.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"

#include <iterator>

namespace clients {

using namespace database;
using namespace windows;

namespace {

struct CardField {
    tables::Field field;
    QStringView caption; // behind "Company " or "Object "
    double gap = 0;      // free lines above it
};
constexpr CardField cardFields[] = {
    {FMBR_, u""},        {FPIB_, u""},          {FNAME_, u"name", 0.5}, {FNOTE_, u"descript"},
    {FCITY_, u"city"},   {FZIPC_, u"ZIP code"}, {FADDR_, u"address"},   {FFACE_, u"person", 0.5},
    {FMEIL_, u"eMail"},  {FSITE_, u"WEB site"}, {FTEL_, u"telefon"},    {FMOB_, u"mobtel"},
    {FTRN_, u"account"}, {FDRN_, u"swift"},     {FEUR_, u"tax"},        {ZNAK_, u"marking"},
};

constexpr double step = 1.2, captionAt = 3, fieldAt = 25, fieldWidth = 55;
constexpr double top = 0.8, width = 83, height = 1.5 + step * (std::size(cardFields) + 1);

bool is(tables::Field one, tables::Field other)
{
    return qstrcmp(one.name, other.name) == 0;
}

void runCard(const CardWords& words, RowEditor& row, const QString& use, bool nameIsFixed)
{
    constexpr double below = top + height + 0.4;
    Form form({.title = words.title.toString(), .cellsWide = width + 2, .cellsHigh = below + 2.2});
    form.edits(row);
    const auto caption = [&] { return row.row().text(FNAME_).trimmed() + "  (" + use + u')'; };
    const Colours warning{darkRed, windowGround};
    const Item frame = form.add(
        Frame{.at = cells(top, 1, width, height), .caption = caption, .font = u"10.Helv Bold"_s, .colour = warning});
    const auto inFrame = [frame](double line, double column, double wide) {
        return Place{.row = line, .column = column, .width = wide, .height = 1.1, .inside = frame};
    };
    double line = 1.3;
    for (const CardField& each : cardFields) {
        const bool isNumber = is(each.field, FMBR_);
        const bool isCode = is(each.field, FPIB_);
        const bool isName = is(each.field, FNAME_);
        const bool goesToMachines = isName || (words.isVenue && is(each.field, FCITY_));
        const QString text = isNumber ? words.number.toString()
                             : isCode ? words.code.toString()
                                      : words.subject.toString() + each.caption.toString();
        line += each.gap;
        form.add(Label{.at = inFrame(line, captionAt, fieldAt - captionAt - 1),
                       .text = text,
                       .colour = goesToMachines ? warning : Colours{},
                       .tooltip = goesToMachines ? words.hint.toString() : QString()});
        form.add(Entry{.at = inFrame(line, fieldAt, isNumber || isCode ? 24 : fieldWidth),
                       .value = row[each.field],
                       .locked = isNumber || (isCode && words.isVenue) || (goesToMachines && nameIsFixed),
                       .changed = isName ? Action([&form] { form.refresh(); }) : Action()});
        line += step;
    }
    const Action showHelp = [&] {
        boxes::C__PROCITAJ(words.help.toString(), words.helpTitle.toString(), {}, u"H"_s, u"B"_s);
    };
    form.add(Toolbar{
        .at = cells(below, 1, 12, 1.8),
        .buttonWidth = 6,
        .buttons = {
            {.picture = u"3309"_s, .keys = "F1", .action = showHelp, .tooltip = u"Help [F1]"_s},
            {.picture = u"3317"_s, .keys = "Esc", .action = [&] { form.close(); }, .tooltip = u"Exit [Esc]"_s}}});
    double noticeAt = below;
    for (const QStringView notice : {words.notice, words.noticeSerbian}) {
        form.add(Label{.at = cells(noticeAt, 14), .text = notice.toString(), .font = u"8.Helv"_s, .colour = warning});
        noticeAt += 0.9;
    }
    form.run();
}

} // namespace

tables::Row showCard(const CardWords& words, const QString& folder, const tables::TableLayout& layout,
                     tables::RecordNumber record, const QString& use, bool nameIsFixed)
{
    const QString title = words.subject.trimmed().toString();
    tables::Table table(folder, layout); // not that of the list, which stays open
    if (!okOrReport(table.result(), title))
        return {};
    const tables::RowLock onlyHere = table.lock(record);
    if (!onlyHere) {
        boxes::S_NET(title);
        return {};
    }
    RowEditor row(table, record);
    runCard(words, row, use, nameIsFixed);
    return okOrReport(table.close(), title) ? row.row() : tables::Row();
}

void correctMachines(const QString& folder, const tables::Row& card, const std::vector<Repeated>& repeated,
                     const std::function<bool(const tables::Row&)>& belongs)
{
    const auto correct = [&](tables::Row& machine) {
        if (belongs(machine))
            for (const Repeated& each : repeated)
                if (const QString said = card.text(each.field).trimmed(); !said.isEmpty())
                    machine.set(each.ofMachine, said);
    };
    const auto store = [&] {
        const boxes::EC_P wait;
        return bool(tables::changeRows(folder, {{APS, correct}}));
    };
    if (store())
        boxes::C_PORUKA(u"Register card machines are corrected"_s, u"OK Corrected REG Card"_s);
    else
        boxes::C_GRESKA(u"Register card machines were not corrected"_s, u"Not Corrected REG Card"_s);
}

} // namespace clients
