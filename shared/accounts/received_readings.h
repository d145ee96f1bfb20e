// How a worker's readings go into the account of their machine, whatever has come to it since he got his package.
#pragma once

#include "shared/accounts/write_back.h"

namespace accounts {

// The reading that a worker's first new one was counted from. Without it the account does not know his readings:
// counted anew, they could bring the whole life of the machine.
const tables::Row* readingCountedFrom(std::span<const tables::Row> account, const tables::Row& first);

// What somebody should hear of the machine.
struct Received {
    bool isKnown = true;      // else its readings are added as they were sent
    bool wasThere = false;    // the account held some of them already: these are not added again
    bool isRecounted = false; // so that no money counts twice
    bool isDoubtful = false;  // in which order the readings of one day were taken
    bool isUnfilled = false;  // the account has a reading without counters
};

// `sent` are the machine's new readings, as rows for the account table. Into `closing` goes what is to be written.
Received receiveReadings(const tables::Table& archive, const QString& machine, std::vector<tables::Row> sent,
                         ChangedNumbers& numbers, Closing& closing);

} // namespace accounts
