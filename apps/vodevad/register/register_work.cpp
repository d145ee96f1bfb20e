#include "apps/vodevad/register/register_work.h"

#include "apps/vodevad/account_window/account_screen.h"
#include "apps/vodevad/card/register_card.h"
#include "apps/vodevad/register/column_window.h"
#include "apps/vodevad/register/machine_search.h"
#include "apps/vodevad/register/register_help.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/books/card_prints.h"
#include "shared/database/fields.h"
#include "shared/database/maintenance_boxes.h"
#include "shared/database/refusal.h"
#include "shared/machines/machine_rows.h"
#include "shared/service/service_book.h"

#include <QElapsedTimer>
#include <QThread>

namespace register_list {

using namespace database;
using tables::Outcome;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

namespace {

constexpr int patience = 3000; // milliseconds until the list gives up a register that it had open

} // namespace

Table START_DBF_NTX(const QString& folder, Records records)
{
    Table machines(folder, machineTable(records));
    if (machines.result() == Outcome::Held)
        boxes::confirmation(records == Records::Live ? u"UNIT REGISTER"_s : u"UNIT HISTORY-REGISTER"_s,
                            u"Stop network::"_s, true);
    else if (!machines)
        database::reportRefusal(machines.result());
    return machines;
}

RegisterWork::RegisterWork(const session::Session& session, bool protect, Records records, Table& machines)
    : session_(session), protect_(protect),
      machines_(machines), context_{.records = records, .columns = PROCITAJ_PODESAVANJE_BROWSERA(session.data.folder)},
      order_(machines_.orderBy(byName)), browse_(machines_, order_, windows::columns(registerColumns, context_))
{
}

bool RegisterWork::mayDelete() const
{
    return isHistory() ? files::exists(u"history.delete"_s) : !protect_;
}

QString RegisterWork::B_TITLE(const QString& zabrana) const
{
    return language_.text(u"| UNIT Registry | "_s, u"| UNIT Registry | Registar aparata "_s)
           + QString::number(machines_.isOpen() ? machines_.count() : 0) + u" | "_s + zabrana;
}

// -- the table

void RegisterWork::sort(Sorted order)
{
    sorted_ = order;
    order_ = order == Sorted::ByName   ? machines_.orderBy(byName)
             : order == Sorted::ByCode ? machines_.orderBy(byCode)
                                       : machines_.orderBy("DATOTP_", true);
    browse_.setOrder(order_);
}

void RegisterWork::release()
{
    browse_.setOrder({});
    machines_ = {};
}

// Who needed the table alone may need a moment longer.
bool RegisterWork::reopen()
{
    QElapsedTimer waited;
    waited.start();
    {
        const boxes::EC_P wait;
        for (;;) {
            machines_ = Table(session_.data.folder, machineTable(context_.records));
            if (machines_ || waited.elapsed() > patience)
                break;
            wait.step();
            QThread::msleep(50);
        }
    }
    if (machines_) {
        sort(Sorted::ByName);
        return true;
    }
    reportRefusal(machines_.result(), u"* REGISTAR *"_s);
    onLost();
    return false;
}

void RegisterWork::goTo(const Row& machine)
{
    browse_.go(machines::machineRow(machines_, machine, context_.records));
}

void RegisterWork::REKONSTRUKCIJABROWSERA()
{
    const QString whatOf = u"Registra ili Šifarnika"_s;
    if (!boxes::F_ND(u"Rekonstrukcija podataka"_s, whatOf, u"?"_s, u"Rekonstrukcija ®"_s))
        return;
    const Row machine = browse_.row();
    release();
    QStringList skipped;
    {
        const boxes::EC_P wait;
        skipped = NTX_NAPRAVI(session_.data.folder);
    }
    if (!reopen())
        return;
    goTo(machine);
    if (skipped.isEmpty())
        boxes::C_PROCITAJ(u"Rekonstrukcija podataka\r"_s + whatOf, u"GOTOVO"_s);
    else
        reportNotRebuilt(skipped, u"Rekonstrukcija ®"_s);
}

void RegisterWork::chooseColumns()
{
    POSTAVI_PODESAVANJE_BROWSERA(session_.data.folder);
    context_.columns = PROCITAJ_PODESAVANJE_BROWSERA(session_.data.folder);
    browse_.refresh();
}

void RegisterWork::showHelp()
{
    VIDI_HELP(isHistory());
}

// -- searching

void RegisterWork::NADJI_NAZIV()
{
    const QString wanted = askPartOfName();
    if (wanted.isEmpty())
        return;
    if (sorted_ == Sorted::ByCode)
        sort(Sorted::ByName);
    goToName(browse_, machines_, order_, wanted);
}

void RegisterWork::NADJI_SIFRU()
{
    const QString code = askCode();
    if (code.isEmpty())
        return;
    sort(Sorted::ByCode);
    const RecordNumber found = order_.seekNext({code});
    if (found != 0)
        browse_.go(found);
    else
        browse_.goPastEnd();
}

void RegisterWork::LAST_IN_HISTORY()
{
    sort(Sorted::ByTransfer);
    browse_.goFirst();
}

// -- the screens of one machine

void RegisterWork::IZMENI_SLOG()
{
    if (const Row machine = browse_.row(); machine.exists())
        card::RK(session_, machine, context_.records, protect_);
}

void RegisterWork::SERVISNA_KNJIZICA()
{
    if (const Row machine = browse_.row(); machine.exists())
        service::XX_SERVISNA_KARTICA(session_, service::MachineBook::of(machine, context_.records, protect_));
}

void RegisterWork::printCard()
{
    if (const Row machine = browse_.row(); machine.exists())
        books::STAMPAJ_REGISTAR_KARTICU_HTML(session_.data.folder, context_.records, machine);
}

bool RegisterWork::JMBR(const Row& machine) const
{
    if (!machine.isBlank(JMBR_))
        return true;
    const QString important = u" Is very important: ;"
                              " ID of the Company must be entered identically for ;"
                              " any unit that is located in this Company ;"
                              " One written ID number of company must not be changed later ; "_s;
    boxes::C__GRESKA(language_.text(u"Identification number of firms must be registered; ;"_s + important,
                                    u"Matični ili registarski broj firme se mora upisati;"
                                    "Identification number of firms must be registered; ;"_s
                                        + important
                                        + u"; ID matični broj firme mora biti identično upisan za svaki  ;"
                                          " aparat koji se nalazi u toj firmi ; ;"
                                          " Jednom zapisani ID broj firme ne može se više promeniti    ; "_s),
                     u"8. ID of Company : Matični broj firme"_s);
    return false;
}

void RegisterWork::RACUN_APARATA()
{
    const Row machine = browse_.row();
    if (!machine.exists() || !JMBR(machine))
        return;
    account_window::MachineAccount account = account_window::MachineAccount::of(machine, context_.records);
    account.protect = protect_;
    {
        const Table counters(session_.data.folder, counterTable(context_.records), tables::Access::Reading);
        if (!okOrReport(counters.result(), isHistory() ? u"HISTORY: REGISTAR UNIT APCI"_s : u"REGISTAR UNIT APC"_s))
            return;
        account.odnos = account_window::counterRatio(counters, machine, context_.records);
    }
    account_window::APT_RACUN(session_, account);
}

} // namespace register_list
