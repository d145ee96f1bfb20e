// The window in which the user ticks the columns of the machine register.
#pragma once

#include <QString>

namespace register_list {

// What was changed when the window closes, in whatever way, is stored for this firm and year.
void POSTAVI_PODESAVANJE_BROWSERA(const QString& folder);

} // namespace register_list
