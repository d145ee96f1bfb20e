// The window in which the user sets how the period reports are made.
#pragma once

namespace settings {

void SORTSPISAK(); // the order of their rows

} // namespace settings
