#include "apps/vodevad/venues/venue_picker.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"
#include "shared/pick/pick_dialog.h"

namespace venues {

using namespace database;
using tables::Cursor;
using tables::Row;
using tables::Table;

namespace {

const QString title = u"CodeBook :: Objects"_s;

const windows::Column<> venueColumns[] = {
    {.header = u"Object ID", .value = windows::field(FPIB_), .characters = 10, .font = "8.Helv"},
    {.header = u"Name of object", .value = windows::field(FNAME_), .characters = 24, .font = "8.Helv"},
    {.header = u"City of object", .value = windows::field(FCITY_), .characters = 20, .font = "8.Helv"},
    {.header = u"Address of object", .value = windows::field(FADDR_), .characters = 24, .font = "8.Helv"},
    {.header = u"Company ID", .value = windows::field(FMBR_), .characters = 14, .font = "8.Helv"},
    {.header = u"Company name or Note", .value = windows::field(FNOTE_), .characters = 24, .font = "8.Helv"},
};

void VIDI_HELP()
{
    boxes::C_PROCITAJ(u"Select the object and press ENTER\r"
                      "Data Object and the Company will be\r"
                      "imported in Unit register card\r"
                      " \r"
                      "Izaberi objekat i pritisni ENTER\r"
                      "Podaci o objektu i firmi biće preneti\r"
                      "u registar karticu aparata"_s,
                      title);
}

// The first venue whose field begins with what is typed; the search always starts at the top.
void find(windows::BrowseView& list, const Table& venues, const tables::Order& order, const QString& prompt,
          tables::Field field, int width)
{
    const QString beginning = boxes::ENTER_KEY(prompt, QString(width, u' ')).trimmed();
    Cursor venue(venues, order);
    if (venue.locate([&](const Row& row) { return row.wholeText(field).startsWith(beginning); }))
        list.go(venue.record());
    else
        boxes::tone(2000);
}

// The chosen venue with its company; nothing when the companies cannot be read, which has been reported.
std::optional<PickedVenue> PREUZMI(const QString& folder, const Row& venue)
{
    const Table companies(folder, APFIR, tables::Access::Reading);
    if (!okOrReport(companies.result(), u"PREUZMI :: Register companies"_s))
        return {};
    const QString number = venue.text(FMBR_).trimmed();
    Cursor found(companies, companies.orderBy(byCompanyNumber));
    found.locate([&](const Row& company) { return isSameCompany(company.text(FMBR_), number); });
    const Row company = found.row();
    const auto text = [](const Row& row, tables::Field field) { return row.text(field).trimmed(); };
    return PickedVenue{text(venue, FPIB_),    text(venue, FNAME_),   text(venue, FZIPC_),
                       text(venue, FCITY_),   text(venue, FADDR_),   number,
                       text(company, FNAME_), text(company, FZIPC_), text(company, FCITY_),
                       text(company, FADDR_)};
}

} // namespace

std::optional<PickedVenue> CODE_OBJECTS(const QString& folder, const QString& csifra)
{
    const std::pair<const TableLayout&, QString> needed[] = {{APOBJ, u"DBF Register objects"_s},
                                                             {APFIR, u"DBF Register companies"_s}};
    for (const auto& [layout, name] : needed)
        if (!tables::tableExists(folder, layout)) {
            boxes::C_GRESKA(name, u"Not found"_s);
            return {};
        }
    Table venues(folder, APOBJ, tables::Access::Reading);
    if (!okOrReport(venues.result(), u"register objects"_s))
        return {};
    const tables::Order byCompany = venues.orderBy(byCompanyNumber);
    Cursor start(venues, byCompany);
    start.locate([&](const Row& venue) { return venue.text(FPIB_).trimmed() == csifra.trimmed(); });
    pick::PickDialog dialog({.title = title,
                             .heading = u"OBJECTS"_s,
                             .width = 118,
                             .height = 16,
                             .start = start.record(),
                             .help = VIDI_HELP,
                             .takeHint = u"Download code;Taster [Enter]"_s,
                             .helpHint = u"Help [F1]"_s,
                             .cancelHint = u"Exit [Esc]"_s},
                            venues, byCompany, windows::columns(venueColumns));
    windows::BrowseView& list = dialog.list();
    dialog.add({.at = windows::cells(0, 0, 12),
                .caption = u"(N)ame"_s,
                .keys = {"F2", "N"},
                .action = [&] { find(list, venues, byCompany, u"Traži po nazivu"_s, FNAME_, 20); },
                .tooltip = u"Find a name;Taster [F2]"_s});
    dialog.add({.at = windows::cells(0, 0, 12),
                .caption = u"(C)ode"_s,
                .keys = {"F3", "C"},
                .action = [&] { find(list, venues, byCompany, u"Šifra"_s, FPIB_, 10); },
                .tooltip = u"Find a code;Taster [F3]"_s});
    dialog.addKey(".", [&] {
        list.setFocus();
        boxes::tone(100);
    });
    const Row chosen = dialog.run();
    return chosen.exists() ? PREUZMI(folder, chosen) : std::nullopt;
}

} // namespace venues
