#include "apps/vodevad/venues/venue_register.h"

#include "apps/vodevad/clients/client_card.h"
#include "apps/vodevad/clients/client_list.h"
#include "apps/vodevad/clients/machine_lists.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"

namespace venues {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

const windows::Column<> venueColumns[] = {
    {.header = u"ID code", .value = windows::field(FPIB_), .pixels = 60, .font = "12.Courier"},
    {.header = u"Name", .value = windows::field(FNAME_), .pixels = 250, .font = "12.Courier"},
    {.header = u"City", .value = windows::field(FCITY_), .pixels = 250, .font = "12.Courier"},
    {.header = u"Address", .value = windows::field(FADDR_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Telefon", .value = windows::field(FTEL_), .pixels = 300, .font = "12.Courier"},
    {.header = u"eMail", .value = windows::field(FMEIL_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Person", .value = windows::field(FFACE_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Company ID", .value = windows::field(FMBR_), .pixels = 100, .font = "12.Courier"},
};

const clients::CardWords venueWords{
    .title = u"OBJECT ( game room )",
    .subject = u"Object ",
    .number = u"Company ID code",
    .code = u"Object ID code",
    .notice = u"When the object is entered in the register card machine name and city of can not be changed",
    .noticeSerbian = u"Kada je objekat upisan u registar kartice aparata naziv i mesto objekta više se ne mogu menjati",
    .hint = u" When the object is entered in the register card machine name and place of can not be changed ; "
            u"Kada je objekat upisan u registar kartice aparata naziv i mesto objekta više se ne mogu menjati ",
    .helpTitle = u"OBJECT REGISTER CARD",
    .help = u"Correctly enter the ID of the object and the object name and the\n"
            u"name of the city in which the object.\n"
            u"\n"
            u"Has Units\n"
            u"\n"
            u"When added to Unit that object, must not be subsequently changed\n"
            u"the name of the object and the name of the city.\n"
            u"\n"
            u"These data are printed on the invoice\n",
    .isVenue = true};

constexpr int longestCode = 10; // what a machine can hold

bool hasCode(const Table& venues, const QString& code)
{
    return tables::Cursor(venues).locate([&](const Row& venue) { return venue.text(FPIB_).trimmed() == code; });
}

const QString busyTitle = u"SPISAK OBJEKATA"_s;

// What the buttons of the list do.
struct VenueRegister {
    const QString& folder;
    const Row& company;
    Table& venues;
    windows::BrowseView& list;

    QString companyText(tables::Field field) const { return company.text(field).trimmed(); }

    // Old data have blanks before some numbers, which do not count.
    static tables::Order order(const Table& venues, const Row& company)
    {
        return venues.orderBy("LTRIM(FMBR_)").range({company.text(FMBR_).trimmed()});
    }

    clients::ListedTable listed() const
    {
        return {folder, APOBJ, venues, list, [this] { return order(venues, company); }, waits};
    }

    static bool waits()
    {
        boxes::tone(1100);
        return boxes::C__NEDA(u"Registar objekata je zauzet u mreži;"
                              "Morate malo sačekati pa tada ponovite;"
                              "arhiviranje ovog spiska sa [ DA ];"
                              " ;"
                              "Ako ne želite da čekate prekinite sa;"
                              "[ NE ] i ništa se ne briše."_s,
                              u"Arhiviranje spiska objekata"_s, boxes::icons::error, u"H"_s, u"R"_s);
    }

    void DODAJ_POS()
    {
        const QString code = boxes::EZADAJ(QString(20, u' '), u"New object"_s, u"Object code"_s).trimmed();
        if (code.isEmpty())
            return;
        if (code.size() > longestCode)
            return boxes::C_GRESKA(u"Object code: max %1"_s.arg(longestCode), u"Stop"_s);
        bool isKnown = false;
        Row venue;
        const tables::Result added = clients::addRow(listed(), venue, [&](const Table& table, Row& row) {
            isKnown = hasCode(table, code);
            row.set(FPIB_, code);
            row.setStored(FMBR_, company.stored(FMBR_));
            return !isKnown;
        });
        if (isKnown)
            return boxes::C_GRESKA("Code exists " + code, u"Stop"_s);
        if (okOrReport(added, u"list of objects"_s))
            goTo(venue.record());
    }

    void goTo(tables::RecordNumber record)
    {
        list.refresh();
        list.go(record);
    }

    void DD_OBRADI()
    {
        const Row venue = list.row();
        const QString code = venue.text(FPIB_).trimmed();
        if (code.isEmpty())
            return boxes::C_GRESKA(u"Object ID code is empty"_s, u"Stop"_s);
        QString use = u"No Units"_s;
        bool isFixed = false;
        {
            const Table machines(folder, APS, tables::Access::Reading);
            if (!okOrReport(machines.result(), u"Unit register"_s))
                isFixed = true;
            else if (tables::Cursor(machines).locate([&](const Row& each) { return holds(each, OBJCODE_, code); }))
                use = u"Has Units"_s;
        }
        const Row after = clients::showCard(venueWords, folder, APOBJ, venue.record(), use, isFixed);
        if (after.exists())
            clients::correctMachines(
                folder, after, {{FNAME_, OBJEKAT_}, {FCITY_, MESTO_}, {FADDR_, ADRESA_}}, [&](const Row& machine) {
                    return holds(machine, OBJCODE_, code) && isSameCompany(machine.text(JMBR_), venue.text(FMBR_));
                });
    }

    void BRISI_POS()
    {
        const Row venue = list.row();
        if (!venue.exists())
            return boxes::TON_GRESKE();
        if (boxes::F_ND("Deletes the object " + venue.text(FPIB_).trimmed() + u'\r' + venue.text(FNAME_).trimmed(), {},
                        u"X"_s, u"Delete"_s)
            && users::C__SIFRA(users::registerLevel))
            clients::removeRows(listed(), {venue});
    }

    void PRAZNI_POS()
    {
        if (boxes::F_ND("Deletes ALL objects of company " + companyText(FMBR_) + u'\r' + companyText(FNAME_), {},
                        u"X"_s, u"Delete"_s)
            && users::C__SIFRA(users::removalLevel)) {
            std::vector<Row> all;
            venues.forEach(order(venues, company), [&](const Row& venue) {
                all.push_back(venue);
                return true;
            });
            clients::removeRows(listed(), all);
        }
    }

    void STAMPAJ_POS() const
    {
        const Row venue = list.row();
        clients::NADJI_SVE_SIFRE_APARATA_U_OBJEKTU(folder, venue.text(FPIB_).trimmed(), venue.text(FNAME_).trimmed(),
                                                   venue.text(FCITY_).trimmed(), companyText(FNAME_),
                                                   venue.text(FMBR_).trimmed());
    }
};

void HLP1()
{
    boxes::C__PROCITAJ(u"REGISTER OBJECTS\n"
                       "\n"
                       "Correctly enter the ID of the object and the object name and the\n"
                       "name of the city in which the object.\n"
                       "\n"
                       "When added to Unit that object, must not be subsequently changed\n"
                       "the name of the object and the name of the city.\n"_s,
                       u"REGISTER OBJECTS"_s, {}, u"H"_s, u"B"_s);
}

} // namespace

void REGISTER_OBJECTS(const QString& folder, const Row& company, QString& searchText)
{
    Table venues(folder, APOBJ);
    if (!company.exists() || !okOrReport(venues.result(), busyTitle))
        return boxes::C_GRESKA(u"Spisak objekata firme"_s, u"Stop"_s);
    windows::BrowseView list(venues, VenueRegister::order(venues, company), windows::columns(venueColumns));
    VenueRegister of{folder, company, venues, list};
    const clients::SearchIn places{
        .prompt = u"Find part: ID or Name or City - Trazi deo: ID, naziva, mesta"_s,
        .codes = [](const Row& venue) { return venue.wholeText(FPIB_); },
        .names = [](const Row& venue) { return venue.wholeText(FNAME_) + venue.wholeText(FCITY_); }};
    clients::showList(
        {.title = u"OBJECTS ( game room ) | "_s,
         .heading = u"REGISTER OBJECTS"_s,
         .subject = of.companyText(FMBR_) + "  " + of.companyText(FNAME_) + u' ' + of.companyText(FCITY_),
         .add = [&] { of.DODAJ_POS(); },
         .edit = [&] { of.DD_OBRADI(); },
         .remove = [&] { of.BRISI_POS(); },
         .print = [&] { of.STAMPAJ_POS(); },
         .further = {.caption = u"Empty"_s,
                     .picture = u"11039"_s,
                     .keys = "Alt+Delete",
                     .action = [&] { of.PRAZNI_POS(); },
                     .tooltip = u" Prazni Spisak ; [Alt]+[Delete]"_s},
         .help = HLP1,
         .find =
             [&] { clients::TRAZIDEONAZIVA(list, venues, VenueRegister::order(venues, company), places, searchText); }},
        venues, list);
}

} // namespace venues
