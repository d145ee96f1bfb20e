// How the changed items of a work copy find their rows in an account table that others have changed, packed or added to
// since the copy was taken.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/placed_readings.h"

#include <QSet>
#include <QString>

#include <optional>
#include <span>
#include <vector>

namespace accounts {

// True when both rows hold the same values. The photo mark ZNAK_ and the origin MERVO_ are worked out anew for every
// work copy and do not count.
bool isSameItem(const tables::Row& one, const tables::Row& other);

// In the order of the account.
std::vector<tables::Row> itemsOf(const tables::Table& archive, const QString& machine);

// The record in which each taken row stands now; 0 = nowhere. No record is given to two rows, so all rows of the
// machine must be asked for, also those that are not to be written.
std::vector<tables::RecordNumber> findItems(const tables::Table& archive, const QString& machine,
                                            std::span<const tables::Row> taken);

// Brings into the present row what was changed between `taken` and `wanted`. Counters and what is calculated from them
// go together; every other field goes alone, so that a neighbour's change of it stays. True = the counters went.
bool mergeItem(const tables::Row& taken, const tables::Row& wanted, tables::Row& present);

// Where another station or an import has added readings too, both counted from the same earlier one. Calculates anew
// the items that now follow another reading than the one they were calculated from. `known` are the records of
// findItems().
void recountAddedElsewhere(const tables::Table& archive, const QString& machine,
                           std::span<const tables::RecordNumber> known, Closing& closing);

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
