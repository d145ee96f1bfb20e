#include "apps/vodevad/card/card_help.h"
#include "apps/vodevad/card/card_window.h"
#include "apps/vodevad/card/register_card.h"
#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/refusal.h"

namespace card {

using namespace database;
using namespace windows;

namespace {

constexpr CardGrid components{.caption = 1, .field = 35, .fieldWidth = 30, .height = 1, .step = 1};
constexpr CardGrid counters{.caption = 1, .field = 39, .fieldWidth = 26, .height = 1, .step = 1};
constexpr double barWidth = 64;
constexpr double buttonWidth = barWidth / 4;

struct Viewer {
    OpenCard card;
    QString title; // which card it is, for every page
    QString help;  // why it is this one

    Toolbar toolbar(double row) const
    {
        return {.at = cells(row, 1, barWidth, 2),
                .buttonWidth = buttonWidth,
                .ground = {toolbarRed, toolbarRed},
                .buttons = {}};
    }

    void show(const CardPage& page, const CardGrid& grid, double barRow, const std::function<void(Form&)>& add = {})
    {
        withRow(card, page, [&](RowEditor& row) {
            Form form({.title = u"UNIT REGISTER CARD :: "_s + title,
                       .cellsWide = barWidth + 2,
                       .cellsHigh = barRow + 2.4,
                       .labelFont = u"8.Helv"_s,
                       .entryFont = u"8.Helv"_s,
                       .locked = card.protect});
            form.edits(row);
            addFields(form, page, grid, row, card.language);
            if (add)
                add(form);
            Toolbar bar = toolbar(barRow);
            bar.buttons = {Button{.at = {.width = 3 * buttonWidth},
                                  .caption = page.title.toString(),
                                  .font = u"13.Verdana Bold"_s,
                                  .colour = Colours{white, toolbarRed}},
                           helpButton(buttonWidth / 2, [&] { HELP_ZA_UPIS_U_KARTICU(help); }),
                           exitButton(buttonWidth / 2, form)};
            form.add(bar);
            if (page.source != machines::Source::Register)
                boxes::tone(100);
            form.run();
        });
    }

    void run()
    {
        show(REGISTER_CARD11, components, 28.1, [&](Form& form) {
            Toolbar bar = toolbar(26);
            bar.buttons = {Button{.caption = u"DEVICES"_s,
                                  .picture = u"xDEVICES"_s,
                                  .action = [&] { show(REGISTER_CARD12, components, 25); },
                                  .tooltip = u" UNIT DEVICES ; UREĐAJI NA APARATU "_s},
                           Button{.caption = u"COUNTERS"_s,
                                  .picture = u"xCOUNTERS"_s,
                                  .action = [&] { show(REGISTER_CARD13, counters, 25); },
                                  .tooltip = u" UNIT MECHANIC COUNTERS ; MEHANIČKI BROJAČI APARATA "_s},
                           dossierButton(card), serviceBookButton(card)};
            form.add(bar);
        });
    }
};

} // namespace

bool REGISTER_CARD1(const session::Session& session, const tables::Row& item, const tables::Row& machine,
                    Records records, bool xProtect)
{
    const QString busy = u"Stop in network"_s;
    machines::HeldRow held{.table = tables::Table(session.data.folder, machineTable(records))};
    if (!okOrReport(held.table.result(), busy))
        return false;
    held.record = machines::machineRow(held.table, machine, records);
    const tables::Row own = held.record != 0 ? held.table.row(held.record) : machine;
    const bool isOfOwn =
        !item.exists() || accounts::companyOfItems(item.text(VEZA_)) == accounts::companyOfItems(own.text(JMBR_));
    Records shown = records;
    if (!isOfOwn) {
        tables::Table machines(session.data.folder, APS), history(session.data.folder, APSI);
        if (history.result() == tables::Outcome::Held)
            boxes::confirmation(u"HISTORY-REGISTAR-ŠIFARNIK"_s, u"Zauzet u mreži::"_s, true);
        else
            reportRefusal(history.result());
        if (!history)
            return false;
        const accounts::MachineCards cards(machines, history);
        const accounts::MachineCard* card = cards.of(item);
        held.record = card ? card->record : 0;
        if (card) {
            shown = card->records;
            held.table = std::move(shown == Records::Live ? machines : history);
        }
    }
    if (held.record == 0) {
        const QString wanted = item.text(ROBS_) + u' ' + item.text(VEZA_).trimmed() + u' ';
        boxes::confirmation(wanted + text::dateText(item.date(DAT3_)), u"History-Nema registar kartice::"_s, true);
        return false;
    }

    const bool protect = xProtect || records == Records::History;
    if (!protect && !(held.lock = held.table.lock(held.record))) {
        boxes::S_NET(busy);
        return false;
    }
    RowEditor row(held.table, held.record);
    const tables::Row& card = row.row();
    const bool isLive = shown == Records::Live;
    Viewer{.card = {.session = session,
                    .machine = row,
                    .records = shown,
                    .protect = protect,
                    .book = service::MachineBook::of(own, records, records == Records::History)},
           .title = (isLive ? QString() : u"HISTORY "_s) + card.text(ROBS_) + u' ' + card.text(JMBR_).trimmed() + u' '
                    + text::dateText(card.date(DATOTP_)),
           .help = isLive ? presentCardHelp(item) : formerCardHelp(item)}
        .run();
    return true;
}

} // namespace card
