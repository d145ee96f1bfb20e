#include "apps/vodevad/maintenance/company_numbers.h"

#include "platform/tables/change_rows.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <functional>
#include <set>
#include <unordered_map>

namespace maintenance {

using namespace database;
using tables::Access;
using tables::Outcome;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

Result read(const QString& folder, const TableLayout& layout, Field number, CompanyNumbers& into)
{
    const Table table(folder, layout, Access::Reading);
    if (!table)
        return table.result();
    table.forEach([&](const Row& row) {
        if (const QByteArray key = row.stored(number).toByteArray(); !into.contains(key))
            into[key] = row.stored(FIRMA_).toByteArray();
        return true;
    });
    return Outcome::Ok;
}

const QString inOrder = u"*** NEMA RAZLIKE - BROJEVI FIRMI SU U REDU *** "_s;

// Which company an item belongs to: that of its machine at the time.
class CompaniesOfItems {
public:
    CompaniesOfItems(const Table& machines, const Table& history, const Table& items,
                     std::function<QString(const Row& machine)> numberOf)
        : cards_(machines, history, items), numberOf_(std::move(numberOf))
    {
        cards_.readAll();
    }

    QString of(const Row& item)
    {
        const accounts::MachineCard* card = cards_.of(item);
        if (!card && item.isBlank(DAT3_)) // its number is that of no company
            card = cards_.on(item.text(ROBS_), {});
        if (!card)
            return {};
        const auto [known, isNew] = numbers_.try_emplace(card);
        if (isNew)
            known->second = numberOf_(cards_.row(*card));
        return known->second;
    }

private:
    accounts::MachineCards cards_;
    const std::function<QString(const Row&)> numberOf_;
    std::unordered_map<const accounts::MachineCard*, QString> numbers_;
};

} // namespace

Result readCompanyNumbers(const QString& folder, CompanyNumberLists& lists)
{
    const struct {
        const TableLayout& layout;
        Field number;
        CompanyNumbers& into;
    } sources[] = {{APS, JMBR_, lists.machines},
                   {APT, VEZA_, lists.items},
                   {APSI, JMBR_, lists.historyMachines},
                   {APTI, VEZA_, lists.historyItems}};
    for (const auto& source : sources) {
        if (const Result result = read(folder, source.layout, source.number, source.into); !result)
            return result.named(QString::fromLatin1(source.layout.file));
    }
    return Outcome::Ok;
}

QString liveVerdict(qint64 difference)
{
    if (difference > 0)
        return u"Razlika su firme brisane iz radnog registra i prebačene u history registar:\t "_s
               + QString::number(difference);
    if (difference < 0)
        return u"Razlika su firme upisane u radni registar uz aparat čiji račun je prazan: \t"_s
               + QString::number(difference);
    return inOrder;
}

QString historyVerdict(qint64 difference)
{
    if (difference > 0)
        return u"Razlika su firme brisane iz history registra usled oštećenja baze podataka:\t "_s
               + QString::number(difference)
               + u"\r *** TREBA IZVRŠITI ISPRAVKU PODATAKA PUTEM OPERACIJE IZMENE BROJA FIRMI *** \r"_s
               + QString(76, u'-') + u' ';
    if (difference < 0)
        return u"Razlika su firme upisane u history registar uz aparat čiji račun je prazan: \t"_s
               + QString::number(difference);
    return inOrder;
}

Result fillCompaniesOfItems(const QString& folder)
{
    const Table machines(folder, APS, Access::Reading), history(folder, APSI, Access::Reading);
    for (const Table* table : {&machines, &history})
        if (!*table)
            return table->result().named(QString::fromLatin1((table == &machines ? APS : APSI).file));
    const Table noItems; // many changes need the table alone
    CompaniesOfItems companies(machines, history, noItems, [](const Row& machine) { return machine.text(JMBR_); });
    const auto fill = [&](Row& item) {
        if (item.isBlank(VEZA_))
            item.set(VEZA_, companies.of(item));
    };
    return tables::changeRows(folder, {{APT, fill}, {APTI, fill}});
}

Result renumberCompanies(const QString& folder)
{
    Table machines(folder, APS, Access::Exclusive), items(folder, APT, Access::Exclusive);
    Table historyMachines(folder, APSI, Access::Exclusive), historyItems(folder, APTI, Access::Exclusive);
    for (const Table* table : {&machines, &items, &historyMachines, &historyItems})
        if (!*table)
            return table->result();

    // Names stand in the order of their bytes, as an index has them.
    const auto names = [](const Table& table) {
        std::set<QByteArray> found;
        table.forEach([&](const Row& row) {
            found.insert(row.stored(FIRMA_).toByteArray());
            return true;
        });
        return found;
    };
    std::map<QByteArray, QString> numbers;
    qint64 last = 0;
    for (const QByteArray& name : names(machines))
        numbers[name] = QString::number(++last);
    for (const QByteArray& name : names(historyMachines)) {
        ++last;
        numbers.try_emplace(name, QString::number(last));
    }

    CompaniesOfItems companies(machines, historyMachines, items,
                               [&](const Row& machine) { return numbers[machine.stored(FIRMA_).toByteArray()]; });

    const auto numberMachine = [&](Row& row) {
        row.set(JMBR_, numbers[row.stored(FIRMA_).toByteArray()]);
        return true;
    };
    const auto numberItem = [&](Row& row) {
        row.set(VEZA_, companies.of(row));
        return true;
    };
    return tables::rewrite(
        {{machines, numberMachine}, {items, numberItem}, {historyMachines, numberMachine}, {historyItems, numberItem}});
}

} // namespace maintenance
