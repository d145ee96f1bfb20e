// How a worker's readings go into the account of their machine, whatever has come to it since he got his package.
#pragma once

#include "platform/tables/table.h"

#include <QSet>

namespace accounts {

struct Received {
    std::vector<tables::Row> changed, added; // what is to be written
    bool isKnown = true;     // the account has the reading that he counted from; else his are added as sent
    bool isDoubtful = false; // the times contradict the order of a day, or two readings have one time
};

// `stored` are the readingsOf() the machine, `sent` its new ones as rows for the account table, in the order of his
// package. Where one is for a company that is not among `companies` (companyOfItems()), that has another number since:
// it is the company of the reading before it, or behind the last stored one the `present` company of the machine.
Received receiveReadings(std::vector<tables::Row> stored, std::vector<tables::Row> sent, const QSet<QString>& companies,
                         const QString& present);

} // namespace accounts
