// The readings of a machine as they stand in the account table, and what new ones take over from the registers.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/placed_readings.h"

#include <QSet>
#include <QString>

#include <optional>
#include <span>
#include <vector>

namespace accounts {

// In the order of the account.
std::vector<tables::Row> itemsOf(const tables::Table& archive, const QString& machine);

// The number of a company may have been changed while an account was open, or a package with a worker. New readings
// whose number is in neither register any more get the number that their machine has now. But where the account still
// has the old one, the company itself is gone, and the machine went on to another. A register that is held or missing
// has no rows, and the numbers stay.
class ChangedNumbers {
public:
    explicit ChangedNumbers(const QString& folder);
    void follow(const tables::Table& archive, const QString& machine, std::span<tables::Row> readings);

private:
    tables::Table machines_, companies_;
    std::optional<QSet<QString>> ofCompanies_; // both are read when a number is first in doubt
    QSet<QString> ofMachines_;
};

} // namespace accounts
