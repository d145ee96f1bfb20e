// The machine register: the list from which all work on a machine starts.
#pragma once

#include "shared/database/layouts.h"
#include "shared/session/session.h"

namespace register_list {

// Runs the list until the user leaves it. False = the register cannot be opened; a box has shown why.
//
//   UNIT_SPISAK(session);                                  the register
//   UNIT_SPISAK(session, true, database::Records::History); the machines that went into history, to look at
bool UNIT_SPISAK(const session::Session& session, bool protect = false,
                 database::Records records = database::Records::Live);

} // namespace register_list
