// The rows and the named values that the templates of a machine's account get.
#pragma once

#include "platform/reports/value.h"
#include "platform/tables/table.h"
#include "shared/database/layouts.h"
#include "shared/settings/period.h"

namespace account_print {

// An account as its screen holds it, with the readings that are not stored yet. A print only reads it.
struct OpenAccount {
    QString folder;      // of the firm and year
    tables::Row machine; // as the screen knows it
    database::Records records = database::Records::Live;
    const tables::Table& items;
    tables::Order order;
};

struct PrintData {
    tables::Table items; // a copy of those of the period, by reading date
    reports::Values values;
};

PrintData UNIT_RACUN_STAMPA_PRIPREMA_PODATAKA(const OpenAccount& account, const settings::Period& period = {});

// The a_ and q_ values. The register is read anew: the machine's card can be changed from the open account.
reports::Values machineValues(const OpenAccount& account);

} // namespace account_print
