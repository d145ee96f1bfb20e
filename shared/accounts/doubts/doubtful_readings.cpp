#include "shared/accounts/doubts/doubtful_readings.h"

#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/doubts/doubts.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;
using tables::Table;

void DoubtfulReadings::look(const QString& machine, std::span<const Row> account)
{
    QString& lines = machines_[machine];
    lines.clear();
    for (const Doubt& doubt : doubtsOf(account, text::today()))
        lines += machine + u' ' + doubt.line() + u';';
}

void DoubtfulReadings::add(const DoubtfulReadings& later)
{
    for (const auto& [machine, lines] : later.machines_)
        machines_[machine] = lines;
}

QString DoubtfulReadings::text() const
{
    QString text;
    for (const auto& [machine, lines] : machines_)
        text += lines;
    return text;
}

DoubtfulReadings allDoubtfulReadings(const QString& folder, const std::function<void()>& step)
{
    DoubtfulReadings doubtful;
    const Table machines(folder, APS, tables::Access::Reading), items(folder, APT, tables::Access::Reading);
    if (!machines || !items)
        return doubtful;
    Accounts accounts;
    const auto look = [&] {
        readAccounts(items, accounts);
        for (const auto& [machine, readings] : accounts) {
            if (step)
                step();
            doubtful.look(machine, readings);
        }
        accounts.clear();
    };
    // In a large firm an eighth of them, so that the table is not read the more often the more machines there are.
    const size_t together = std::max(MostAccounts, size_t(machines.count()) / 8);
    machines.forEach([&](const Row& machine) {
        accounts.try_emplace(machine.text(ROBS_));
        if (accounts.size() == together)
            look();
        return true;
    });
    if (!accounts.empty())
        look();
    return doubtful;
}

} // namespace accounts
