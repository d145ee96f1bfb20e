// Where the database lies: the firms and business years, choosing one, and making the next.
#pragma once

#include "shared/session/session.h"

#include <optional>

namespace session {

// The dialog on its own; nothing = cancelled. `present` is the database of the program; empty at a start without one.
std::optional<DataFolder> chooseDatabase(const DataFolder& present);

// The same while the program runs: switches the session to what was chosen. True when it now has another database.
bool LOKACIJA_PROGRAMA_DATABASE(Session& session);

} // namespace session
