// Somebody who works in a machine's account, for tests with several stations.
#pragma once

#include "shared/accounts/steps/account_work_copy.h"

#include <random>

namespace station {

// What the confirmed steps have done to the account. MISTERY1_ holds a number that each correction raises by one.
struct Work {
    int readings = 0;     // more than before
    qint64 mysteries = 0; // the sum of MISTERY1_, too
    int refused = 0;      // somebody else had changed or deleted the reading

    Work& operator+=(const Work& other);
};

// One step: New, a correction, another date, Delete or CALCULATION, and again until it is stored or refused.
Work workAtRandom(accounts::AccountWorkCopy& account, std::mt19937& random);

} // namespace station
