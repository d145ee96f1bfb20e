#include "shared/machine_tables/period_sums.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <unordered_map>

namespace machine_tables {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

tables::Order itemsOf(const Table& items, const QString& machine)
{
    return items.orderBy(byCodeAndReading).range({machine});
}

} // namespace

bool itemInPeriod(const Period& period, const Row& item)
{
    return period.kind == Period::Kind::Full
           || settings::itemInPeriod(period, item.date(DAT1_), int(item.whole(MESEC_)));
}

std::vector<Row> NAPRAVI_SKUP_STAVKI(const Table& items, const QString& machine, const Period& period)
{
    std::vector<Row> chosen;
    items.forEach(itemsOf(items, machine), [&](const Row& item) {
        if (itemInPeriod(period, item))
            chosen.push_back(item);
        return true;
    });
    return chosen;
}

LastItems::LastItems(const Table& items, const Period& period) : items_(items), period_(period)
{
    if (period.kind != Period::Kind::Full)
        return;
    std::vector<tables::RecordNumber> records = items.orderBy(byCodeAndReading).lastOfEach();
    std::ranges::sort(records); // most lie together at the end of the table
    items.forEach(records, [&](const Row& item) {
        last_.insert(item.text(ROBS_), item);
        return true;
    });
}

Row LastItems::of(const QString& machine) const
{
    const Row last = last_.value(machine);
    const bool isKnown = period_.kind == Period::Kind::Full && !accounts::isBegun(accounts::CountedValues::of(last));
    return isKnown ? last : UNIT_RACUN_ZBIRNO_ZUDUVEZE(items_, machine, period_);
}

accounts::AccountTotals UNIT_RACUN_ZBIRNO(std::span<const Row> items)
{
    return accounts::ZBIROVI_ZA_RACUN_APARATA(items);
}

Row UNIT_RACUN_ZBIRNO_ZUDUVEZE(const Table& items, const QString& machine, const Period& period)
{
    if (period.kind == Period::Kind::Full)
        return items.row(accounts::lastCounted(items, itemsOf(items, machine)));
    const std::vector<Row> chosen = NAPRAVI_SKUP_STAVKI(items, machine, period);
    return chosen.empty() ? Row() : chosen.back();
}

std::map<SummedAccount, AccountSums> SVI_RACUNI_ZAPERIOD(const Table& items, const Period& period, SumsBy by,
                                                         const std::function<void()>& step)
{
    struct Running {
        SummedAccount account = {};
        accounts::ItemSums sums = {};
        accounts::LatestDate cleared{DAT2_}, history{DAT3_};
    };
    constexpr tables::RecordNumber ItemsInStep = 4096;
    std::unordered_map<std::string, Running> running; // by the stored bytes: no text is decoded for an item
    std::string key;
    items.forEach([&](const Row& item) {
        if (step && item.record() % ItemsInStep == 0)
            step();
        if (isDeadRow(item))
            return true;
        const QByteArrayView code = item.stored(ROBS_);
        key.assign(code.begin(), code.end());
        if (by == SumsBy::MachineAndCompany) {
            const QByteArrayView company = item.stored(VEZA_).trimmed();
            key.append(company.begin(), company.end());
        }
        const auto [place, isNew] = running.try_emplace(key);
        Running& one = place->second;
        if (isNew)
            one.account = {item.text(ROBS_), by == SumsBy::Machine ? QString() : item.text(VEZA_).trimmed()};
        one.cleared.see(item);
        one.history.see(item);
        if (itemInPeriod(period, item))
            one.sums.add(item);
        return true;
    });

    std::map<SummedAccount, AccountSums> all;
    for (const auto& [bytes, one] : running)
        all[one.account] = {one.sums.totals(period.kind == Period::Kind::BillingMonth), one.cleared.date(),
                            one.history.date()};
    return all;
}

} // namespace machine_tables
