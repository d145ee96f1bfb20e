// How a worker's readings go into the account of their machine, whatever has come to it since he got his package.
#pragma once

#include "shared/accounts/packages/machine_companies.h"

namespace accounts {

// STAT_ of a reading whose worker has set percentages of his own. All others have those of the reading before them, as
// he knew it.
inline constexpr QStringView ownPercentages = u"%";

struct Received {
    std::vector<tables::Row> changed, added; // what is to be written
    std::vector<tables::Row> account;        // all readings of the machine as they then stand

    // What somebody should hear of the machine.
    bool isKnown = true;      // the account has the reading that he counted from; else his are added as sent
    bool wasThere = false;    // the account held some of his already: these are not added again
    bool isRecounted = false; // a figure is another one than he, or somebody before him, has printed
    bool isDoubtful = false;  // its place in its day is not known, or another one of that day may be the same reading
    bool hasOtherPercentages = false; // than he has printed: the office has changed them meanwhile
    bool isInRegister = true;         // else nothing opens its account
    bool isElsewhere = false;         // a reading is for another company than the one where the machine stands now
};

// `sent` are the machine's new readings as rows for the account table, in the order of his package.
Received receiveReadings(const tables::Table& items, const QString& machine, std::vector<tables::Row> sent,
                         MachineCompanies& companies);

} // namespace accounts
