#include "apps/vodevad/entry/company_picker.h"

#include "apps/vodevad/clients/machine_lists.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"
#include "shared/pick/pick_dialog.h"

#include <QSet>

namespace entry {

using namespace database;

namespace {

constexpr tables::FieldSpec companyFields[] = {{JMBR_, tables::FieldType::Text, 30},
                                               {FIRMA_, tables::FieldType::Text, 30}};
constexpr tables::TableLayout companyList{"FIRMS.DBF", companyFields};

const windows::Column<> companyColumns[] = {
    {.header = u"Firm ID number;Matični Broj", .value = windows::field(JMBR_), .characters = 12, .font = "8.Helv"},
    {.header = u"Firm Name;Naziv firme", .value = windows::field(FIRMA_), .characters = 30, .font = "8.Helv"},
};

void HELP11()
{
    boxes::C__PROCITAJ(u"Lista firmi sadrži spisak svih firmi koje se upisane\n"
                       "u registar kartice aparata. Svaka firma na spisku ima\n"
                       "matični broj i naziv firme. Izborom firme sa ovog\n"
                       "spiska, matični broj firme se prepisuje u stavku.\n"
                       "\n"
                       "List of firms contains a list of all firms that\n"
                       "are registered the registry card machines. Each firm\n"
                       "on the list has ID number and firm name.\n"
                       "Firms with this choice Register, the ID number of\n"
                       "the firm will be overwritten in the item."_s,
                       u"List of firms : Lista firmi"_s, {}, u"H"_s);
}

Company& taken()
{
    static Company company;
    return company;
}

} // namespace

tables::Table LISTA_FIRMI_ARRAY2(const QString& folder, Records records)
{
    const tables::Table machines(folder, machineTable(records), tables::Access::Reading);
    if (!machines) {
        boxes::S_NET();
        return {};
    }
    tables::Table companies = tables::Table::inMemory(companyList);
    QSet<QString> known; // each number has the name that its first machine has
    machines.forEach([&](const tables::Row& machine) {
        const QString number = accounts::companyOfItems(machine.text(JMBR_));
        if (known.contains(number))
            return true;
        known.insert(number);
        tables::Row company = companies.blank();
        company.copyFrom(machine);
        pick::addRow(companies, company);
        return true;
    });
    return companies;
}

Company LISTA_FIRMI(const QString& folder, Records records, const QString& veza)
{
    tables::Table companies = LISTA_FIRMI_ARRAY2(folder, records);
    if (!companies)
        return {};
    if (companies.count() == 0) {
        pick::reportNothingToPick(u"Companies");
        return {};
    }
    tables::RecordNumber start = 0;
    companies.forEach([&](const tables::Row& company) {
        const bool same = accounts::companyOfItems(company.text(JMBR_)) == accounts::companyOfItems(veza);
        start = same ? company.record() : 0;
        return !same;
    });
    pick::PickDialog dialog({.title = u"Company - Firms (%1)"_s.arg(companies.count()), .start = start, .help = HELP11},
                            companies, companies.orderBy("FIRMA_"), windows::columns(companyColumns));
    dialog.add({.at = windows::cells(0, 0, 20),
                .caption = u"List of Units"_s,
                .keys = "Alt+L",
                .action =
                    [&] {
                        const tables::Row company = dialog.list().row();
                        clients::NADJI_SVE_SIFRE_APARATA_U_FIRMI(folder, company.text(JMBR_), company.text(FIRMA_));
                    },
                .tooltip = u" List of units in the company "_s});
    const tables::Row company = dialog.run();
    return {company.text(JMBR_), company.text(FIRMA_)};
}

void _LISTA_FIRMI(const QString& folder, Records records, const QString& veza)
{
    taken() = {}; // whoever cancels has no company any more
    taken() = LISTA_FIRMI(folder, records, veza);
}

void ALT_M(windows::RowEditor& item)
{
    const QString number = taken().veza___firme.trimmed();
    if (number.isEmpty()) {
        boxes::C_GRESKA(u"Prvo izaberi firmu iz šifarnika firmi"_s);
        return;
    }
    if (boxes::F_ND(u"Change ID number: "_s + item.row().text(VEZA_).trimmed() + u"\rwith new ID number: "_s + number
                        + u"\r "_s,
                    {}, u"?"_s, u"Change ID Firm"_s))
        (void)item.store([](tables::Row& row) { row.set(VEZA_, taken().veza___firme); }); // a failure has been reported
}

} // namespace entry
