// The boxes around adding, duplicating and removing a machine, and around its way into history.
#include "apps/vodevad/register/history_transfer.h"
#include "apps/vodevad/register/machine_set.h"
#include "apps/vodevad/register/register_help.h"
#include "apps/vodevad/register/register_work.h"
#include "platform/access/access.h"
#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"

namespace register_list {

using namespace database;
using tables::Outcome;
using tables::Row;

namespace {

void tellFailure(const tables::Result& result, const QString& busyText)
{
    if (result == Outcome::Held)
        boxes::confirmation(busyText, QStringLiteral("Zauzet u mreži::"), true);
    else
        boxes::C_GRESKA(result.detail());
}

} // namespace

bool RegisterWork::refusesHistory() const
{
    if (!isHistory())
        return false;
    boxes::C_GRESKA(QStringLiteral("Operation does not work with unit history\r"
                                   "Operacija ne radi sa vodevadma u istoriji"),
                    QStringLiteral("HISTORY:"));
    return true;
}

void RegisterWork::tellBusyCards(const MachineChange& change) const
{
    for (const QString& cards : change.busyCards)
        boxes::confirmation(cards, QStringLiteral("Zauzet u mreži::"), true);
}

void RegisterWork::DODAJ_SLOG()
{
    if (refusesHistory() || !users::C__SIFRA(3, QStringLiteral("Dodaj")))
        return;
    const qint64 number = boxes::EUPIS(0, 5, QStringLiteral("New code:"), QStringLiteral("Nova šifra"));
    if (number <= 0)
        return;
    const QString code = codeText(number);
    const MachineChange added = addMachine(machines_, code);
    if (added.result == Outcome::Changed)
        return boxes::C_GRESKA(QStringLiteral("ŠIFRA = %1 postoji").arg(code), QStringLiteral("Stop"));
    if (!added)
        return tellFailure(added.result, QStringLiteral("REGISTAR-ŠIFARNIK"));
    sort(Sorted::ByName);
    browse_.go(added.machine);
    tellBusyCards(added);
}

void RegisterWork::DUPLICATE()
{
    const Row machine = browse_.row();
    if (!machine.exists() && browse_.count() > 0)
        return;
    if (!boxes::C__NEDA(QStringLiteral("Dupliciranje izabrane registarske kartice aparata.;"
                                       "Koristi se kod upisa više aparata u isti objekat,;"
                                       "U duplikatu se menja samo naziv firme ili objekta.; ;"
                                       "Duplicate selected apparatus register card.;"
                                       "Used with enrollment more apparatus in the same object,;"
                                       "Duplicate is changed only name of company or object.; "),
                        QStringLiteral("Duplicate register card ") + machine.text(ROBS_)))
        return;
    if (refusesHistory() || !users::C__SIFRA(3, QStringLiteral("Dupliciraj")) || !users::C__SIFRA(1))
        return;
    QString code;
    const MachineChange made = duplicateMachine(machines_, machine, code);
    if (made.result == Outcome::Missing)
        return boxes::C_GRESKA(QStringLiteral("Nema slobodne šifre iza 99999\rThere is no free code after 99999"),
                               QStringLiteral("Stop"));
    if (!made)
        return tellFailure(made.result, QStringLiteral("REGISTAR-ŠIFARNIK"));
    sort(Sorted::ByName);
    browse_.go(made.machine);
    tellBusyCards(made);
    boxes::tone(2000);
    boxes::C_PORUKA(QStringLiteral("Duplication is executed"), QStringLiteral("Duplication"));
}

void RegisterWork::BRISI_SLOG()
{
    const Row machine = browse_.row();
    if (!machine.exists() || (!mayDelete() && refusesHistory()))
        return;
    const QString operation = isHistory() ? QStringLiteral("Briši History") : QStringLiteral("Briši");
    if (!users::C__SIFRA(3, operation)
        || !boxes::F_ND(QStringLiteral("Briši iz spiska:"), machine.text(ROBS_) + u' ' + machine.text(ROBN_),
                        QStringLiteral("X"), operation))
        return;
    for (const Records account : {Records::Live, Records::History}) {
        if (isHistory())
            break;
        tables::Table items(session_.data.folder, itemTable(account), tables::Access::Reading);
        if (!(items.result() == Outcome::Missing) && !told(items.result(), QStringLiteral("Čitanje IN-OUT")))
            return;
        const bool found = items && hasReadings(items, machine, account);
        items = {}; // nobody waits for a table because a box is open here
        if (found)
            return boxes::C_GRESKA((account == Records::Live ? QStringLiteral("REGISTAR:") : QStringLiteral("HISTORY:"))
                                       + QStringLiteral("\rNe može se brisati uređaj sa spiska"
                                                        "\rdok se prvo ne obrišu čitanja in-out"),
                                   QStringLiteral("Stop"));
    }

    const Row next = machines_.row(order_.after(machine.record()));
    release();
    const MachineChange removed = removeMachine(session_.data.folder, machine, context_.records);
    if (!reopen())
        return;
    if (!removed) {
        goTo(machine);
        if (removed.result == Outcome::Missing)
            return boxes::C_GRESKA(QStringLiteral("Aparat je promenjen ili više nije u spisku\r"
                                                  "The unit was changed or is no longer in the list"),
                                   machine.text(ROBS_));
        return tellFailure(removed.result, isHistory() ? QStringLiteral("HISTORY-REGISTAR-ŠIFARNIK")
                                                       : QStringLiteral("REGISTAR-ŠIFARNIK"));
    }
    if (next.exists())
        goTo(next);
    else
        browse_.goLast();
    tellBusyCards(removed);
}

void RegisterWork::UNITHISTORY()
{
    const Row machine = browse_.row();
    if (!machine.exists() || refusesHistory())
        return;
    const QString code = machine.text(ROBS_);
    if (!boxes::C__NEDA(transferExplanation(), QStringLiteral("Unit History Transfer") + code, 14, {}, QStringLiteral("R"))
        || !users::C__SIFRA(QStringLiteral("6")))
        return;
    const QString stop = QStringLiteral("Stop Unit ") + code;
    TransferAnswer answer = lookAtTransfer(session_.data.folder, machine.wholeText(ROBS_));
    while (answer.kind == TransferAnswer::Ready) {
        const QString date = text::dateText(answer.date);
        if (!boxes::C__NEDA(QStringLiteral("Transfer to history is made on the date of the last item in the Unit Accounts: ")
                                + date
                                + QStringLiteral(";Prenos u istoriju vrši se na datum zadnje stavke knjiženja na "
                                                 "Računu Aparata:  ")
                                + date,
                            QStringLiteral("Transfer in History :: Unit ") + code))
            return;
        const boxes::EC_P wait;
        answer = transferMachine(session_.data.folder, machine, answer.date);
    }
    const QString date = text::dateText(answer.date);
    switch (answer.kind) {
    case TransferAnswer::Ready:
        break;
    case TransferAnswer::Done:
        browse_.refresh();
        boxes::tone(2000);
        return boxes::C_PORUKA(QStringLiteral("Unit History Transfer is executed\rTransfer aparata u istoriju završen"),
                               QStringLiteral("Transfer OK"));
    case TransferAnswer::NoReadings:
        return boxes::C_GRESKA(QStringLiteral("There are no entries in the account unit\r"
                                              "Nema knjiženja na računu ovog aparata"),
                               stop);
    case TransferAnswer::NoDate:
        return boxes::C_GRESKA(QStringLiteral("Is not include the date of the last item on the account Unit\r"
                                              "Nije upisan datum zadnje stavke knjiženja na računu aparata"),
                               stop);
    case TransferAnswer::Repeated:
        return boxes::C_PORUKA(QStringLiteral("Aparat %1 postoji u arhivi-istoriji sa datumom %2\r"
                                              "Apparatus %1 exists in the history of the date %2\r ")
                                   .arg(code, date),
                               QStringLiteral("STOP: It is impossible to put into history"));
    case TransferAnswer::Busy:
        return boxes::S_NET(answer.text);
    case TransferAnswer::Failed:
        return boxes::C_GRESKA(answer.text);
    }
}

} // namespace register_list
