#include "apps/vodevad/companies/number_changes.h"

#include "apps/vodevad/venues/venue_register.h"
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

#include <QHash>
#include <QSet>

#include <algorithm>
#include <array>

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

// Readings hold the first 13 characters of the number as their machine had it. Old data have numbers with blanks before
// them, so one company may stand there in several ways.
struct InItems {
    QSet<QString> numbers;
    QString ofAnother; // one that another company has too
};

InItems findInItems(const QString& folder, const Table& companies, const QString& number)
{
    const Table machines(folder, APS, Access::Reading), history(folder, APSI, Access::Reading);
    const std::pair<const Table&, tables::Field> holders[] = {{companies, FMBR_}, {machines, JMBR_}, {history, JMBR_}};
    const auto forEach = [&](const std::function<void(const QString&)>& visit) {
        for (const auto& [table, field] : holders)
            table.forEach([&](const Row& row) {
                visit(row.text(field));
                return true;
            });
    };
    InItems found{.numbers = {accounts::companyOfItems(number)}, .ofAnother = {}};
    forEach([&](const QString& held) {
        if (isSameCompany(held, number))
            found.numbers += accounts::companyOfItems(held);
    });
    forEach([&](const QString& held) {
        if (const QString inItems = accounts::companyOfItems(held);
            !isSameCompany(held, number) && found.numbers.contains(inItems))
            found.ofAnother = inItems;
    });
    return found;
}

// What a company lacks on its card comes from another one.
void addLacking(Row& company, const Row& other)
{
    if (other.exists())
        for (const tables::FieldSpec& each : APFIR.fields)
            if (company.isBlank(each.field))
                company.setStored(each.field, other.stored(each.field));
}

// Old data may have several rows of one number.
Row cardOf(const Table& companies, const QString& number)
{
    Row card;
    companies.forEach([&](const Row& company) {
        if (isSameCompany(company.text(FMBR_), number) && !card.exists())
            card = company;
        else if (isSameCompany(company.text(FMBR_), number))
            addLacking(card, company);
        return true;
    });
    return card;
}

QStringList namesOf(const Table& companies, const QString& number)
{
    QStringList names;
    companies.forEach([&](const Row& company) {
        const QString name = company.text(FNAME_).trimmed();
        if (isSameCompany(company.text(FMBR_), number) && !name.isEmpty() && !names.contains(name, Qt::CaseInsensitive))
            names += name;
        return true;
    });
    return names;
}

// Codes of old data count the venues of each company. In one company a code would stand for two: those of `from` that
// `to` has as well become others. By its code the history knows what a venue is called today.
QHash<QString, QString> partedCodes(const QString& folder, const QString& from, const QString& to)
{
    constexpr int beginning = 7;
    QSet<QString> leaving, staying, all;
    const auto read = [&](const TableLayout& layout, tables::Field number, tables::Field code) {
        Table(folder, layout, Access::Reading).forEach([&](const Row& row) {
            const QString its = keptIn(APS, OBJCODE_, row.text(code).trimmed());
            all += its;
            if (isSameCompany(row.text(number), from))
                leaving += its;
            else if (isSameCompany(row.text(number), to))
                staying += its;
            return true;
        });
    };
    read(APS, JMBR_, OBJCODE_);
    read(APSI, JMBR_, OBJCODE_);
    read(APOBJ, FMBR_, FPIB_);
    QHash<QString, QString> parted;
    for (const QString& code : leaving& staying) {
        QString free;
        for (int number = 2; free.isEmpty() || all.contains(free); ++number)
            free = code.left(beginning) + u'-' + QString::number(number);
        if (!code.isEmpty()) {
            all += free;
            parted[code] = free;
        }
    }
    return parted;
}

