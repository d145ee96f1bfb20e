// The counters of a reading beside those of the reading before it: four pairs, then games, mysteries and jackpots.
#pragma once

#include "apps/vodevad/entry/entry_work.h"

namespace entry {

void addCounterPairs(EntryWork& work);
void addGameCounters(EntryWork& work);

} // namespace entry
