#include "apps/vodevad/card/card_window.h"

#include "platform/text/literals.h"
#include "shared/database/refusal.h"
#include "shared/notes/dossier.h"

namespace card {

using namespace database;
using namespace windows;

void withRow(const OpenCard& card, const CardPage& page, const std::function<void(RowEditor&)>& show)
{
    if (page.source == machines::Source::Register)
        return show(card.machine);
    const TableLayout& layout =
        page.source == machines::Source::Stock ? stockTable(card.records) : counterTable(card.records);
    machines::HeldRow held = machines::holdCard(card.session.data.folder, layout, card.machine.row(), card.records);
    if (!held.table) {
        reportRefusal(held.table.result(), (card.isHistory() ? page.busyHistory : page.busy).toString());
        return;
    }
    if (held.record != 0 && !held)
        return reportRefusal(tables::Outcome::Held, page.locked.toString());
    RowEditor row = held.record != 0 ? RowEditor(held.table, held.record)
                                     : RowEditor(held.table, machines::newCard(held.table, card.machine.row()));
    show(row);
}

void addFields(Form& form, const CardPage& page, const CardGrid& grid, RowEditor& row,
               const settings::Language& language)
{
    double line = page.firstRow;
    for (const CardField& field : page.fields) {
        line += field.look.gap;
        const machines::CardItem& item = machines::cardItem(field.field);
        const QStringView caption = field.english.isEmpty() ? item.name : language.text(field.english, field.serbian);
        const Place at = cells(line, grid.caption, grid.field - grid.caption - 0.6, grid.height);
        const QString text = caption.trimmed().toString();
        if (grid.onPicture)
            form.add(Button{.at = at, .caption = text, .left = true});
        else
            form.add(Label{.at = at, .text = text, .colour = Colours{field.look.colour, windowGround}});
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
    return {.caption = u"DOSSIER"_s,
            .picture = u"xDOSSIER"_s,
            .action =
                [&card] {
                    const tables::Row machine = card.machine.row();
                    notes::DOSIJE_DOC(machine.wholeText(ROBS_), machine.text(ROBN_));
                },
            .tooltip = u" UNIT DOSSIER ; DOSIJE APARATA "_s};
}

Button serviceBookButton(const OpenCard& card)
{
    return {.caption = u"SERVICE CARD"_s,
            .picture = u"xSERVICECARD"_s,
            .keys = "F2",
            .action =
                [&card] {
                    service::MachineBook book = card.book;
                    book.name = card.machine.row().text(ROBN_); // may have been typed since the card was opened
                    service::XX_SERVISNA_KARTICA(card.session, book);
                },
            .tooltip = u" [F2] ; SERVICE CARD ; SERVISNA KARTICA "_s};
}

Button helpButton(double width, Action show, const QString& tooltip)
{
    return {.at = {.width = width},
            .caption = u"Help"_s,
            .picture = u"xINFO"_s,
            .keys = "F1",
            .action = std::move(show),
            .tooltip = tooltip};
}

Button exitButton(double width, Form& form)
{
    return {.at = {.width = width},
            .caption = u"Exit"_s,
            .picture = u"xEXIT"_s,
            .keys = "Esc",
            .action = [&form] { form.close(); },
            .tooltip = u" [Esc] ; Exit ; Izlaz "_s};
}

} // namespace card
