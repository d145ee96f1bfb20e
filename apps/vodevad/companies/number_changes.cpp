#include "apps/vodevad/companies/number_changes.h"

#include "platform/access/access.h"
#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/table.h"
#include "shared/accounts/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"

namespace companies {

using namespace database;
using tables::Access;
using tables::Row;
using tables::Table;

namespace {

const QString busyTitle = QStringLiteral("Data base");
constexpr int longestNumber = 13; // what a reading can hold
constexpr int longestCode = 10;   // what a machine can hold

struct KeyChange {
    const TableLayout& layout;
    std::function<bool(const Row&)> isOld;
    std::function<void(Row&)> change = {}; // none: the row leaves the table
};

bool holds(const Row& row, tables::Field field, const QString& key)
{
    return row.text(field).trimmed() == key;
}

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

// All tables or none; then each is searched for the old key once more, and the user reads what was found.
void replace(const QString& folder, const std::vector<KeyChange>& changes, const QString& title)
{
    QString lines;
    {
        const boxes::EC_P wait;
        std::vector<tables::RowsToChange> rows;
        for (const KeyChange& each : changes) {
            if (each.change)
                rows.push_back({each.layout, [&each](Row& row) {
                                    if (each.isOld(row))
                                        each.change(row);
                                }});
            else
                rows.push_back({each.layout, {}, each.isOld});
        }
        if (!told(tables::changeRows(folder, rows), busyTitle))
            return;
        int number = 0;
        for (const KeyChange& each : changes) {
            const Table table(folder, each.layout, Access::Reading);
            bool isDone = bool(table);
            table.forEach([&](const Row& row) {
                isDone = !each.isOld(row);
                return isDone;
            });
            lines += QStringLiteral("%1. Zamena %2uspela - %3\r\n")
                         .arg(++number)
                         .arg(isDone ? QStringLiteral("je ") : QStringLiteral("nije "),
                              QString::fromLatin1(each.layout.file).section(u'.', 0, 0));
        }
    }
    boxes::C_PROCITAJ(lines, QStringLiteral("Rezultat:"));
    boxes::C_PORUKA(title, QStringLiteral("OK"));
}

// Readings hold only the beginning of a number: is there another company with the same one?
bool isMistakenForAnother(const QString& folder, const Table& companies, const QString& number)
{
    const auto another = [&](tables::Field field) {
        return [&number, field](const Row& row) {
            return !holds(row, field, number)
                   && accounts::companyOfItems(row.text(field)) == accounts::companyOfItems(number);
        };
    };
    return tables::Cursor(companies).locate(another(FMBR_))
           || tables::Cursor(Table(folder, APS, Access::Reading)).locate(another(JMBR_));
}

} // namespace

void ZAMENA_BROJA_FIRME(const QString& folder)
{
    const QString title = QStringLiteral("Changing ID of Company");
    const QString oldLabel = QStringLiteral("Old ID of Company"), newLabel = QStringLiteral("New ID of Company");
    if (!users::C__SIFRA(3))
        return;
    const auto numbers = ask({.title = QStringLiteral("Old ID of Company in New ID of Company"),
                              .fields = {entry(oldLabel, QStringLiteral("EXISTING ID:")),
                                         entry(newLabel, QStringLiteral("Changing in the NEW ID:"))},
                              .refuse = [&](const QStringList& typed) {
                                  const QString number = typed[1].trimmed();
                                  if (number.size() > longestNumber)
                                      return newLabel + QStringLiteral(": max %1").arg(longestNumber);
                                  const bool isSame = !number.isEmpty() && number == typed[0].trimmed();
                                  return isSame ? newLabel + " = " + oldLabel : QString();
                              }});
    if (!numbers)
        return;
    const QString from = numbers->at(0), to = numbers->at(1);
    if (!boxes::F_ND(oldLabel + u' ' + from + "\rChanging in:\r" + newLabel + u' ' + to + u'\r', {},
                     QStringLiteral("?"), title))
        return;

    QString name;
    {
        const Table companies(folder, APFIR, Access::Reading);
        if (!told(companies.result(), busyTitle))
            return;
        tables::Cursor successor(companies);
        if (!successor.locate([&](const Row& company) { return holds(company, FMBR_, to); }))
            return boxes::C_GRESKA(newLabel + u' ' + to + "\rnot exists in RegisterCard unit",
                                   QStringLiteral("Not exists:"));
        name = successor.row().text(FNAME_);
        if (isMistakenForAnother(folder, companies, from))
            return boxes::C_GRESKA(QStringLiteral("%1 %2\rRačuni druge firme imaju isti broj: %3")
                                       .arg(oldLabel, from, accounts::companyOfItems(from)),
                                   QStringLiteral("Stop"));
    }
    const auto isOld = [](tables::Field field, const QString& number) {
        return [number, field](const Row& row) { return holds(row, field, number); };
    };
    const QString inRegister = from.left(20).trimmed(); // the width of both registers
    replace(folder,
            {{APS, isOld(JMBR_, from),
              [&](Row& machine) {
                  machine.set(JMBR_, to);
                  machine.set(FIRMA_, name);
              }},
             {APT, isOld(VEZA_, accounts::companyOfItems(from)), [&](Row& item) { item.set(VEZA_, to); }},
             {APOBJ, isOld(FMBR_, inRegister), [&](Row& venue) { venue.set(FMBR_, to); }},
             {APFIR, isOld(FMBR_, inRegister)}},
            title);
}

void ZAMENA_BROJA_OBJEKTA(const QString& folder)
{
    const QString title = QStringLiteral("Changing ID of Object");
    const QString companyLabel = QStringLiteral("Old ID of Company"), oldLabel = QStringLiteral("Old ID of Object"),
                  newLabel = QStringLiteral("New ID of Object");
    if (!users::C__SIFRA(3))
        return;
    const auto typed = ask({.title = QStringLiteral("Old ID of Object in New ID of Object"),
                            .fields = {entry(companyLabel, QStringLiteral("EXISTING ID:")), entry(oldLabel),
                                       entry(newLabel, QStringLiteral("Changing in the NEW ID:"))},
                            .refuse = [&](const QStringList& values) {
                                return values[2].trimmed().size() > longestCode
                                           ? newLabel + QStringLiteral(": max %1").arg(longestCode)
                                           : QString();
                            }});
    if (!typed)
        return;
    const QString company = typed->at(0), from = typed->at(1), to = typed->at(2);
    const QString ofMachines = from.left(longestCode).trimmed();
    if (!boxes::F_ND(companyLabel + u' ' + company + u'\r' + oldLabel + "  " + from + "\rChanging in:\r"
                         + companyLabel + u' ' + company + u'\r' + newLabel + "  " + to + u'\r',
                     {}, QStringLiteral("?"), title))
        return;
    {
        const Table venues(folder, APOBJ, Access::Reading);
        if (!told(venues.result(), busyTitle))
            return;
        if (tables::Cursor(venues).locate([&](const Row& venue) { return holds(venue, FPIB_, to); }))
            return boxes::C_GRESKA(newLabel + u' ' + to + "\rExists in RegisterCard unit", QStringLiteral("Exists:"));
        const auto another = [&](const Row& venue) {
            return holds(venue, FMBR_, company) && !holds(venue, FPIB_, from)
                   && venue.text(FPIB_).left(longestCode).trimmed() == ofMachines;
        };
        if (tables::Cursor(venues).locate(another))
            return boxes::C_GRESKA(QStringLiteral("%1 %2\rAparati drugog objekta imaju istu šifru: %3")
                                       .arg(oldLabel, from, ofMachines),
                                   QStringLiteral("Stop"));
    }
    replace(folder,
            {{APS, [&](const Row& machine) { return holds(machine, JMBR_, company) && holds(machine, OBJCODE_, ofMachines); },
              [&](Row& machine) { machine.set(OBJCODE_, to); }},
             {APOBJ, [&](const Row& venue) { return holds(venue, FMBR_, company) && holds(venue, FPIB_, from); },
              [&](Row& venue) { venue.set(FPIB_, to); }}},
            title);
}

} // namespace companies
