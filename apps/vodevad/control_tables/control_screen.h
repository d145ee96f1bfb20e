// One control table in a window: all machines side by side, in any order.
#pragma once

#include "apps/vodevad/control_tables/control_table.h"
#include "shared/session/session.h"

namespace control_tables {

// Modal. False = the table could not be opened, and the user was told.
bool UNIT_ALL_SPISAK1(const session::Session& session, Kind kind);

} // namespace control_tables
