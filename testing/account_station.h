// Somebody who edits a machine's account, for tests with several stations.
#pragma once

#include "shared/accounts/account_work_copy.h"

#include <random>

namespace station {

// Every item has a number of its own here, which no edit changes; MISTERY1_ holds it.
void editAtRandom(accounts::AccountWorkCopy& account, std::mt19937& random);

} // namespace station
