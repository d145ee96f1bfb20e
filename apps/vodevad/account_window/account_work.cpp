#include "apps/vodevad/account_window/account_work.h"

#include "apps/vodevad/account_print/account_print.h"
#include "apps/vodevad/account_window/account_help.h"
#include "apps/vodevad/card/register_card.h"
#include "apps/vodevad/entry/entry_form.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/accounts/account/account_balance.h"
#include "shared/accounts/reading/counter_photos.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/accounts/steps/storing.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/help/help_text.h"
#include "shared/notes/dossier.h"
#include "shared/service/service_book.h"

namespace account_window {

using namespace database;
using tables::Row;

AccountWork::AccountWork(const session::Session& session, const MachineAccount& machine,
                         accounts::AccountWorkCopy& items)
    : session_(session), machine_(machine), account_(items), context_{.odnos = machine.odnos},
      browse_(items.items(), items.order(), windows::columns(accountColumns, context_))
{
    browse_.goLast();
}

bool AccountWork::finish(accounts::Step step)
{
    return accounts::storeOrAsk(machine_.sifra, [&] { return account_.VRATI_RACUN_U_ARHIVU(step); })
           == accounts::Ending::Stored;
}

// Whatever is printed, summed or filled in counts from what is stored now. The mark stays on its reading, wherever that
// stands then; where somebody has changed or deleted it, current() of the account is 0.
tables::Result AccountWork::refresh()
{
    if (browse_.row().exists())
        account_.workOn(browse_.current());
    tables::Result result = account_.readAgain();
    if (result && account_.current() != 0)
        browse_.go(account_.current());
    return result;
}

bool AccountWork::readAgain()
{
    return okOrReport(refresh());
}

void AccountWork::calculate()
{
    if (!readAgain())
        return;
    accounts::Verdict verdict;
    const auto calculate = [&] {
        verdict = accounts::OBRACUNAJ_SVE_STAVKE(account_, machine_.odnos);
        return verdict.stored;
    };
    if (accounts::storeOrAsk(machine_.sifra, calculate) != accounts::Ending::Stored)
        return;
    refreshWindow();
    boxes::tone(verdict.agrees ? 1000 : 4000);
    if (verdict.agrees)
        boxes::C_PORUKA(verdict.text, verdict.title);
    else
        boxes::C_GRESKA(verdict.text, verdict.title);
}

void AccountWork::edit()
{
    const bool isMarked = browse_.row().exists();
    if (!readAgain())
        return;
    if (isMarked && account_.current() == 0)
        return accounts::tellOfChange(machine_.sifra);
    entry::UPISUSTAVKU(session_, account_, browse_.current(), {.card = machine_.machine, .records = machine_.records},
                       true, machine_.odnos);
    if (account_.current() != 0) // a corrected date may have moved it
        browse_.go(account_.current());
}

void AccountWork::DODAJ_STAVKU()
{
    if (!finish(account_.add({.group = machine_.grupa, .machine = machine_.machine, .reader = session_.user.number})))
        return;
    browse_.go(account_.current());
    boxes::tone(300);
}

void AccountWork::BRISI_STAVKU()
{
    const Row item = browse_.row();
    if (!item.exists())
        return;
    if (!users::C__SIFRA(users::itemLevel, u"Delete"_s))
        return;
    if (!boxes::F_ND(u"Deletes an item from the card:"_s, item.text(ROBS_) + u' ' + text::dateText(item.date(DAT1_)),
                     u"?"_s, u"DELETE"_s))
        return;
    if (finish(account_.PONISTI_STAVKU(item.record())))
        boxes::tone(500);
}

void AccountWork::BRISI_SVE_STAVKE()
{
    if (!users::C__SIFRA(users::accountLevel, u"Delete"_s))
        return;
    if (!boxes::F_ND(u"Deletes all items from the card\r\nand the empty card:"_s,
                     machine_.machine.text(ROBS_) + u' ' + machine_.machine.text(ROBN_), u"?"_s, u"EMPTY CARD"_s)
        || !finish(account_.cancelAll()))
        return;
    refreshWindow();
    boxes::tone(500);
    boxes::confirmation(u"CARD IS EMPTY"_s, u"OK"_s);
}

void AccountWork::UNIT_RACUN_SALDO()
{
    if (!readAgain())
        return;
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

account_print::OpenAccount AccountWork::toPrint()
{
    return {account_, machine_.machine, [this] { return readAgain(); }};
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
    card::REGISTER_CARD1(session_, browse_.row(), machine_.machine, machine_.records, machine_.protect);
}

void AccountWork::showHelp()
{
    help::show(englishHelp, u"ACCOUNT-CARD UNIT"_s);
    help::show(serbianHelp, u"RAČUN-KARTICA APARATA"_s);
}

} // namespace account_window
