// The window in which the three control tables are made and opened.
#pragma once

#include "shared/session/session.h"

namespace control_tables {

void UNIT_ALL_SPISAK(const session::Session& session);

} // namespace control_tables