// By machines, now or formerly, or by venues.
bool isInUse(const QString& folder, const QString& number)
{
    return std::ranges::any_of(
        std::to_array<std::pair<const TableLayout*, tables::Field>>({{&APS, JMBR_}, {&APSI, JMBR_}, {&APOBJ, FMBR_}}),
        [&](const auto& holder) {
            const Table table(folder, *holder.first, Access::Reading);
            return tables::Cursor(table).locate(
                [&](const Row& row) { return isSameCompany(row.text(holder.second), number); });
        });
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

    Row card, successor;
    InItems inItems;
    {
        const Table companies(folder, APFIR, Access::Reading);
        if (!okOrReport(companies.result(), busyTitle))
            return;
        card = cardOf(companies, from);
        successor = cardOf(companies, to);
        if (!successor.exists())
            return boxes::C_GRESKA(newLabel + u' ' + to + "\rnot exists in RegisterCard unit\rREGISTER COMPANIES > New",
                                   u"Not exists:"_s);
        if (const QStringList sharing = namesOf(companies, from); sharing.size() > 1)
            return boxes::C_GRESKA(
                u"Više firmi ima broj - Several companies have the ID %1:\r%2\r \r"
                "Ako je to jedna firma, obriši suvišnu u REGISTER COMPANIES.\r"
                "Ako nije, svakoj daje svoj broj Special Operations > 3.2.\r"
                "If they are one company, delete the other row in REGISTER COMPANIES.\r"
                "If not, Special Operations > 3.2. gives each an ID of its own."_s.arg(from, sharing.join(u'\r')),
                u"Stop"_s);
        addLacking(successor, card);
        inItems = findInItems(folder, companies, from);
        if (!inItems.ofAnother.isEmpty())
            return boxes::C_GRESKA(
                u"%1 %2\rRačuni druge firme imaju isti broj: %3"_s.arg(oldLabel, from, inItems.ofAnother), u"Stop"_s);
    }
    if (isInUse(folder, to)
        && !boxes::wantsRisk(u"Firma %1 %2 već ima svoje objekte ili aparate.;"
                             "Spojene, obe firme i njihovi računi postaju jedna, i ništa ih više ne razdvaja.;"
                             "Ako menjaš samo broj, prvo dodaj novu firmu u REGISTER COMPANIES.; ;"
                             "Company %1 %2 already has objects or machines of its own.;"
                             "Joined, both companies and their accounts become one, and nothing parts them.;"
                             "To change only an ID, first add a new company in REGISTER COMPANIES."_s.arg(
                                 to, successor.text(FNAME_).trimmed()),
                             title, u"Keep both - Ostavi obe"_s, u"Join - Spoji"_s))
        return;
    const auto isOld = [](tables::Field field, const QString& number) {
        return [number, field](const Row& row) { return isSameCompany(row.text(field), number); };
    };
    const auto isOldItem = [&](const Row& item) {
        return inItems.numbers.contains(accounts::companyOfItems(item.text(VEZA_)));
    };
    const auto setItem = [&](Row& item) { item.set(VEZA_, to); };
    const QHash<QString, QString> codes = partedCodes(folder, from, to);
    const auto setCompany = [&](Row& row, tables::Field number, tables::Field code) {
        row.set(number, to);
        if (const auto parted = codes.find(keptIn(APS, OBJCODE_, row.text(code).trimmed())); parted != codes.end())
            row.set(code, *parted);
    };
    replace(folder,
            {{APS, isOld(JMBR_, from),
              [&](Row& machine) {
                  setCompany(machine, JMBR_, OBJCODE_);
                  if (!successor.isBlank(FNAME_))
                      machine.set(FIRMA_, successor.text(FNAME_));
              }},
             {APT, isOldItem, setItem},
             {APOBJ, isOld(FMBR_, from), [&](Row& venue) { setCompany(venue, FMBR_, FPIB_); }},
             {APFIR,
              isOld(FMBR_, from),
              {},
              [&](Row& company) {
                  if (isSameCompany(company.text(FMBR_), to))
                      addLacking(company, card);
              }},
             // The bill of an earlier place is known by the card of that time.
             {APSI, isOld(JMBR_, from), [&](Row& machine) { setCompany(machine, JMBR_, OBJCODE_); }},
             {APTI, isOldItem, setItem}},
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
    const QString ofMachines = keptIn(APS, OBJCODE_, from);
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
        const auto another = [&](const Row& venue) {
            return isSameCompany(venue.text(FMBR_), company) && !holds(venue, FPIB_, from)
                   && keptIn(APS, OBJCODE_, venue.text(FPIB_)) == ofMachines;
        };
        if (tables::Cursor(venues).locate(another))
            return boxes::C_GRESKA(
                u"%1 %2\rAparati drugog objekta imaju istu šifru: %3"_s.arg(oldLabel, from, ofMachines), u"Stop"_s);
    }
    if (!venues::mayTakeCode(folder, company, to))
        return;
    const auto stoodThere = [&](const Row& machine) {
        return isSameCompany(machine.text(JMBR_), company) && holds(machine, OBJCODE_, ofMachines);
    };
    const auto setCode = [&](Row& machine) { machine.set(OBJCODE_, to); };
    replace(folder,
            {{APS, stoodThere, setCode},
             {APOBJ,
              [&](const Row& venue) { return isSameCompany(venue.text(FMBR_), company) && holds(venue, FPIB_, from); },
              [&](Row& venue) { venue.set(FPIB_, to); }},
             {APSI, stoodThere, setCode}},
            title, companyLabel + u' ' + company + u'\r' + oldLabel + u' ' + from);
}

} // namespace companies
