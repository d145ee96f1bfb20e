// Where the database lies: the firms and business years, choosing one, and making the next.
#pragma once

#include "shared/session/session.h"

#include <optional>

namespace session {

// The dialog on its own; nothing = cancelled. `present` is the database of the program, also when it can't be reached:
// the firms that lie in the program folder from before are not offered in its place. Empty = none is known.
std::optional<DataFolder> chooseDatabase(const DataFolder& present);

// The same while the program runs: switches the session to what was chosen. True when it now has another database.
bool LOKACIJA_PROGRAMA_DATABASE(Session& session);

} // namespace session
