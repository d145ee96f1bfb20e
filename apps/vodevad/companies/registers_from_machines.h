// Companies and venues that the machine register names and their own registers lack.
#pragma once

#include <QString>

namespace companies {

// Also gives every machine without a venue code that of its venue: the one that the registers know, else a new one; and
// a stored venue without a code that of its machines.
void PREUZMI_FIRME_IZ___APS(const QString& folder);

} // namespace companies
