#include "apps/vodevad/companies/number_changes.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/table.h"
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
using tables::Row;
using tables::Table;

namespace {

const QString busyTitle = u"Data base"_s;
constexpr int longestNumber = 13; // what a reading can hold
constexpr int longestCode = 10;   // what a machine can hold

struct KeyChange {
    const TableLayout& layout;
    std::function<bool(const Row&)> isOld;
    std::function<void(Row&)> change = {}; // none: the row leaves the table
    std::function<void(Row&)> stays = {};  // changes the rows that stay then
};

// The trimmed values; nothing = cancelled, or one of them was left empty.
std::optional<QStringList> ask(const boxes::Prompt& prompt)
{
    std::optional<QStringList> values = boxes::service().ask(prompt);
    if (values)
        for (QString& value : *values) {
            value = value.trimmed();
            if (value.isEmpty())
                return {};
        }
    return values;
}

boxes::Field entry(const QString& label, const QString& heading = {})
{
    return {.label = label, .width = 30, .heading = heading};
}

// All tables or none; then each is searched for the old key once more, and the user reads what was found. `old` names
// that key, for when no row holds it.
void replace(const QString& folder, const std::vector<KeyChange>& changes, const QString& title, const QString& old)
{
    QString lines;
    bool isHeld = false;
    {
        const boxes::EC_P wait;
        std::vector<tables::RowsToChange> rows;
        for (const KeyChange& each : changes) {
            const auto isOld = [&](const Row& row) {
                const bool is = each.isOld(row);
                isHeld = isHeld || is;
                return is;
            };
            if (each.change)
                rows.push_back({each.layout, [&each, isOld](Row& row) {
                                    if (isOld(row))
                                        each.change(row);
                                }});
            else
                rows.push_back({each.layout, each.stays, isOld});
        }
        if (!okOrReport(tables::changeRows(folder, rows), busyTitle))
            return;
    }
    if (!isHeld)
        return boxes::C_GRESKA(old + u"\rnema ga nigde, ništa nije promenjeno\rnot found, nothing was changed"_s,
                               u"Not exists:"_s);
    {
        const boxes::EC_P wait;
        int number = 0;
        for (const KeyChange& each : changes) {
            const Table table(folder, each.layout, Access::Reading);
            bool isDone = bool(table);
            table.forEach([&](const Row& row) {
                isDone = !each.isOld(row);
                return isDone;
            });
            lines += u"%1. Zamena %2uspela - %3\r\n"_s.arg(++number).arg(
                isDone ? u"je "_s : u"nije "_s, QString::fromLatin1(each.layout.file).section(u'.', 0, 0));
        }
    }
    boxes::C_PROCITAJ(lines, u"Rezultat:"_s);
    boxes::C_PORUKA(title, u"OK"_s);
}

// What a company lacks on its card comes from another one.
void addLacking(Row& company, const Row& other)
{
    for (const tables::FieldSpec& each : APFIR.fields)
        if (company.isBlank(each.field))
            company.setStored(each.field, other.stored(each.field));
}

} // namespace

