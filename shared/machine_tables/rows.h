// How a row of a control table or of the collector list is put together.
#pragma once

#include "platform/tables/row.h"
#include "shared/accounts/account/account_totals.h"

#include <QStringList>

namespace machine_tables {

// All that the register says of the machine, but for its history date.
void copyMachine(const tables::Row& machine, tables::Row& row);

// A card that is not there is a row that does not exist; the ratio is then 1.
void copyCards(const tables::Row& counterCard, const tables::Row& stockCard, tables::Row& row);

// The period fields of a control table row. Returns the fields whose number is too large for them; these stay as they
// were.
[[nodiscard]] QStringList JEDAN_RACUN_ZAPERIOD(const accounts::AccountTotals& totals, tables::Row& row);

// The item into a row of the collector list, over the marks and the company number of the register. False = a number
// is too large for its field.
[[nodiscard]] bool ZADNJASTAVKA_ZA_RACUN_APARATA__PUBLIC_VARIJABLE_NAPUNI(const tables::Row& item, tables::Row& row);

// Other programs read a blank number as no value at all.
void zeroBlankNumbers(tables::Row& row);

} // namespace machine_tables
