#include "apps/vodevad/venues/venue_register.h"

#include "apps/vodevad/clients/client_card.h"
#include "apps/vodevad/clients/client_list.h"
#include "apps/vodevad/clients/machine_lists.h"
#include "apps/vodevad/venues/venue_work.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"

namespace venues {

using namespace database;
using tables::Outcome;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

const windows::Column<> venueColumns[] = {
    {.header = u"ID code", .value = windows::field(FPIB_), .pixels = 100, .font = "12.Courier"},
    {.header = u"Name", .value = windows::field(FNAME_), .pixels = 250, .font = "12.Courier"},
    {.header = u"City", .value = windows::field(FCITY_), .pixels = 250, .font = "12.Courier"},
    {.header = u"Address", .value = windows::field(FADDR_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Telefon", .value = windows::field(FTEL_), .pixels = 300, .font = "12.Courier"},
    {.header = u"eMail", .value = windows::field(FMEIL_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Person", .value = windows::field(FFACE_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Company ID", .value = windows::field(FMBR_), .pixels = 220, .font = "12.Courier"},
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

// What the buttons of the list do; all of it in the work copy.
struct VenueRegister {
    const QString& folder;
    const Row company;
    VenueWork& work;
    windows::BrowseView& list;

    QString companyText(tables::Field field) const { return company.text(field).trimmed(); }

    void DODAJ_POS()
    {
        const QString code = boxes::EZADAJ(QString(20, u' '), u"New object"_s, u"Object code"_s).trimmed();
        if (code.isEmpty())
            return;
        if (code.size() > longestCode)
            return boxes::C_GRESKA(u"Object code: max %1"_s.arg(longestCode), u"Stop"_s);
        const Table stored(folder, APOBJ, tables::Access::Reading);
        if (!okOrReport(stored.result(), u"list of objects"_s))
            return;
        if (hasCode(stored, code) || hasCode(work.table(), code))
            return boxes::C_GRESKA("Code exists " + code
                                       + "\r\rŠifre objekata su zajedničke za sve firme."
                                         "\rThe codes of objects are common to all companies.",
                                   u"Stop"_s);
        Row venue = work.table().blank();
        venue.set(FPIB_, code);
        venue.setStored(FMBR_, company.stored(FMBR_));
        if (okOrReport(work.table().append(venue)))
            goTo(venue.record());
    }

    void goTo(tables::RecordNumber record)
    {
        list.refresh();
        list.go(record);
    }

    void DD_OBRADI()
    {
        const Row before = list.row();
        const QString code = before.text(FPIB_).trimmed();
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
        clients::showCard(venueWords, work.table(), list.current(), use, isFixed);

        // Old data have venues of one code, and codes of which machines keep only the beginning: name and city then
        // tell whose machine it is.
        const bool isShared = tables::Cursor(work.table()).locate([&](const Row& other) {
            return other.record() != before.record()
                   && keptIn(APS, OBJCODE_, other.text(FPIB_)) == keptIn(APS, OBJCODE_, code);
        });
        clients::correctMachines(folder, before, list.row(), {{FNAME_, OBJEKAT_}, {FCITY_, MESTO_}, {FADDR_, ADRESA_}},
                                 [&, number = before.text(FMBR_)](const Row& machine) {
                                     return isSameCompany(machine.text(JMBR_), number) && holds(machine, OBJCODE_, code)
                                            && (!isShared
                                                || (holds(machine, OBJEKAT_, before.text(FNAME_))
                                                    && holds(machine, MESTO_, before.text(FCITY_))));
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
            remove([&](const Row& each) { return each.record() == venue.record(); });
    }

    void PRAZNI_POS()
    {
        if (boxes::F_ND("Deletes ALL objects of company " + companyText(FMBR_) + u'\r' + companyText(FNAME_), {},
                        u"X"_s, u"Delete"_s)
            && users::C__SIFRA(users::removalLevel))
            remove([](const Row&) { return true; });
    }

    void remove(const std::function<bool(const Row&)>& isDead)
    {
        if (okOrReport(tables::pack(work.table(), isDead)))
            boxes::C_PORUKA(u"Deleted"_s, u"OK"_s);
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

Result storeOnce(const VenueWork& work)
{
    const boxes::EC_P wait;
    try {
        return work.store();
    } catch (const tables::ReadFailure& failure) {
        return {Outcome::Failed, QString::fromStdString(failure.what())};
    }
}

// Again and again while somebody else holds the table, or the disk or the share fails, and the user is willing to wait.
Result store(const VenueWork& work)
{
    const QString busy = u"Registar objekata je zauzet u mreži;"
                         "Morate malo sačekati pa tada ponovite;"
                         "arhiviranje ovog spiska sa [ DA ];"
                         " ;"
                         "Ako ne želite da čekate prekinite sa;"
                         "[ NE ] čime se ovaj spisak poništava."_s;
    const QString failed = u"Objekti još nisu upisani. Pokušati ponovo?;"
                           "The objects are not stored yet. Try again?;"
                           " ;"
                           "Ne = izmene se odbacuju | No = the changes are lost"_s;
    Result done;
    for (int attempt = 0; attempt < 30; ++attempt) {
        done = storeOnce(work);
        if (done || done == Outcome::Changed || done == Outcome::NotWanted)
            return done;
        const bool isBusy = done == Outcome::Held;
        if (isBusy)
            boxes::tone(1100);
        else
            reportRefusal(done);
        if (!boxes::C__NEDA(isBusy ? busy : failed, u"Arhiviranje spiska objekata"_s, boxes::icons::error, u"H"_s,
                            u"R"_s))
            break;
    }
    return done;
}

} // namespace

void REGISTER_OBJECTS(const QString& folder, Table& companies, tables::RecordNumber companyRecord, QString& searchText)
{
    const auto cannotOpen = [] { boxes::C_GRESKA(u"Spisak objekata firme"_s, u"Stop"_s); };
    if (companyRecord == 0)
        return cannotOpen();
    const tables::RowLock onlyHere = companies.lock(companyRecord);
    const Row company = companies.row(companyRecord);
    VenueWork work(folder, company.text(FMBR_));
    if (!onlyHere || !work.result()) {
        reportRefusal(onlyHere ? work.result() : Result(Outcome::Held), u"SPISAK OBJEKATA"_s);
        return cannotOpen();
    }
    Table& venues = work.table();
    const tables::Order order = venues.recordOrder();
    windows::BrowseView list(venues, order, windows::columns(venueColumns));
    VenueRegister of{folder, company, work, list};
    const clients::SearchIn places{
        .prompt = u"Find part: ID or Name or City - Trazi deo: ID, naziva, mesta"_s,
        .codes = [](const Row& venue) { return venue.wholeText(FPIB_); },
        .names = [](const Row& venue) { return venue.wholeText(FNAME_) + venue.wholeText(FCITY_); }};
    clients::showList({.title = u"OBJECTS ( game room ) | "_s,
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
                       .find = [&] { clients::TRAZIDEONAZIVA(list, venues, order, places, searchText); }},
                      venues, list);

    if (work.isChanged() && !store(work)) {
        boxes::TON_GRESKE();
        boxes::C_GRESKA(u"Object archived with error\rAgain and correct the error"_s, u"STOP"_s);
    }
}

} // namespace venues
