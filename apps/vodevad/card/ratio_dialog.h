// The ratio between mechanical and electronic counters: how many electronic units make one mechanical step.
#pragma once

#include "platform/windows/value.h"

namespace card {

// What an electronic counter amounts to on the mechanical one, in hundredths of a step: whole steps, and below one step
// two decimals.
qint64 ODNOS_ME(qint64 value, qint64 ratio);

// Shows the ratio of a counter card with an example and lets it be changed; 1 : 0 becomes 1 : 1.
void BROJAC_PS(windows::RowEditor& counterCard);

} // namespace card
