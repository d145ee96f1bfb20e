// Text lists of the registers of companies and venues.
#pragma once

#include <QString>

namespace companies {

void STAMPAJ_FIRME_OBJEKTE(const QString& folder); // every company with its venues

void DVA_ISTA_BROJA_OBJEKTA(const QString& folder); // every venue, those with a code that another one has are marked

} // namespace companies
