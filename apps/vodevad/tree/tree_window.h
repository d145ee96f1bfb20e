// The window "UNITS IN COMPANY": from a company, a city or a venue to its period report, from a machine to its account.
#pragma once

#include "shared/session/session.h"

namespace tree {

// The register is read when the window opens, and when another period is chosen there.
void TREEMENU(const session::Session& session);

} // namespace tree
