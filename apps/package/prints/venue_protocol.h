// The bill that a collector leaves at the venue: profit, tax and rent of each machine, from his new readings.
#pragma once

#include "apps/package/prints/listed_rows.h"

namespace package {

// For the venue, city and company of the current row.
void COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT(const ListedRows& listed);

} // namespace package
