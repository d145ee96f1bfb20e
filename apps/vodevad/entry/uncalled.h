// Operations of this folder that nothing calls.
#pragma once

#include "platform/tables/table.h"

namespace entry {

// The list of the companies, opened on that of the first machine.
void VIDI_LISTU_FIRMI_REGISTER(const QString& folder);
void VIDI_LISTU_FIRMI_HISTORY(const QString& folder);

// How far both counters of a reading have come since other states; hundredths.
struct GameMistery {
    qint64 xxGAME = 0, xxMISTERY = 0;
};
GameMistery GAMEMISTERY(const tables::Row& item, qint64 game, qint64 mistery);
GameMistery GAMEMISTERY1(const tables::Row& item, qint64 game, qint64 mistery); // the mechanical ones

} // namespace entry
