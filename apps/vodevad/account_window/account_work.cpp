#include "apps/vodevad/account_window/account_work.h"

#include "apps/vodevad/account_print/account_print.h"
#include "apps/vodevad/account_window/account_help.h"
#include "apps/vodevad/card/register_card.h"
#include "apps/vodevad/entry/entry_form.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/tables/lacking_fields.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/accounts/account_balance.h"
#include "shared/accounts/counter_photos.h"
#include "shared/accounts/item_record.h"
#include "shared/accounts/recalculation.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/help/help_text.h"
#include "shared/notes/dossier.h"
#include "shared/service/service_book.h"

namespace account_window {

using namespace database;
using tables::Row;

namespace {

// The work copy has every field; an old account table may have had no place for what was entered.
void reportLackingFields(const QString& folder, const accounts::AccountWorkCopy& account)
{
    const tables::Table archive(folder, APT, tables::Access::Reading);
    if (!archive || tables::hasAllFields(archive, APT))
        return;
    account.items().forEach([&](Row item) {
        (void)item.setWhole(MERVO_, 0); // the copy's own note
        return okOrReport(tables::hasFieldsFor(archive, item));
    });
}

void reportUnfilled(const QString& machine, const std::vector<QDate>& readings)
{
    if (readings.empty())
        return;
    QStringList dates;
    for (const QDate reading : readings)
        dates += text::dateText(reading);
    boxes::C_GRESKA(u"Čitanje je sačuvano bez brojača: %1\rSledeće se računa od nule: ceo rad aparata kao zarada."
                    "\rUpišite brojače ili obrišite ovo čitanje, pa pritisnite CALCULATION."
                    "\rAko su brojači zaista 0, izaberite operaciju CMC.\r \r"
                    "The reading is stored without counters: %1\rThe next one counts from zero: the machine's whole "
                    "life as profit.\rEnter its counters or delete it, then press CALCULATION."
                    "\rIf they really are 0, pick the operation CMC."_s.arg(dates.join(u", ")),
                    machine);
}

} // namespace

AccountWork::AccountWork(const session::Session& session, const MachineAccount& machine,
                         accounts::AccountWorkCopy& items)
    : session_(session), machine_(machine), account_(items), context_{.odnos = machine.odnos},
      browse_(items.items(), items.order(), windows::columns(accountColumns, context_))
{
    browse_.goLast();
}

void AccountWork::calculate()
{
    const accounts::Verdict verdict = accounts::OBRACUNAJ_SVE_STAVKE(account_, machine_.odnos);
    boxes::tone(verdict.agrees ? 1000 : 4000);
    if (verdict.agrees)
        boxes::C_PORUKA(verdict.text, verdict.title);
    else
        boxes::C_GRESKA(verdict.text, verdict.title);
}

void AccountWork::edit()
{
    const Row item = browse_.row();
    if (accounts::isCancelled(item))
        return boxes::C_GRESKA(u"This item is deleted\rOva stavka je obrisana"_s, u"Stop:"_s);
    entry::UPISUSTAVKU(session_, account_, item.record(), {.card = machine_.machine, .records = machine_.records}, true,
                       machine_.odnos);
}

void AccountWork::DODAJ_STAVKU()
{
    const tables::RecordNumber added = account_.add(
        {.group = machine_.grupa, .company = machine_.machine.text(JMBR_), .reader = session_.user.number});
    browse_.go(added);
    boxes::tone(300);
}

void AccountWork::BRISI_STAVKU()
{
    const Row item = browse_.row();
    if (!item.exists() || accounts::isCancelled(item))
        return;
    if (!users::C__SIFRA(users::itemLevel, u"Delete"_s))
        return;
    if (!boxes::F_ND(u"Deletes an item from the card:"_s, item.text(ROBS_) + u' ' + text::dateText(item.date(DAT1_)),
                     u"?"_s, u"DELETE"_s))
        return;
    // The cancelled item goes to the top of the list; the user goes on where he is.
    const tables::Order order = account_.order();
    const tables::RecordNumber next = order.after(item.record());
    const tables::RecordNumber neighbour = next != 0 ? next : order.after(item.record(), -1);
    account_.PONISTI_STAVKU(item.record());
    browse_.go(neighbour);
    boxes::tone(500);
}

void AccountWork::BRISI_SVE_STAVKE()
{
    if (!users::C__SIFRA(users::accountLevel, u"Delete"_s))
        return;
    if (!boxes::F_ND(u"Deletes all items from the card\r\nand the empty card:"_s,
                     machine_.machine.text(ROBS_) + u' ' + machine_.machine.text(ROBN_), u"?"_s, u"EMPTY CARD"_s))
        return;
    account_.cancelAll();
    boxes::tone(500);
    boxes::confirmation(u"CARD IS EMPTY"_s, u"OK"_s);
}

void AccountWork::UNIT_RACUN_SALDO()
{
    std::vector<Row> items;
    for (const tables::RecordNumber item : account_.order().records())
        items.push_back(account_.items().row(item));
    const accounts::AccountBalance balance = accounts::UNIT_RACUN_SALDO(items,
                                                                        {.machine = machine_.sifra,
                                                                         .line1 = machine_.ime1,
                                                                         .line2 = machine_.ime2,
                                                                         .company = machine_.machine.text(FIRMA_),
                                                                         .companyNumber = machine_.machine.text(JMBR_),
                                                                         .venue = machine_.objekat},
                                                                        machine_.odnos);
    const int print = 2;
    if (boxes::ALERTBOX({.text = balance.text,
                         .buttons = QStringList{u"  OK  "_s, u"Print"_s},
                         .icon = boxes::icons::information,
                         .title = balance.title,
                         .font = u"C"_s,
                         .colour = u"B"_s})
        != print)
        return;
    QString reason;
    if (files::makeFolder(u"TXT"_s)
        && files::writeWhole(balance.file, text::encode(balance.fileText, text::CodePage::Latin1250), &reason))
        boxes::LISTAJ(balance.file);
    else
        boxes::C_GRESKA(balance.file + u'\r' + reason);
}

void AccountWork::FOTO_COUNTER()
{
    const Row item = browse_.row();
    const QDate reading = item.date(DAT1_);
    const QString date = text::dateText(reading);
    const QString code = item.text(ROBS_);
    const QString photos = accounts::CounterPhotos::pattern(session_.data.folder, code, reading);
    if (!accounts::CounterPhotos(session_.data.folder, code).has(reading)) {
        boxes::ALERTBOX({.text = u"Nema fotografije IN-OUT countera za datum: "_s + date
                                 + u";There no photos IN-OUT counter for a date:  "_s + date + u';' + photos,
                         .buttons = QStringList{u"Nastavi"_s},
                         .title = u"Fotos counters for date = "_s + date,
                         .font = u"H"_s,
                         .colour = u"R"_s,
                         .pictureFile = u"BMP\\xEOS.GIF"_s});
        return;
    }
    const QString viewer = files::GDE_EXE() + u"\\SNAPVIEW.EXE"_s;
    if (!programs::isPresent(viewer)) {
        boxes::C_GRESKA(u"Nema programa za pregled fotografija:\r"_s + viewer, u"Stop"_s);
        return;
    }
    if (const auto viewed = programs::startAndWait(viewer, {photos, u"/800x600"_s, u"/win"_s}); !viewed)
        boxes::C_GRESKA(viewer + u'\r' + viewed.reason, u"Stop"_s);
}

account_print::OpenAccount AccountWork::toPrint() const
{
    return {session_.data.folder, machine_.machine, machine_.records, account_.items(), account_.order()};
}

void AccountWork::STAMPAJ1()
{
    account_print::STAMPAJ1(toPrint());
}

void AccountWork::STAMPAJ2()
{
    account_print::STAMPAJ2(toPrint());
}

void AccountWork::STAMPAJ4()
{
    account_print::STAMPAJ4(toPrint());
}

void AccountWork::showDossier()
{
    notes::DOSIJE_DOC(machine_.machine.wholeText(ROBS_), machine_.machine.text(ROBN_));
}

void AccountWork::SERVISNA_KNJIZICA()
{
    service::XX_SERVISNA_KARTICA(session_,
                                 service::MachineBook::of(machine_.machine, machine_.records, machine_.protect));
}

void AccountWork::showRegisterCard()
{
    const Row item = browse_.row();
    card::REGISTER_CARD1(session_, accounts::isCancelled(item) ? Row() : item, machine_.machine, machine_.records,
                         machine_.protect);
}

void AccountWork::showHelp()
{
    help::show(englishHelp, u"ACCOUNT-CARD UNIT"_s);
    help::show(serbianHelp, u"RAČUN-KARTICA APARATA"_s);
}

bool AccountWork::store()
{
    const std::vector<QDate> unfilled = account_.unfilledDates();
    for (;;) {
        const tables::Result answer = account_.VRATI_RACUN_U_ARHIVU();
        if (okOrReport(answer)) {
            if (machine_.records == Records::Live) {
                reportLackingFields(session_.data.folder, account_);
                reportUnfilled(machine_.sifra, unfilled);
            }
            return true;
        }
        if (accounts::AccountWorkCopy::isRowBusy(answer))
            continue;
        constexpr int yes = 1, no = 2;
        const int again = boxes::ALERTBOX({.text = u"Čitanja još nisu upisana u račun. Pokušati ponovo?;"
                                                   "The readings are not stored yet. Try again?; ;"
                                                   "Ne = izmene se odbacuju | No = the changes are lost"_s,
                                           .buttons = QStringList{u"  Da | Yes  "_s, u"  Ne | No  "_s},
                                           .icon = boxes::icons::warning,
                                           .title = machine_.sifra,
                                           .font = u"H"_s,
                                           .colour = u"R"_s});
        if (again != yes)
            return again == no;
    }
}

} // namespace account_window
