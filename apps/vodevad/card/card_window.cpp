#include "apps/vodevad/card/card_window.h"

#include "platform/boxes/boxes.h"
#include "shared/database/refusal.h"
#include "shared/notes/dossier.h"

namespace card {

using namespace database;
using namespace windows;

void withRow(const OpenCard& card, const CardPage& page, const std::function<void(RowEditor&)>& show)
{
    if (page.source == cards::Source::Register)
        return show(card.machine);
    const TableLayout& layout =
        page.source == cards::Source::Stock ? stockTable(card.records) : counterTable(card.records);
    cards::HeldRow held = cards::holdCard(card.session.data.folder, layout, card.machine.row(), card.records);
    if (!held.table) {
        told(held.table.result(), (card.isHistory() ? page.busyHistory : page.busy).toString());
        return;
    }
    if (!held) {
        told(held.made ? tables::Outcome::Held : held.made, page.locked.toString());
        return;
    }
    RowEditor row(held.table, held.record);
    show(row);
}

void addFields(Form& form, const CardPage& page, const CardGrid& grid, RowEditor& row,
               const settings::Language& language)
{
    double line = page.firstRow;
    for (const CardField& field : page.fields) {
        line += field.look.gap;
        const cards::CardItem& item = cards::cardItem(field.field);
        const QStringView caption = field.english.isEmpty() ? item.name : language.text(field.english, field.serbian);
        form.add(Label{.at = cells(line, grid.caption, grid.field - grid.caption - 0.6, grid.height),
                       .text = caption.trimmed().toString(),
                       .colour = Colours{field.look.colour, windowGround}});
        const double width = field.look.width > 0 ? field.look.width : grid.fieldWidth;
        form.add(Entry{.at = cells(line, grid.field, width, grid.height),
                       .value = row[field.field],
                       .locked = field.look.shownOnly,
                       .font = QString::fromLatin1(field.look.font),
                       .colour = Colours{field.look.colour, windowGround},
                       .tooltip = (field.look.shownOnly ? page.changedElsewhere : item.hint).toString()});
        line += grid.step;
    }
}

Button dossierButton(const OpenCard& card)
{
    return {.caption = QStringLiteral("DOSSIER"),
            .picture = QStringLiteral("xDOSSIER"),
            .action = [&card] {
                notes::DOSIJE_DOC(card.machine.row().wholeText(ROBS_), card.machine.row().text(ROBN_));
            },
            .tooltip = QStringLiteral(" UNIT DOSSIER ; DOSIJE APARATA ")};
}

Button serviceBookButton(const OpenCard& card)
{
    return {.caption = QStringLiteral("SERVICE CARD"),
            .picture = QStringLiteral("xSERVICECARD"),
            .keys = "F2",
            .action = [&card] { service::XX_SERVISNA_KARTICA(card.session, card.book); },
            .tooltip = QStringLiteral(" [F2] ; SERVICE CARD ; SERVISNA KARTICA ")};
}

Button helpButton(double width, Action show)
{
    return {.at = {.width = width},
            .caption = QStringLiteral("Help"),
            .picture = QStringLiteral("xINFO"),
            .keys = "F1",
            .action = std::move(show),
            .tooltip = QStringLiteral(" [F1] ; Help ; Pomoć ")};
}

Button exitButton(double width, Form& form)
{
    return {.at = {.width = width},
            .caption = QStringLiteral("Exit"),
            .picture = QStringLiteral("xEXIT"),
            .keys = "Esc",
            .action = [&form] { form.close(); },
            .tooltip = QStringLiteral(" [Esc] ; Exit ; Izlaz ")};
}

} // namespace card
