#include "apps/vodevad/maintenance/company_numbers.h"

#include "platform/tables/change_rows.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <set>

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

// Which company an item belongs to: that of its machine at the time. The last machine of a code counts.
class CompaniesOfItems {
public:
    void add(const Row& machine, bool isLive, const QString& number)
    {
        if (isLive)
            now_[machine.stored(ROBS_).toByteArray()] = number;
        else
            before_[stay(machine, DATOTP_)] = number;
    }

    QString of(const Row& item, bool isLive) const
    {
        if (const auto found = before_.find(stay(item, DAT3_)); found != before_.end())
            return found->second;
        const auto machine = now_.find(item.stored(ROBS_).toByteArray());
        return isLive && item.isBlank(DAT3_) && machine != now_.end() ? machine->second : QString();
    }

private:
    static QByteArray stay(const Row& row, Field lastDay)
    {
        return row.stored(ROBS_).toByteArray() + row.stored(lastDay).toByteArray();
    }

    std::map<QByteArray, QString> now_, before_;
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
    CompaniesOfItems companies;
    for (const TableLayout* layout : {&APS, &APSI}) {
        const Table machines(folder, *layout, Access::Reading);
        if (!machines)
            return machines.result().named(QString::fromLatin1(layout->file));
        machines.forEach([&](const Row& row) {
            companies.add(row, layout == &APS, row.text(JMBR_));
            return true;
        });
    }
    const auto fill = [&](bool isLive) {
        return [&companies, isLive](Row& item) {
            if (item.isBlank(VEZA_))
                item.set(VEZA_, companies.of(item, isLive));
        };
    };
    return tables::changeRows(folder, {{APT, fill(true)}, {APTI, fill(false)}});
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

    CompaniesOfItems companies;
    for (const Table* table : {&machines, &historyMachines})
        table->forEach([&](const Row& row) {
            companies.add(row, table == &machines, numbers[row.stored(FIRMA_).toByteArray()]);
            return true;
        });

    const auto numberMachine = [&](Row& row) {
        row.set(JMBR_, numbers[row.stored(FIRMA_).toByteArray()]);
        return true;
    };
    const auto numberItem = [&](Row& row, bool isLive) {
        row.set(VEZA_, companies.of(row, isLive));
        return true;
    };
    return tables::rewrite({{machines, numberMachine},
                            {items, [&](Row& row) { return numberItem(row, true); }},
                            {historyMachines, numberMachine},
                            {historyItems, [&](Row& row) { return numberItem(row, false); }}});
}

} // namespace maintenance
