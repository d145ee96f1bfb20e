#include "apps/vodevad/companies/company_register.h"

#include "apps/vodevad/clients/client_card.h"
#include "apps/vodevad/clients/client_list.h"
#include "apps/vodevad/clients/machine_lists.h"
#include "apps/vodevad/venues/venue_register.h"
#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"

namespace companies {

using namespace database;
using tables::Access;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

namespace {

const windows::Column<> companyColumns[] = {
    {.header = u"Company ID", .value = windows::field(FMBR_), .pixels = 100, .font = "12.Courier"},
    {.header = u"Name", .value = windows::field(FNAME_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Descript", .value = windows::field(FNOTE_), .pixels = 300, .font = "12.Courier"},
    {.header = u"City", .value = windows::field(FCITY_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Address", .value = windows::field(FADDR_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Telefon", .value = windows::field(FTEL_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Person", .value = windows::field(FFACE_), .pixels = 300, .font = "12.Courier"},
    {.header = u"eMail", .value = windows::field(FMEIL_), .pixels = 300, .font = "12.Courier"},
    {.header = u"Site", .value = windows::field(FSITE_), .pixels = 300, .font = "12.Courier"},
};

const clients::CardWords companyWords{.title = u"COMPANY (Client) ",
                                      .subject = u"Company ",
                                      .number = u"Company ID",
                                      .code = u"Company VAT code",
                                      .notice = u"When a company has facilities, company name can not be changed",
                                      .noticeSerbian =
                                          u"Kada firma ima upisane objekte, naziv firme se ne može menjati",
                                      .hint = u" When a company has facilities, company name can not be changed ; "
                                              u"Kada firma ima upisane objekte, naziv firme se ne može menjati ",
                                      .helpTitle = u"COMPANY REGISTER CARD",
                                      .help = u"Correctly enter the ID of the company and the name of the company,\n"
                                              u"\n"
                                              u"Has Objects\n"
                                              u"\n"
                                              u"When you add objects to the company, must not be subsequently\n"
                                              u"changed the name of the company.\n"
                                              u"\n"
                                              u"These data are printed on the invoice\n"};

const QString busyTitle = u"List of firms"_s;

// What the buttons of the list do.
struct CompanyRegister {
    const QString& folder;
    Table& companies;
    windows::BrowseView& list;

    clients::ListedTable listed() const
    {
        return {folder,
                APFIR,
                companies,
                list,
                [this] { return companies.orderBy(byCompanyNumber); },
                [] {
                    boxes::S_NET(busyTitle);
                    return false;
                }};
    }

    void goTo(RecordNumber record)
    {
        list.refresh();
        list.go(record);
    }

    void DODAJ_POS()
    {
        const QString number = boxes::EZADAJ(QString(20, u' '), u"New Company"_s, u"Company ID"_s).trimmed();
        if (number.isEmpty())
            return;
        const QString ofItems = accounts::companyOfItems(number); // two companies with one would share their readings
        const auto isSame = [&](const Row& each) {
            return accounts::companyOfItems(each.text(FMBR_).trimmed()) == ofItems;
        };
        RecordNumber known = 0;
        Row company;
        const tables::Result added = clients::addRow(listed(), company, [&](const Table& table, Row& row) {
            tables::Cursor same(table, table.orderBy(byCompanyNumber));
            same.locate(isSame);
            known = same.record();
            row.set(FMBR_, number);
            return known == 0;
        });
        if (known != 0)
            boxes::C_GRESKA("ID Code exists " + companies.row(known).text(FMBR_).trimmed(), u"Stop"_s);
        else
            reportRefusal(added, busyTitle);
        if (known != 0 || added)
            goTo(known != 0 ? known : company.record());
    }

    void DD_OBRADI_FIRMU()
    {
        const RecordNumber record = list.current();
        const QString number = companies.row(record).text(FMBR_).trimmed();
        if (number.isEmpty())
            return boxes::C_GRESKA(u"Company ID code is empty"_s, u"Stop"_s);
        QString use = u"No Objects"_s;
        bool isFixed = false;
        {
            const Table venues(folder, APOBJ, Access::Reading);
            if (!okOrReport(venues.result(), u"Object"_s))
                isFixed = true;
            else if (tables::Cursor(venues).locate(
                         [&](const Row& venue) { return isSameCompany(venue.text(FMBR_), number); })) {
                use = u"Has Objects"_s;
                isFixed = true;
            }
        }
        const Row after = clients::showCard(companyWords, folder, APFIR, record, use, isFixed);
        if (after.exists())
            clients::correctMachines(folder, after, {{FNAME_, FIRMA_}},
                                     [&](const Row& machine) { return isSameCompany(machine.text(JMBR_), number); });
    }

    void BRISI_POS()
    {
        const Row company = list.row();
        if (!company.exists())
            return boxes::TON_GRESKE();
        const QString number = company.text(FMBR_).trimmed();
        if (boxes::F_ND("Deletes the Company " + number + u'\r' + company.text(FNAME_).trimmed(), {}, u"X"_s,
                        u"Delete"_s)
            && users::C__SIFRA(users::removalLevel))
            clients::removeRows(listed(), {company});
    }

    void STAMPAJ_POS() const
    {
        const Row company = list.row();
        clients::NADJI_SVE_SIFRE_APARATA_U_FIRMI(folder, company.text(FMBR_).trimmed(), company.text(FNAME_).trimmed());
    }
};

void HLP1()
{
    boxes::C__PROCITAJ(u"REGISTER COMPANIES\n"
                       "Correctly enter the ID of the company and the name of the company,\n"
                       "\n"
                       "When you add objects to the company, must not be subsequently\n"
                       "changed the name of the company.\n"
                       "\n"
                       "Correctly enter the ID of the object and the object name and the\n"
                       "name of the city in which the object.\n"
                       "\n"
                       "When added to Unit that object, must not be subsequently changed\n"
                       "the name of the object and the name of the city.\n"
                       "\n"
                       "F2 - find part of name\n"_s,
                       u"REGISTER COMPANIES"_s, {}, u"H"_s, u"B"_s);
}

} // namespace

void REGISTER_COMPANIES(const QString& folder)
{
    for (const TableLayout* layout : {&APFIR, &APOBJ})
        if (!tables::tableExists(folder, *layout) && !okOrReport(tables::createTable(folder, *layout), busyTitle))
            return;
    Table companies(folder, APFIR);
    if (!okOrReport(companies.result(), busyTitle))
        return;
    windows::BrowseView list(companies, companies.orderBy(byCompanyNumber), windows::columns(companyColumns));
    CompanyRegister of{folder, companies, list};
    QString searchText;
    const clients::SearchIn names{.prompt = u"Find part: ID or Name  - Trazi deo: ID ili Naziva"_s,
                                  .codes = [](const Row& company) { return company.wholeText(FMBR_); },
                                  .names = [](const Row& company) { return company.wholeText(FNAME_); }};
    clients::showList(
        {.title = u"COMPANIES | "_s,
         .heading = u"REGISTER COMPANIES"_s,
         .add = [&] { of.DODAJ_POS(); },
         .edit = [&] { of.DD_OBRADI_FIRMU(); },
         .remove = [&] { of.BRISI_POS(); },
         .print = [&] { of.STAMPAJ_POS(); },
         .further = {.caption = u"Objects"_s,
                     .picture = u"11050"_s,
                     .keys = "Alt+O",
                     .action = [&] { venues::REGISTER_OBJECTS(folder, list.row(), searchText); },
                     .tooltip = u" Objekti-Sale ; [Alt]+[O] "_s},
         .help = HLP1,
         .find =
             [&] { clients::TRAZIDEONAZIVA(list, companies, companies.orderBy(byCompanyNumber), names, searchText); }},
        companies, list);
}

} // namespace companies
