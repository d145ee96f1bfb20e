#include "apps/vodevad/maintenance/company_numbers.h"

#include "platform/tables/change_rows.h"
#include "platform/tables/maintenance.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/widths.h"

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

    // `named`: the company whose number the item has.
    QString of(const Row& item, const QString& named = {})
    {
        const accounts::MachineCard* card = cards_.of(item);
        const bool isLost = !card && item.isBlank(DAT3_);
        if (isLost)
            card = cards_.on(item.text(ROBS_), {});
        if (!card)
            return {};
        if (isLost && !named.isEmpty()) // the machine changed hands without a transfer
            return named;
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

// A company's new number goes by its name, as machines have it. A row of the registers that names none of them follows
// the machines of its old number. So does a card of the history, which keeps the names that companies had; but several
// companies may share that number, and then only those at the same venue tell whose it was.
class NewNumbers {
public:
    // Names stand in the order of their bytes, as an index has them. One that has a number already uses up its turn.
    void readMachines(const Table& machines)
    {
        std::set<QByteArray> names;
        machines.forEach([&](const Row& machine) {
            if (ofFormerName(machine).isEmpty())
                names.insert(nameIn(machine, FIRMA_));
            return true;
        });
        for (const QByteArray& name : names)
            byName_.try_emplace(name, QString::number(++last_));
        machines.forEach([&](const Row& machine) {
            const QString old = machine.text(JMBR_);
            const auto [known, isNew] = byOldNumber_.try_emplace(companyKey(old), ofMachine(machine));
            if (!isNew && known->second != ofMachine(machine))
                shared_.insert(companyKey(old));
            byVenue_.try_emplace(venueKey(old, machine.text(MESTO_), machine.text(OBJEKAT_)), ofMachine(machine));
            byItems_.try_emplace(accounts::companyOfItems(old), ofMachine(machine));
            return true;
        });
    }

    void readCompanies(const Table& companies)
    {
        companies.forEach([&](const Row& company) {
            byOldNumber_.try_emplace(companyKey(company.text(FMBR_)), ofCompany(company));
            byItems_.try_emplace(accounts::companyOfItems(company.text(FMBR_)), ofCompany(company));
            return true;
        });
    }

    QString ofMachine(const Row& machine) const
    {
        const auto known = byName_.find(nameIn(machine, FIRMA_));
        return known != byName_.end() ? known->second : ofFormerName(machine);
    }

    QString ofCompany(const Row& company)
    {
        const auto known = byName_.find(nameIn(company, FNAME_));
        return known != byName_.end() ? known->second : ofOldNumber(company.text(FMBR_));
    }

    QString ofItem(const Row& item) const // empty: no company has its number
    {
        const auto known = byItems_.find(accounts::companyOfItems(item.text(VEZA_)));
        return known == byItems_.end() || item.isBlank(VEZA_) ? QString() : known->second;
    }

    QString ofVenue(const Row& venue)
    {
        const QString old = venue.text(FMBR_);
        const auto known = byVenue_.find(venueKey(old, venue.text(FCITY_), venue.text(FNAME_)));
        return known != byVenue_.end() ? known->second : ofOldNumber(old);
    }

private:
    static QByteArray nameIn(const Row& row, Field field) { return text::encode(keptIn(APS, FIRMA_, row.text(field))); }

    QString ofFormerName(const Row& machine) const
    {
        const QString old = companyKey(machine.text(JMBR_));
        if (const auto venue = byVenue_.find(venueKey(machine)); venue != byVenue_.end() && !old.isEmpty())
            return venue->second;
        const auto known = byOldNumber_.find(old);
        return known == byOldNumber_.end() || old.isEmpty() || shared_.contains(old) ? QString() : known->second;
    }

    QString ofOldNumber(const QString& old)
    {
        const auto [known, isNew] = byOldNumber_.try_emplace(companyKey(old));
        if (isNew) // without machines
            known->second = QString::number(++last_);
        return known->second;
    }

    std::map<QByteArray, QString> byName_;
    std::unordered_map<QString, QString> byOldNumber_, byVenue_, byItems_;
    std::set<QString> shared_; // old numbers of several companies
    qint64 last_ = 0;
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
    Table companies(folder, APFIR, Access::Exclusive), venues(folder, APOBJ, Access::Exclusive);
    for (const Table* table : {&machines, &items, &historyMachines, &historyItems, &companies, &venues})
        if (!*table)
            return table->result();

    NewNumbers numbers;
    numbers.readMachines(machines);
    numbers.readMachines(historyMachines);
    numbers.readCompanies(companies);
    CompaniesOfItems ofItems(machines, historyMachines, items,
                             [&](const Row& machine) { return numbers.ofMachine(machine); });

    const auto rewriting = [](Table& table, Field field, const std::function<QString(const Row&)>& number) {
        return tables::Rewriting{table, [field, number](Row& row) {
                                     row.set(field, number(row));
                                     return true;
                                 }};
    };
    const auto ofMachine = [&](const Row& machine) { return numbers.ofMachine(machine); };
    const auto ofItem = [&](const Row& item) { return ofItems.of(item, numbers.ofItem(item)); };
    return tables::rewrite({rewriting(machines, JMBR_, ofMachine), rewriting(items, VEZA_, ofItem),
                            rewriting(historyMachines, JMBR_, ofMachine), rewriting(historyItems, VEZA_, ofItem),
                            rewriting(companies, FMBR_, [&](const Row& row) { return numbers.ofCompany(row); }),
                            rewriting(venues, FMBR_, [&](const Row& row) { return numbers.ofVenue(row); })});
}

} // namespace maintenance
