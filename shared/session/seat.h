// Who works in the program folder: each workplace needs one of its own, since the chosen year, the period, the settings
// and the tables of its reports lie there.
#pragma once

#include <memory>

namespace session {

struct Seat;

// Shows a box when somebody else is at work here, on this computer or through a share. One user may run several
// programs on his computer. A program that is killed leaves its seat too.
std::shared_ptr<const Seat> takeSeat();

} // namespace session