void ZAMENA_BROJA_FIRME(const QString& folder)
{
    const QString title = u"Changing ID of Company"_s;
    const QString oldLabel = u"Old ID of Company"_s, newLabel = u"New ID of Company"_s;
    if (!users::C__SIFRA(users::registerLevel))
        return;
    const auto numbers =
        ask({.title = u"Old ID of Company in New ID of Company"_s,
             .fields = {entry(oldLabel, u"EXISTING ID:"_s), entry(newLabel, u"Changing in the NEW ID:"_s)},
             .refuse = [&](const QStringList& typed) {
                 const QString number = typed[1].trimmed();
                 if (number.size() > longestNumber)
                     return newLabel + u": max %1"_s.arg(longestNumber);
                 const bool isSame = !number.isEmpty() && isSameCompany(number, typed[0]);
                 return isSame ? newLabel + " = " + oldLabel : QString();
             }});
    if (!numbers)
        return;
    const QString from = numbers->at(0), to = numbers->at(1);
    if (!boxes::F_ND(oldLabel + u' ' + from + "\rChanging in:\r" + newLabel + u' ' + to + u'\r', {}, u"?"_s, title))
        return;

    Row successor;
    {
        const Table companies(folder, APFIR, Access::Reading);
        if (!okOrReport(companies.result(), busyTitle))
            return;
        const auto forEachOf = [&](const QString& number, const std::function<void(const Row&)>& visit) {
            companies.forEach([&](const Row& company) {
                if (isSameCompany(company.text(FMBR_), number))
                    visit(company);
                return true;
            });
        };
        forEachOf(to, [&](const Row& company) { successor = successor.exists() ? successor : company; });
        if (!successor.exists())
            return boxes::C_GRESKA(newLabel + u' ' + to + "\rnot exists in RegisterCard unit", u"Not exists:"_s);
        forEachOf(from, [&](const Row& company) { addLacking(successor, company); });
    }
    const auto isOld = [&](tables::Field number) {
        return [&from, number](const Row& row) { return isSameCompany(row.text(number), from); };
    };
    const auto isOldItem = [&](const Row& item) {
        return accounts::companyOfItems(item.text(VEZA_)) == accounts::companyOfItems(from);
    };
    const auto set = [&](tables::Field number) { return [&to, number](Row& row) { row.set(number, to); }; };
    replace(folder,
            {{APS, isOld(JMBR_),
              [&](Row& machine) {
                  machine.set(JMBR_, to);
                  if (!successor.isBlank(FNAME_))
                      machine.set(FIRMA_, successor.text(FNAME_));
              }},
             {APT, isOldItem, set(VEZA_)},
             {APOBJ, isOld(FMBR_), set(FMBR_)},
             {APFIR,
              isOld(FMBR_),
              {},
              [&](Row& company) {
                  if (isSameCompany(company.text(FMBR_), to))
                      addLacking(company, successor);
              }},
             // Else the bills of former months would lose their venue.
             {APSI, isOld(JMBR_), set(JMBR_)},
             {APTI, isOldItem, set(VEZA_)}},
            title, oldLabel + u' ' + from);
}

void ZAMENA_BROJA_OBJEKTA(const QString& folder)
{
    const QString title = u"Changing ID of Object"_s;
    const QString companyLabel = u"Old ID of Company"_s, oldLabel = u"Old ID of Object"_s,
                  newLabel = u"New ID of Object"_s;
    if (!users::C__SIFRA(users::registerLevel))
        return;
    const auto typed = ask({.title = u"Old ID of Object in New ID of Object"_s,
                            .fields = {entry(companyLabel, u"EXISTING ID:"_s), entry(oldLabel),
                                       entry(newLabel, u"Changing in the NEW ID:"_s)},
                            .refuse = [&](const QStringList& values) {
                                return values[2].trimmed().size() > longestCode
                                           ? newLabel + u": max %1"_s.arg(longestCode)
                                           : QString();
                            }});
    if (!typed)
        return;
    const QString company = typed->at(0), from = typed->at(1), to = typed->at(2);
    if (!boxes::F_ND(companyLabel + u' ' + company + u'\r' + oldLabel + "  " + from + "\rChanging in:\r" + companyLabel
                         + u' ' + company + u'\r' + newLabel + "  " + to + u'\r',
                     {}, u"?"_s, title))
        return;
    {
        const Table venues(folder, APOBJ, Access::Reading);
        if (!okOrReport(venues.result(), busyTitle))
            return;
        if (tables::Cursor(venues).locate([&](const Row& venue) { return holds(venue, FPIB_, to); }))
            return boxes::C_GRESKA(newLabel + u' ' + to + "\rExists in RegisterCard unit", u"Exists:"_s);
    }
    const auto isOld = [&](tables::Field number, tables::Field code) {
        return [&, number, code](const Row& row) {
            return isSameCompany(row.text(number), company) && holds(row, code, from);
        };
    };
    replace(folder,
            {{APS, isOld(JMBR_, OBJCODE_), [&](Row& machine) { machine.set(OBJCODE_, to); }},
             {APOBJ, isOld(FMBR_, FPIB_), [&](Row& venue) { venue.set(FPIB_, to); }}},
            title, companyLabel + u' ' + company + u'\r' + oldLabel + u' ' + from);
}

} // namespace companies
