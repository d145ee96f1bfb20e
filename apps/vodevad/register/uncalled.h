// Operations of this folder that nothing calls.
#pragma once

#include "shared/session/session.h"

#include <QDate>

namespace register_list {

// Shows side by side how many rows a machine has in its account and in the history, and how many of one period.
void KONTROLA_HISTORY(const session::Session& session, const QString& sifra_history, QDate datum_history);

} // namespace register_list
