// The boxes around adding, duplicating and removing a machine, and around its way into history.
#include "apps/vodevad/register/history_transfer.h"
#include "apps/vodevad/register/machine_set.h"
#include "apps/vodevad/register/register_help.h"
#include "apps/vodevad/register/register_work.h"
#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"

namespace register_list {

using namespace database;
using tables::Outcome;
using tables::Row;

bool RegisterWork::refusesHistory() const
{
    if (!isHistory())
        return false;
    boxes::C_GRESKA(u"Operation does not work with unit history\r"
                    "Operacija ne radi sa vodevadma u istoriji"_s,
                    u"HISTORY:"_s);
    return true;
}

void RegisterWork::reportRefusedCards(const MachineChange& change) const
{
    for (const tables::Result& card : change.refusedCards)
        reportRefusalBriefly(card);
}

void RegisterWork::DODAJ_SLOG()
{
    if (refusesHistory() || !users::C__SIFRA(users::registerLevel, u"Dodaj"_s))
        return;
    const qint64 number = boxes::EUPIS(0, 5, u"New code:"_s, u"Nova šifra"_s);
    if (number <= 0)
        return;
    const QString code = codeText(number);
    const MachineChange added = addMachine(machines_, code);
    if (added.result == Outcome::Changed)
        return boxes::C_GRESKA(u"ŠIFRA = %1 postoji"_s.arg(code), u"Stop"_s);
    if (!added)
        return reportRefusalBriefly(added.result.named(u"REGISTAR-ŠIFARNIK"_s));
    sort(Sorted::ByName);
    browse_.go(added.machine);
    reportRefusedCards(added);
}

void RegisterWork::DUPLICATE()
{
    const Row machine = browse_.row();
    if (!machine.exists() && browse_.count() > 0)
        return;
    if (!boxes::C__NEDA(u"Dupliciranje izabrane registarske kartice aparata.;"
                        "Koristi se kod upisa više aparata u isti objekat,;"
                        "U duplikatu se menja samo naziv firme ili objekta.; ;"
                        "Duplicate selected apparatus register card.;"
                        "Used with enrollment more apparatus in the same object,;"
                        "Duplicate is changed only name of company or object.; "_s,
                        u"Duplicate register card "_s + machine.text(ROBS_)))
        return;
    if (refusesHistory() || !users::C__SIFRA(users::registerLevel, u"Dupliciraj"_s)
        || !users::C__SIFRA(users::itemLevel))
        return;
    QString code;
    const MachineChange made = duplicateMachine(machines_, machine, code);
    if (made.result == Outcome::Missing)
        return boxes::C_GRESKA(u"Nema slobodne šifre iza 99999\rThere is no free code after 99999"_s, u"Stop"_s);
    if (!made)
        return reportRefusalBriefly(made.result.named(u"REGISTAR-ŠIFARNIK"_s));
    sort(Sorted::ByName);
    browse_.go(made.machine);
    reportRefusedCards(made);
    boxes::tone(2000);
    boxes::C_PORUKA(u"Duplication is executed"_s, u"Duplication"_s);
}

void RegisterWork::BRISI_SLOG()
{
    const Row machine = browse_.row();
    if (!machine.exists() || (!mayDelete() && refusesHistory()))
        return;
    const QString operation = isHistory() ? u"Briši History"_s : u"Briši"_s;
    if (!users::C__SIFRA(users::registerLevel, operation)
        || !boxes::F_ND(u"Briši iz spiska:"_s, machine.text(ROBS_) + u' ' + machine.text(ROBN_), u"X"_s, operation))
        return;
    // The history first: what stands there keeps the machine in the register, so nobody need empty its account for
    // that.
    for (const Records account : {Records::History, Records::Live}) {
        if (isHistory())
            break;
        tables::Table items(session_.data.folder, itemTable(account), tables::Access::Reading);
        if (!(items.result() == Outcome::Missing) && !okOrReport(items.result(), u"Čitanje IN-OUT"_s))
            return;
        const bool found = items && hasReadings(items, machine, account);
        items = {}; // nobody waits for a table because a box is open here
        if (found)
            return boxes::C_GRESKA((account == Records::Live ? u"REGISTAR:"_s : u"HISTORY:"_s)
                                       + "\rNe može se brisati uređaj sa spiska\rdok se prvo ne obrišu čitanja in-out",
                                   u"Stop"_s);
    }

    const Row next = machines_.row(order_.after(machine.record()));
    release();
    const MachineChange removed = removeMachine(session_.data.folder, machine, context_.records);
    if (!reopen())
        return;
    if (!removed) {
        goTo(machine);
        if (removed.result == Outcome::Missing)
            return boxes::C_GRESKA(u"Aparat je promenjen ili više nije u spisku\r"
                                   "The unit was changed or is no longer in the list"_s,
                                   machine.text(ROBS_));
        return reportRefusalBriefly(
            removed.result.named(isHistory() ? u"HISTORY-REGISTAR-ŠIFARNIK"_s : u"REGISTAR-ŠIFARNIK"_s));
    }
    if (next.exists())
        goTo(next);
    else
        browse_.goLast();
    reportRefusedCards(removed);
}

void RegisterWork::UNITHISTORY()
{
    const Row machine = browse_.row();
    if (!machine.exists() || refusesHistory())
        return;
    const QString code = machine.text(ROBS_);
    if (!boxes::C__NEDA(transferExplanation(), u"Unit History Transfer"_s + code, boxes::icons::warning, {}, u"R"_s)
        || !users::C__SIFRA(users::removalLevel))
        return;
    const QString stop = u"Stop Unit "_s + code;
    TransferAnswer answer = lookAtTransfer(session_.data.folder, machine.wholeText(ROBS_));
    while (answer.kind == TransferAnswer::Ready) {
        const QString date = text::dateText(answer.date);
        if (!boxes::C__NEDA(u"Transfer to history is made on the date of the last item in the Unit Accounts: "_s + date
                                + u";Prenos u istoriju vrši se na datum zadnje stavke knjiženja na Računu Aparata:  "_s
                                + date,
                            u"Transfer in History :: Unit "_s + code))
            return;
        const boxes::EC_P wait;
        answer = transferMachine(session_.data.folder, machine, answer.date);
    }
    const QString date = text::dateText(answer.date);
    switch (answer.kind) {
    case TransferAnswer::Ready: break;
    case TransferAnswer::Done:
        browse_.refresh();
        boxes::tone(2000);
        return boxes::C_PORUKA(u"Unit History Transfer is executed\rTransfer aparata u istoriju završen"_s,
                               u"Transfer OK"_s);
    case TransferAnswer::NoReadings:
        return boxes::C_GRESKA(u"There are no entries in the account unit\r"
                               "Nema knjiženja na računu ovog aparata"_s,
                               stop);
    case TransferAnswer::NoDate:
        return boxes::C_GRESKA(u"Is not include the date of the last item on the account Unit\r"
                               "Nije upisan datum zadnje stavke knjiženja na računu aparata"_s,
                               stop);
    case TransferAnswer::Repeated:
        return boxes::C_PORUKA(u"Aparat %1 postoji u arhivi-istoriji sa datumom %2\r"
                               "Apparatus %1 exists in the history of the date %2\r "_s.arg(code, date),
                               u"STOP: It is impossible to put into history"_s);
    case TransferAnswer::Refused: return reportRefusal(answer.refusal);
    }
}

} // namespace register_list
