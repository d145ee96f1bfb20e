// Operations of this folder that nothing calls.
#pragma once

#include "shared/session/session.h"

#include <QDate>

namespace register_list {

// Shows side by side how many rows a machine has in its account and in the history, and how many of one period.
void KONTROLA_HISTORY(const session::Session& session, const QString& sifra_history, QDate datum_history);

// Takes back all transfers of one machine, unasked: its rows leave the history, and its readings and service lines
// lose their history dates.
void PONISTAVANJE_HISTORY(const session::Session& session, const QString& code);

} // namespace register_list
