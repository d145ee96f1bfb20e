// The rows and the named values that the templates of a machine's account get.
#pragma once

#include "platform/reports/value.h"
#include "shared/accounts/steps/account_work_copy.h"
#include "shared/settings/period.h"

namespace account_print {

struct OpenAccount {
    const accounts::AccountWorkCopy& account;
    tables::Row machine;             // as the screen knows it
    std::function<bool()> readAgain; // before each print, for others may have added to it; false = no print

    const QString& folder() const { return account.choice().folder; } // of the firm and year
    database::Records records() const { return account.choice().records; }
};

struct PrintData {
    tables::Table items; // a copy of those of the period, by reading date
    reports::Values values;
};

PrintData UNIT_RACUN_STAMPA_PRIPREMA_PODATAKA(const OpenAccount& account, const settings::Period& period = {});

// The a_ and q_ values: of the present card, or of that which the machine had at the last reading of a period. The
// register is read anew: the card can be changed from the open account.
reports::Values machineValues(const OpenAccount& account, const tables::Row& lastOfPeriod = {});

} // namespace account_print
