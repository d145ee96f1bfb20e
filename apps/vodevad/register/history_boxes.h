// What the special operations do with the whole history, with their questions and answers.
#pragma once

#include "shared/session/session.h"

#include <QDate>

namespace register_list {

void OBRISI_KOMPLETNU_HISTORY(const session::Session& session);

// Shows side by side how many rows a machine has in its account and in the history, and how many of one period.
void KONTROLA_HISTORY(const session::Session& session, const QString& sifra_history, QDate datum_history);

} // namespace register_list
