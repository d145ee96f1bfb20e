// The counters of a reading beside those of the reading before it: four pairs, then games, mysteries and jackpots.
#pragma once

#include "apps/vodevad/entry/entry_work.h"

namespace entry {

// Returns the field that typing begins with.
windows::Item addCounterPairs(EntryWork& work);
void addGameCounters(EntryWork& work);

// How far both counters of a reading have come since other states; hundredths.
struct GameMistery {
    qint64 xxGAME = 0, xxMISTERY = 0;
};
GameMistery GAMEMISTERY(const tables::Row& item, qint64 game, qint64 mistery);
GameMistery GAMEMISTERY1(const tables::Row& item, qint64 game, qint64 mistery); // the mechanical ones

} // namespace entry
