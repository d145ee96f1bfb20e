// The account items of a period and their totals, for one machine or for all at once.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/account/account_totals.h"
#include "shared/settings/period.h"

#include <QHash>

#include <functional>
#include <map>
#include <vector>

namespace machine_tables {

using settings::Period;

bool itemInPeriod(const Period& period, const tables::Row& item);

// One machine, through the index of the account table: its items of the period by reading date.
std::vector<tables::Row> NAPRAVI_SKUP_STAVKI(const tables::Table& items, const QString& machine, const Period& period);

// The last item of the machine in the period, in the whole account the one that the next reading is counted from; a row
// that does not exist when there is none.
tables::Row UNIT_RACUN_ZBIRNO_ZUDUVEZE(const tables::Table& items, const QString& machine, const Period& period);

// The same for one machine after the other. In the whole account the last items of all are read together.
class LastItems {
public:
    LastItems(const tables::Table& items, const Period& period); // the table outlives this
    tables::Row of(const QString& machine) const;

private:
    const tables::Table& items_;
    Period period_;
    QHash<QString, tables::Row> last_; // by machine
};

accounts::AccountTotals UNIT_RACUN_ZBIRNO(std::span<const tables::Row> items);

enum class SumsBy {
    Machine,
    MachineAndCompany // a machine that changed hands has totals for each company
};

struct SummedAccount {
    QString machine;      // as Row::text() gives the code
    QString company = {}; // as accounts::companyOfItems() gives it; empty for SumsBy::Machine
    bool operator==(const SummedAccount&) const = default;
    friend bool operator<(const SummedAccount& a, const SummedAccount& b)
    {
        return a.machine != b.machine ? a.machine < b.machine : a.company < b.company;
    }
};

struct AccountSums {
    accounts::AccountTotals totals; // of the period; brojac_stavki = 0 when all items lie outside it
    QDate lastCleared, lastHistory; // DAT2_ and DAT3_ of the whole account, whatever the period
};

// All machines in one pass over the account table, while other stations go on working. Cancelled items are left out.
// `step` is called every few thousand items, for a wait window.
std::map<SummedAccount, AccountSums> SVI_RACUNI_ZAPERIOD(const tables::Table& items, const Period& period,
                                                         SumsBy by = SumsBy::Machine,
                                                         const std::function<void()>& step = {});

} // namespace machine_tables
