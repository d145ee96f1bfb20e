#include "apps/vodevad/card/venue_change.h"

#include "apps/vodevad/venues/venue_picker.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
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

bool mayMove(const tables::Row& machine)
{
    const auto value = [&](Field field) { return machine.text(field).trimmed(); };
    const QString now = u"( %1 )  %2;( %3 )  %4 - %5;"_s.arg(value(JMBR_), value(FIRMA_), value(OBJCODE_),
                                                             value(OBJEKAT_), value(MESTO_));
    const int answer = boxes::ALERTBOX({.text = now + warning,
                                        .buttons = QStringList{u"Change"_s, u"Cancel"_s},
                                        .title = u"STOP :: Changing Company and Object can result in "
                                                 "damage data"_s,
                                        .font = u"H"_s,
                                        .colour = u"R"_s,
                                        .libraryPicture = boxes::icons::stop});
    return answer == 1 && users::C__SIFRA(users::registerLevel);
}

} // namespace

void CODE___OBJECTS(const QString& folder, windows::RowEditor& machine)
{
    if (!machine.row().isBlank(JMBR_) && !mayMove(machine.row()))
        return;
    const auto picked = venues::CODE_OBJECTS(folder, machine.row());
    if (!picked)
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
