#include "apps/vodevad/maintenance/company_numbers.h"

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
    CompaniesOfItems(const Table& machines, const Table& history, std::function<QString(const Row& machine)> numberOf)
        : cards_(machines, history), numberOf_(std::move(numberOf))
    {
    }

    // `named`: the company whose number the item has. The machine may have changed hands without a transfer.
    QString of(const Row& item, const QString& named)
    {
        const accounts::MachineCard* card = cards_.of(item);
        if (!named.isEmpty() && (!card || card->company != accounts::companyOfItems(item.text(VEZA_))))
            return named;
        if (!card && item.isBlank(DAT3_))
            card = cards_.present(item.text(ROBS_));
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

// A company's new number goes by its name alone: who had several names joins them afterwards, while nothing would part
// two companies again.
class NewNumbers {
public:
    // Names stand in the order of their bytes, as an index has them. One that has a number already uses up its turn.
    void read(const Table& companies, Field number, Field name)
    {
        std::set<QByteArray> names;
        companies.forEach([&](const Row& company) {
            names.insert(nameIn(company, number, name));
            return true;
        });
        for (const QByteArray& each : names) // machines in the store have neither name nor number
            byName_.try_emplace(each, each.isEmpty() ? QString() : QString::number(++last_));
    }

    // Afterwards: the company that is read first with an old number has it.
    void readOldNumbers(const Table& companies, Field number, Field name)
    {
        companies.forEach([&](const Row& company) {
            for (const QString& old :
                 {companyKey(company.text(number)), accounts::companyOfItems(company.text(number))})
                byOld_.try_emplace(old, of(company, number, name));
            return true;
        });
    }

    QString of(const Row& company, Field number, Field name) const { return byName_.at(nameIn(company, number, name)); }

    QString ofOld(const QString& number) const // empty: no company had it
    {
        const auto known = byOld_.find(number);
        return known == byOld_.end() || number.isEmpty() ? QString() : known->second;
    }

private:
    // A company that nobody has named goes by its old number.
    static QByteArray nameIn(const Row& row, Field number, Field name)
    {
        return text::encode(row.isBlank(name) ? companyKey(row.text(number)) : keptIn(APS, FIRMA_, row.text(name)));
    }

    std::map<QByteArray, QString> byName_;
    std::unordered_map<QString, QString> byOld_;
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

Result renumberCompanies(const QString& folder)
{
    Table machines(folder, APS, Access::Exclusive), items(folder, APT, Access::Exclusive);
    Table historyMachines(folder, APSI, Access::Exclusive), historyItems(folder, APTI, Access::Exclusive);
    Table companies(folder, APFIR, Access::Exclusive), venues(folder, APOBJ, Access::Exclusive);
    for (const Table* table : {&machines, &items, &historyMachines, &historyItems, &companies, &venues})
        if (!*table)
            return table->result();

    NewNumbers numbers;
    numbers.read(machines, JMBR_, FIRMA_);
    numbers.read(historyMachines, JMBR_, FIRMA_);
    numbers.read(companies, FMBR_, FNAME_);
    numbers.readOldNumbers(machines, JMBR_, FIRMA_);
    numbers.readOldNumbers(companies, FMBR_, FNAME_);
    numbers.readOldNumbers(historyMachines, JMBR_, FIRMA_); // has former names too
    const auto ofMachine = [&](const Row& machine) { return numbers.of(machine, JMBR_, FIRMA_); };
    CompaniesOfItems ofItems(machines, historyMachines, ofMachine);
    std::unordered_map<QString, QString> byVenue; // a venue's row has no name of its company
    machines.forEach([&](const Row& machine) {
        byVenue.try_emplace(venueKey(machine), ofMachine(machine));
        return true;
    });

    const auto rewriting = [](Table& table, Field field, const std::function<QString(const Row&)>& number) {
        return tables::Rewriting{table, [field, number](Row& row) {
                                     row.set(field, number(row));
                                     return true;
                                 }};
    };
    const auto ofItem = [&](const Row& item) {
        return ofItems.of(item, numbers.ofOld(accounts::companyOfItems(item.text(VEZA_))));
    };
    const auto ofVenue = [&](const Row& venue) {
        const auto known = byVenue.find(venueKey(venue.text(FMBR_), venue.text(FCITY_), venue.text(FNAME_)));
        return known != byVenue.end() ? known->second : numbers.ofOld(companyKey(venue.text(FMBR_)));
    };
    return tables::rewrite({rewriting(machines, JMBR_, ofMachine), rewriting(items, VEZA_, ofItem),
                            rewriting(historyMachines, JMBR_, ofMachine), rewriting(historyItems, VEZA_, ofItem),
                            rewriting(companies, FMBR_, [&](const Row& row) { return numbers.of(row, FMBR_, FNAME_); }),
                            rewriting(venues, FMBR_, ofVenue)});
}

} // namespace maintenance
