#include "shared/accounts/machine_companies.h"

#include "shared/accounts/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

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

} // namespace accounts
