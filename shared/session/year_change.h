// Switching to another firm or business year while the program runs.
#pragma once

#include "shared/session/session.h"

namespace session {

// Makes another database the current one, for this program and for the next start. False after a box: the session
// keeps the one that it has.
bool SREDI_SERVER(Session& session, const DataFolder& next);

// Asks for another business year of the same firm and switches to it; its folder must be there.
bool FI_GODINU_PROMENI(Session& session);

} // namespace session
