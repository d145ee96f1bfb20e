#include "apps/vodevad/venues/uncalled.h"

#include "apps/vodevad/clients/machine_lists.h"
#include "apps/vodevad/venues/venue_code.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/pick/pick_dialog.h"

#include <QSet>

namespace venues {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

constexpr auto text = tables::FieldType::Text;
constexpr tables::FieldSpec listFields[] = {{OBJCODE_, text, 10}, {OBJEKAT_, text, 30}, {MESTO_, text, 30},
                                            {FIRMA_, text, 30},   {JMBR_, text, 30},    {ADRESA_, text, 30}};
constexpr tables::TableLayout venueList{"VENUES.DBF", listFields};

const windows::Column<> listColumns[] = {
    {.header = u"Object ID code;Šifra objekta", .value = windows::field(OBJCODE_), .characters = 12, .font = "8.Helv"},
    {.header = u"Object Name;Naziv objekta", .value = windows::field(OBJEKAT_), .characters = 30, .font = "8.Helv"},
    {.header = u"City name;Naziv mesta", .value = windows::field(MESTO_), .characters = 30, .font = "8.Helv"},
    {.header = u"Firm Name;Naziv firme", .value = windows::field(FIRMA_), .characters = 30, .font = "8.Helv"},
    {.header = u"Firm ID number;Matični Broj", .value = windows::field(JMBR_), .characters = 12, .font = "8.Helv"},
};

void HELP12()
{
    boxes::C__PROCITAJ(u"Lista objekata sadrži spisak svih objekata koji se upisani\n"
                       "u registar kartice aparata. Svaki objekat na spisku ima\n"
                       "svoju šifru i naziv objekta. Izborom objekta sa ovog\n"
                       "spiska, šifra objekta se prepisuje u stavku dokumenta.\n"
                       "\n"
                       "List of objects contains a list of all objects that\n"
                       "are registered the registry card machines. Each object\n"
                       "on the list has ID number (object code) and object name.\n"
                       "Object with this choice Register, the ID number code of\n"
                       "the object will be overwritten in the item."_s,
                       u"List of objects : Lista objekata"_s, {}, u"H"_s);
}

QString listCode(const Row& machine)
{
    return OBJECTCODE({}, machine.text(MESTO_), machine.text(OBJEKAT_));
}

} // namespace

Table LISTA_OBJEKATA_ARRAY1(const Table& machines)
{
    QSet<QString> known;
    Table venues = Table::inMemory(venueList);
    machines.forEach(machines.orderBy("OBJEKAT_"), [&](const Row& machine) {
        const QString code = listCode(machine);
        if (known.contains(code))
            return true;
        known.insert(code);
        Row venue = venues.blank();
        venue.copyFrom(machine);
        venue.set(OBJCODE_, code);
        pick::addRow(venues, venue);
        return true;
    });
    return venues;
}

Table LISTA_OBJEKATA_ARRAY2(const QString& folder)
{
    const Table machines(folder, APS, tables::Access::Reading);
    return okOrReport(machines.result()) ? LISTA_OBJEKATA_ARRAY1(machines) : Table();
}

ListedVenue LISTA_OBJEKATA(const QString& folder, const QString& code)
{
    Table venues = LISTA_OBJEKATA_ARRAY2(folder);
    if (!venues)
        return {};
    if (venues.count() == 0) {
        pick::reportNothingToPick(u"Objects");
        return {};
    }
    tables::Cursor start(venues);
    start.locate([&](const Row& venue) { return venue.text(OBJCODE_) == code.trimmed(); });
    pick::PickDialog dialog(
        {.title = u"Objects - Sale (%1)"_s.arg(venues.count()), .start = start.record(), .help = HELP12}, venues,
        venues.recordOrder(), windows::columns(listColumns));
    dialog.add({.at = windows::cells(0, 0, 20),
                .caption = u"List of Units"_s,
                .keys = "Alt+L",
                .action =
                    [&] {
                        const Row venue = dialog.list().row();
                        clients::NADJI_SVE_SIFRE_APARATA_U_OBJEKTU(folder, venue.text(OBJCODE_), venue.text(OBJEKAT_),
                                                                   venue.text(MESTO_), venue.text(FIRMA_),
                                                                   venue.text(JMBR_));
                    },
                .tooltip = u" List of units in the Object "_s});
    const Row venue = dialog.run();
    return {venue.text(OBJCODE_), venue.text(OBJEKAT_)};
}

void _LISTA_OBJEKATA(const QString& folder, const Row& machine)
{
    LISTA_OBJEKATA(folder, listCode(machine));
}

void VIDI_LISTU_OBJEKATA_REGISTER(const QString& folder)
{
    _LISTA_OBJEKATA(folder, Table(folder, APS, tables::Access::Reading).row(1));
}

} // namespace venues
