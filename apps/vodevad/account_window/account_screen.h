// The account of one machine: the list of its counter readings, and everything that is done with them.
#pragma once

#include "apps/vodevad/account_window/machine_account.h"
#include "shared/session/session.h"

namespace account_window {

// Runs the screen until the user leaves it; the readings are then in the account table. False = there is nothing to
// show, because the machine was removed or the table is held elsewhere; a box has shown why.
//
//   MachineAccount machine = MachineAccount::of(register.row());
//   machine.odnos = counterRatio(counters, machine.machine);
//   APT_RACUN(session, machine);
bool APT_RACUN(const session::Session& session, const MachineAccount& machine);

} // namespace account_window
