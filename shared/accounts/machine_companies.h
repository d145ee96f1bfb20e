// At which companies the machines stand, and which numbers of companies are still in use, for readings that were taken
// some time ago.
#pragma once

#include "platform/tables/table.h"

#include <QSet>
#include <QString>

#include <optional>

namespace accounts {

class MachineCompanies {
public:
    explicit MachineCompanies(const QString& folder);
    const tables::Result& result() const { return machines_ ? companies_.result() : machines_.result(); }

    // Numbers are those that items hold: shorter ones than in the registers.
    std::optional<QString> companyOf(const QString& machine) const; // nothing = it is not in the register
    bool isInUse(const QString& number);

private:
    tables::Table machines_, companies_;
    std::optional<QSet<QString>> numbers_; // read when one is first in doubt
};

} // namespace accounts
