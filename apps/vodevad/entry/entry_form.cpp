#include "apps/vodevad/entry/clear_memory.h"
#include "apps/vodevad/entry/commission_window.h"
#include "apps/vodevad/entry/company_picker.h"
#include "apps/vodevad/entry/counter_grid.h"
#include "apps/vodevad/entry/entry_header.h"
#include "apps/vodevad/entry/item_help.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/database/refusal.h"

namespace entry {

using namespace database;
using namespace windows;

namespace {

// What went to the history stays as it is, unless the office allows it by a file in the program folder.
bool isProtected(const tables::Row& item, bool edit_kljuc)
{
    return !edit_kljuc || (item.date(DAT3_).isValid() && !files::exists(u"history.edit"_s));
}

void CONTROL_HELP()
{
    Form form({.title = u"Control Help"_s});
    form.add(Image{.at = cells(0, 0), .name = u"BMP\\CONTROL_EM.GIF"_s});
    form.run();
}

void showHelp(const EntryWork& work)
{
    const ItemHelp help = HELP_ZA_UPIS_U_STAVKU(work.item.row(), work.machine.card);
    boxes::C__PROCITAJ(help.text, help.title, help.icon, u"H"_s, help.colour);
}

void addTitle(EntryWork& work)
{
    Form& form = work.form;
    const auto itsDate = [&work] { return text::dateText(work.item.row().date(DAT1_)); };
    const QString bold = u"9.Helv Bold"_s;
    form.add(Image{.at = pixels(0, 0, 32, 32), .name = u"11065"_s});
    form.add(Label{.at = cells(0, 5),
                   .text = [itsDate] { return u"UNIT ACCOUNT CARD: COUNTERS "_s + itsDate(); },
                   .font = u"14.Verdana Bold"_s,
                   .colour = Colours{darkRed, windowGround}});
    if (work.item.row().date(DAT3_).isValid())
        form.add(Label{.at = cells(-0.5, 81),
                       .text = u" HISTORY"_s,
                       .font = u"9.Verdana Bold"_s,
                       .colour = Colours{readableText, pink}});
    form.add(Label{.at = cells(1, 30), .text = u"State to a previous date:"_s, .font = bold});
    form.add(
        Label{.at = cells(1, 52), .text = [&work] { return text::dateText(work.previous.reading); }, .font = bold});
    form.add(Label{.at = cells(1, 74), .text = u"state here:"_s, .font = bold});
    form.add(Label{.at = cells(1, 83), .text = itsDate, .font = bold});
}

void addTools(EntryWork& work)
{
    Form& form = work.form;
    double column = 2;
    const auto tool = [&](double width, Button button, int tone) {
        button.at = cells(29.5, column, width - 0.3, 1.4);
        column += width;
        button.action = [&work, tone, action = button.action] {
            action();
            if (tone)
                boxes::tone(tone);
            work.form.refresh();
        };
        form.add(std::move(button));
    };
    tool(28,
         {.caption = u"COMMISSION ( Provizija )"_s,
          .keys = "Alt+P",
          .enabled = !work.oprotect,
          .action =
              [&work] {
                  entry::UPISUSTAVKU_PROFIT(work.reading, work.previous, work.oprotect);
                  if (work.store() == accounts::Ending::Lost)
                      work.form.close();
              },
          .tooltip = u" Calculate commissions ; Izračunavanje provizije "_s,
          .font = u"10.Arial Bold"_s},
         100);
    tool(28,
         {.caption = u"Clear Memory Mechanical Counters"_s,
          .enabled = !work.oprotect,
          .action = [&work] { _LISTA_DATUMA_NULIRANJA_MECHANIC(work); },
          .tooltip = u" Operation is permitted only with special authorization ;"
                     " Operacija je dozvoljena samo uz posebno ovlašćenje "_s},
         0);
    tool(11,
         {.caption = u"Control"_s,
          .action = [&work] { work.lControl = !work.lControl; },
          .tooltip = u" Control SHOW/HIDE ; Kontrolu PRIKAŽI/SAKRIJ"_s},
         100);
    tool(11,
         {.caption = u"Control Help"_s,
          .action = CONTROL_HELP,
          .tooltip = u" Explanation of control ; Objašnjenje rada kontrole"_s},
         100);
    tool(5.3, {.picture = u"b_hlp"_s, .action = [&work] { showHelp(work); }, .tooltip = u"Help [F1]"_s}, 0);
    form.add(Button{.at = cells(29.5, column, 5.3, 1.4),
                    .picture = u"b_end"_s,
                    .action = [&work] { work.form.close(); },
                    .tooltip = u"Exit [Esc]"_s});
    form.add(Button{.keys = "Alt+M", .enabled = !work.oprotect, .action = [&work] {
                        ALT_M(work.item);
                        work.form.refresh();
                        boxes::tone(4000);
                    }});
}

} // namespace

EntryWork::EntryWork(const session::Session& of, accounts::AccountWorkCopy& itemsOf, tables::RecordNumber record,
                     const EntryMachine& whose, bool edit_kljuc, qint64 ratio)
    : session(of), machine(whose), reading(itemsOf, record), item(reading.table(), reading.record),
      previous(reading.countedFrom()), odnos(ratio), oprotect(isProtected(item.row(), edit_kljuc)),
      form({.title = u"ITEM on the Account | STAVKA na Računu "_s + item.row().text(ROBS_),
            .mayClose = [this] { return store() != accounts::Ending::Open; }})
{
    form.edits(item);
}

void EntryWork::calculate()
{
    reading.OBRACUNAJ_JEDNU_STAVKU1();
    boxes::tone(2000);
    form.refresh();
}

accounts::Ending EntryWork::store()
{
    if (oprotect)
        return accounts::Ending::Stored;
    const tables::Row typed = item.row();
    const accounts::Ending ending = accounts::storeOrAsk(typed.text(ROBS_), [this] { return reading.store(); });
    if (ending == accounts::Ending::Stored)
        okOrReport(reading.hasRoom(typed));
    else if (ending != accounts::Ending::Open)
        reading.giveUp();
    return ending;
}

void UPISUSTAVKU(const session::Session& session, accounts::AccountWorkCopy& account, tables::RecordNumber item,
                 const EntryMachine& machine, bool edit_kljuc, qint64 odnos)
{
    if (!account.items().row(item).exists()) {
        boxes::C_GRESKA(u"Add new items in the Account\rDodaj novu stavku u račun"_s, u"Stop:"_s);
        return;
    }
    EntryWork work(session, account, item, machine, edit_kljuc, odnos);
    addTitle(work);
    const Item date = addHeader(work);
    addCounterPairs(work);
    addGameCounters(work);
    addTools(work);
    if (!work.oprotect)
        work.form.focus(date);
    work.form.run();
}

} // namespace entry
