// Text lists of the machines of one company or one venue.
#pragma once

#include <QStringList>

#include <vector>

namespace clients {

// Those that work there now and those that once did, by venue.
void NADJI_SVE_SIFRE_APARATA_U_FIRMI(const QString& folder, const QString& companyNumber, const QString& companyName);

// Those that work there now, by code. A venue is known by its company, city and name; its code is only printed.
void NADJI_SVE_SIFRE_APARATA_U_OBJEKTU(const QString& folder, const QString& venueCode, const QString& venueName,
                                       const QString& city, const QString& companyName, const QString& companyNumber);

} // namespace clients
