#include "apps/vodevad/card/venue_change.h"

#include "apps/vodevad/venues/venue_picker.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "platform/users/access.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/database/fields.h"
#include "shared/database/widths.h"

namespace card {

using namespace database;

namespace {

const QString warning = u" ;"
                        "Changing data company and object, can result in damage to the data:;"
                        "If multiple Units have the same company and the same object, changes;"
                        "the data about the company and object must be made on each of these ;"
                        "Units. If any of these Units have an account Units with items posted,;"
                        "then it should not be changed company ID and company name;"
                        "                                                                     ;"
                        "Promenom podataka o firmi i objektu, može doći do oštećenja podataka:;"
                        "Ako više aparata ima istu firmu i isti objekat, promena podataka o firmi;"
                        "i objektu mora se izvršiti na svakom od tih aparata.           ;"
                        "Ako bilo koji od tih aparata ima račun aparata sa stavkama knjiženja,;"
                        "tada se ne sme menjati ID firme i naziv firme.                       ;"
                        " "_s;

// What the machine's present place has earned since it came there.
qint64 earnedHere(const QString& folder, const QString& machine)
{
    using tables::Access, tables::Table;
    const Table machines(folder, APS, Access::Reading), history(folder, APSI, Access::Reading),
        items(folder, APT, Access::Reading);
    const accounts::MachineCards cards(machines, history, items);
    const accounts::MachineCard* present = cards.on(machine, {});
    qint64 earned = 0;
    items.forEach(items.orderBy(byCodeAndReading).range({machine}), [&](const tables::Row& reading) {
        if (reading.isBlank(DAT3_) && cards.of(reading) == present
            && accounts::isBilled(accounts::ItemValues::of(reading)))
            earned += reading.hundredths(ZARA1_);
        return true;
    });
    return earned;
}

bool wantsMove(const tables::Row& machine, qint64 earned)
{
    const auto value = [&](Field field) { return machine.text(field).trimmed(); };
    QString text = u"( %1 )  %2;( %3 )  %4 - %5;"_s.arg(value(JMBR_), value(FIRMA_), value(OBJCODE_), value(OBJEKAT_),
                                                        value(MESTO_));
    if (earned != 0)
        text += u"Transfer in history [Alt+H] comes first: without it the bills of this object lose %1;"
                "Prvo Transfer in history [Alt+H]: bez njega računi ovog objekta gube %1;"_s.arg(
                    text::numberText(earned, 2));
    return boxes::ALERTBOX({.text = text + warning,
                            .buttons = QStringList{u"Change"_s, u"Cancel"_s},
                            .title = u"STOP :: Changing Company and Object can result in damage data"_s,
                            .font = u"H"_s,
                            .colour = u"R"_s,
                            .libraryPicture = boxes::icons::stop})
           == 1;
}

} // namespace

void CODE___OBJECTS(const QString& folder, windows::RowEditor& machine)
{
    if (!machine.row().isBlank(JMBR_)
        && !(wantsMove(machine.row(), earnedHere(folder, machine.row().text(ROBS_)))
             && users::C__SIFRA(users::registerLevel)))
        return;
    const auto picked = venues::CODE_OBJECTS(folder, machine.row());
    if (!picked)
        return;
    (void)machine.store([&](tables::Row& row) {                                 // a failure has been reported
        const bool stays = isSameCompany(row.text(JMBR_), picked->sifra_firme); // the register may hold less of it
        // Old registers lack the cities of some venues; their machines know them.
        const bool isSameVenue = (stays || row.isBlank(JMBR_)) && holds(row, OBJCODE_, picked->sifra_objekta)
                                 && venueKey({}, {}, row.text(OBJEKAT_)) == venueKey({}, {}, picked->naziv_objekta);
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
