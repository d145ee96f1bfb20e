// Companies and venues that the machine register names and their own registers lack.
#pragma once

#include <QString>

namespace companies {

// Also gives every machine without a venue code one.
void PREUZMI_FIRME_IZ___APS(const QString& folder);

} // namespace companies
