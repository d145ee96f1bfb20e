#include "shared/accounts/packages/machine_companies.h"

#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;

MachineCompanies::MachineCompanies(const QString& folder)
    : machines_(folder, APS, tables::Access::Reading), companies_(folder, APFIR, tables::Access::Reading)
{
}

std::optional<QString> MachineCompanies::companyOf(const QString& machine) const
{
    const Row row = machines_.row(machines_.orderBy(byCode).seek({machine}));
    return row.exists() ? std::optional(companyOfItems(row.text(JMBR_))) : std::nullopt;
}

bool MachineCompanies::isInUse(const QString& number)
{
    if (!numbers_) {
        numbers_.emplace();
        for (const auto& [table, field] : {std::pair(&machines_, JMBR_), {&companies_, FMBR_}})
            table->forEach([&](const Row& row) {
                *numbers_ += companyOfItems(row.text(field));
                return true;
            });
    }
    return numbers_->contains(number);
}

void MachineCompanies::readFor(const QString& number, const QString& machine)
{
    sent_ += number;
    if (isInUse(number))
        return;
    if (const std::optional<QString> now = companyOf(machine))
        ++now_[number][*now];
}

QString MachineCompanies::numberNow(const QString& number, const QString& machine, const QString& before, bool hadMoved)
{
    // Where the account still has the old number, the company itself is gone.
    if (number == before || isInUse(number))
        return number;
    const QString now = companyOf(machine).value_or(before);
    if (now == before || hadMoved)
        return now;
    std::map<QString, int>& machines = now_[number];
    const int ofBefore = machines[before], ofNow = machines[now] - 1; // without this one
    if (ofBefore != ofNow)
        return ofBefore > ofNow ? before : now;
    return sent_.contains(before) ? now : before; // two numbers of one time are two companies
}

} // namespace accounts
