// At which companies the machines stand, and which numbers of companies are still in use, for readings that were taken
// some time ago.
#pragma once

#include "platform/tables/table.h"

#include <QSet>
#include <QString>

#include <map>
#include <optional>

namespace accounts {

class MachineCompanies {
public:
    explicit MachineCompanies(const QString& folder);
    const tables::Result& result() const { return machines_ ? companies_.result() : machines_.result(); }

    // Numbers are those that items hold: shorter ones than in the registers.
    std::optional<QString> companyOf(const QString& machine) const; // nothing = it is not in the register

    // Say first of all machines of a package for which company they were read.
    void readFor(const QString& number, const QString& machine);
    // The present number of the company for which a machine was read. One that is no longer in use is an old number of
    // the company of the reading before, or of that where the machine stands now. Unless it is known that the machine
    // had moved there before it was read, the other machines tell which.
    QString numberNow(const QString& number, const QString& machine, const QString& before, bool hadMoved);

private:
    bool isInUse(const QString& number);

    tables::Table machines_, companies_;
    std::optional<QSet<QString>> numbers_; // read when one is first in doubt
    QSet<QString> sent_;
    std::map<QString, std::map<QString, int>> now_; // by number that is gone: where its machines stand now
};

} // namespace accounts
