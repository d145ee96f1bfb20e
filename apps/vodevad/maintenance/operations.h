// Operations on all machines and accounts of a firm and year, each with its question, operator code and report.
#pragma once

#include <QString>

namespace maintenance {

void KONTROLA_BROJEVA_FIRMI(const QString& folder);     // are company numbers and names in order?
void ISPRAVKA_BROJEVA_FIRMI(const QString& folder);     // new company numbers by company name
void UPIS_MESECA(const QString& folder);                // billing month of every item from its date
void MAKE_UNIT_NAME(const QString& folder, int scheme); // new names for all machines, scheme 1 to 4

} // namespace maintenance
