#include "shared/accounts/doubts/doubtful_readings.h"

#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/doubts/doubts.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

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
    machines.forEach([&](const Row& machine) {
        if (step)
            step();
        doubtful.look(machine.text(ROBS_), readingsOf(items, machine.text(ROBS_)));
        return true;
    });
    return doubtful;
}

} // namespace accounts
