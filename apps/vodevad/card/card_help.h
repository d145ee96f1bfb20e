// The help texts of the register card.
#pragma once

#include "platform/tables/row.h"
#include "shared/settings/language.h"

namespace card {

void HELP_ZA_UPIS_U_KARTICU(const settings::Language& language); // what has to be entered

// Why this card is shown for an item of the account: it is the machine's present one, or went into the history when the
// machine left the company of the item.
QString presentCardHelp(const tables::Row& item);
QString formerCardHelp(const tables::Row& item);
extern const QString inGeneral; // the same for any item
void HELP_ZA_UPIS_U_KARTICU(const QString& explanation);

} // namespace card
