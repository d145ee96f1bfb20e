#include "apps/vodevad/card/venue_change.h"

#include "platform/access/access.h"
#include "platform/boxes/boxes.h"
#include "shared/database/fields.h"

namespace card {

using namespace database;

namespace {

const QString warning = QStringLiteral(
    " ;"
    "Changing data company and object, can result in damage to the data:;"
    "If multiple Units have the same company and the same object, changes;"
    "the data about the company and object must be made on each of these ;"
    "Units. If any of these Units have an account Units with items posted,;"
    "then it should not be changed company ID and company name;"
    " ;"
    "Promenom podataka o firmi i objektu, može doći do oštećenja podataka:;"
    "Ako više aparata ima istu firmu i isti objekat, promena podataka o firmi;"
    "i objektu mora se izvršiti na svakom od tih aparata.;"
    "Ako bilo koji od tih aparata ima račun aparata sa stavkama knjiženja,;"
    "tada se ne sme menjati ID firme i naziv firme.;"
    " ");

bool mayMove(const tables::Row& machine)
{
    const auto value = [&](Field field) { return machine.text(field).trimmed(); };
    const QString now = QStringLiteral("( %1 )  %2;( %3 )  %4 - %5;")
                            .arg(value(JMBR_), value(FIRMA_), value(OBJCODE_), value(OBJEKAT_), value(MESTO_));
    const int answer = boxes::ALERTBOX({.text = now + warning,
                                        .buttons = QStringList{QStringLiteral("Change"), QStringLiteral("Cancel")},
                                        .title = QStringLiteral("STOP :: Changing Company and Object can result in damage data"),
                                        .font = QStringLiteral("H"),
                                        .colour = QStringLiteral("R"),
                                        .libraryPicture = 3333});
    return answer == 1 && users::C__SIFRA(3);
}

} // namespace

void CODE___OBJECTS(windows::RowEditor& machine, const std::function<std::optional<Venue>(const QString& code)>& pick)
{
    if (!machine.row().isBlank(JMBR_) && !mayMove(machine.row()))
        return;
    const std::optional<Venue> venue = pick(machine.row().text(OBJCODE_));
    if (!venue)
        return;
    (void)machine.store([&](tables::Row& row) { // a failure has been told
        row.set(OBJCODE_, venue->code);
        row.set(OBJEKAT_, venue->name);
        row.set(MESTO_, venue->city);
        row.set(ADRESA_, venue->address);
        row.set(JMBR_, venue->companyNumber);
        row.set(FIRMA_, venue->companyName);
    });
}

} // namespace card
