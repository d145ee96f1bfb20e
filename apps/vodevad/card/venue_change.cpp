#include "apps/vodevad/card/venue_change.h"

#include "apps/vodevad/venues/venue_picker.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "platform/users/access.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/database/fields.h"
#include "shared/database/widths.h"

namespace card {

using namespace database;

namespace {

const QString warning = u" ;"
                        "This moves the Unit to another object, and with it to the company there.;"
                        "A Unit with items posted on its account is first sent to history:;"
                        "Transfer in history in the Unit register, whose Help tells all steps.;"
                        "The name and the address of an object are corrected in REGISTER COMPANIES,;"
                        "for all of its Units at once.;"
                        " ;"
                        "Ovim se aparat seli u drugi objekat, a time i u firmu tog objekta.;"
                        "Aparat sa stavkama na računu prvo se šalje u istoriju:;"
                        "Transfer in history u registru aparata, čiji Help opisuje sve korake.;"
                        "Naziv i adresa objekta ispravljaju se u REGISTER COMPANIES,;"
                        "za sve njegove aparate odjednom.;"
                        " "_s;

// When the machine has earned something here since its last transfer.
const QString warningOfLoss = u" ;"
                              "This moves the Unit to another object. The bills of this one lose %1,;"
                              "which it has earned here and is not in the history yet.;"
                              "If it earned that here: Cancel, and first Transfer in history in the Unit register.;"
                              "If it stood elsewhere: Change. When the company changes too, then EDIT in its account;"
                              "each reading since it came: Alt+B, choose the new company, Alt+M.;"
                              "The name and the address of an object are corrected in REGISTER COMPANIES.;"
                              " ;"
                              "Ovim se aparat seli u drugi objekat. Računi ovog objekta gube %1,;"
                              "što je aparat ovde zaradio, a još nije u istoriji.;"
                              "Ako je to zaradio ovde: Cancel, pa prvo Transfer in history u registru aparata.;"
                              "Ako je bio drugde: Change. Kada se menja i firma, zatim u njegovom računu EDIT;"
                              "svako čitanje otkako je došao: Alt+B, izaberite novu firmu, Alt+M.;"
                              "Naziv i adresa objekta ispravljaju se u REGISTER COMPANIES.;"
                              " "_s;

// What the machine's present place has earned since it came there.
qint64 earnedHere(const QString& folder, const QString& machine)
{
    using tables::Access, tables::Table;
    const Table machines(folder, APS, Access::Reading), history(folder, APSI, Access::Reading),
        items(folder, APT, Access::Reading), historyItems(folder, APTI, Access::Reading);
    const accounts::MachineCards cards(machines, history, items, historyItems);
    const accounts::MachineCard* present = cards.on(machine, {});
    qint64 earned = 0;
    items.forEach(items.orderBy(byCodeAndReading).range({machine}), [&](const tables::Row& reading) {
        if (reading.isBlank(DAT3_) && cards.of(reading) == present)
            earned += reading.hundredths(ZARA1_);
        return true;
    });
    return earned;
}

bool wantsMove(const tables::Row& machine, qint64 earned)
{
    const auto value = [&](Field field) { return machine.text(field).trimmed(); };
    const QString now = u"( %1 )  %2;( %3 )  %4 - %5;"_s.arg(value(JMBR_), value(FIRMA_), value(OBJCODE_),
                                                             value(OBJEKAT_), value(MESTO_));
    const QString title = u"STOP :: Changing Company and Object can result in damage data"_s;
    return earned != 0
               ? boxes::wantsRisk(now + warningOfLoss.arg(text::numberText(earned, 2)), title, u"Cancel"_s, u"Change"_s)
               : boxes::ALERTBOX({.text = now + warning,
                                  .buttons = QStringList{u"Change"_s, u"Cancel"_s},
                                  .title = title,
                                  .font = u"H"_s,
                                  .colour = u"R"_s,
                                  .libraryPicture = boxes::icons::stop})
                     == 1;
}

} // namespace

void CODE___OBJECTS(const QString& folder, windows::RowEditor& machine)
{
    const auto earned = [&] {
        return machine.row().isBlank(JMBR_) ? 0 : earnedHere(folder, machine.row().text(ROBS_));
    };
    qint64 told = earned();
    if (!machine.row().isBlank(JMBR_) && !(wantsMove(machine.row(), told) && users::C__SIFRA(users::registerLevel)))
        return;
    const auto picked = venues::CODE_OBJECTS(folder, machine.row());
    if (!picked)
        return;
    for (qint64 now; (now = earned()) != told; told = now) // a colleague has entered a reading meanwhile
        if (!wantsMove(machine.row(), now))
            return;
    (void)machine.store([&](tables::Row& row) {                                 // a failure has been reported
        const bool stays = isSameCompany(row.text(JMBR_), picked->sifra_firme); // the register may hold less of it
        // Old registers lack the cities of some venues; their machines know them.
        const bool isSameVenue = (stays || row.isBlank(JMBR_)) && holds(row, OBJCODE_, picked->sifra_objekta)
                                 && holds(row, OBJEKAT_, picked->naziv_objekta);
        row.set(OBJCODE_, picked->sifra_objekta);
        row.set(OBJEKAT_, picked->naziv_objekta);
        for (const auto& [field, value] : {std::pair(MESTO_, picked->mesto_objekta), {ADRESA_, picked->adresa_objekta}})
            if (!isSameVenue || !value.isEmpty())
                row.set(field, value);
        if (!stays)
            row.set(JMBR_, picked->sifra_firme);
        if (!stays || !picked->naziv_firme.isEmpty())
            row.set(FIRMA_, picked->naziv_firme);
    });
}

} // namespace card
