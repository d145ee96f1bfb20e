// Recalculating all accounts, as a user asks for it.
#pragma once

#include <QString>

namespace accounts {

// Asks, and wants the operator code of level 7; then the live accounts and those of the history, each as far as no
// other station holds its tables. The last box names what was left out.
void PRERACUNAJ_SVE_RACUNE(const QString& folder);

} // namespace accounts
