#include "apps/vodevad/card/venue_change.h"

#include "apps/vodevad/venues/venue_picker.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/fields.h"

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

bool wantsMove(const tables::Row& machine)
{
    const auto value = [&](Field field) { return machine.text(field).trimmed(); };
    const QString text = u"( %1 )  %2;( %3 )  %4 - %5;"_s.arg(value(JMBR_), value(FIRMA_), value(OBJCODE_),
                                                              value(OBJEKAT_), value(MESTO_));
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
    if (!machine.row().isBlank(JMBR_) && !(wantsMove(machine.row()) && users::C__SIFRA(users::registerLevel)))
        return;
    const auto picked = venues::CODE_OBJECTS(folder, machine.row().text(OBJCODE_));
    if (!picked)
        return;
    (void)machine.store([&](tables::Row& row) { // a failure has been reported
        row.set(OBJCODE_, picked->sifra_objekta);
        row.set(OBJEKAT_, picked->naziv_objekta);
        row.set(MESTO_, picked->mesto_objekta);
        row.set(ADRESA_, picked->adresa_objekta);
        row.set(JMBR_, picked->sifra_firme);
        row.set(FIRMA_, picked->naziv_firme);
    });
}

} // namespace card
